/*
 * Turns the reward tables around on loading: it goes through the sources of each kind, such as
 * monsters or recipes, and notes under each wanted content id which of them give it. Later queries
 * only read the finished map. PostLoad reads the monster, laboratory, mission, craft, package and
 * rewards tables, so these must be loaded before it runs.
 */
#include "data/tables/CLIENT_REWARD_GET_INFO.h"

#include <set>

#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "data/tables/COMMON_UNIT_MISSION_INFO.h"

namespace game {

using ContentIDs = std::set<std::uint64_t>;

// A package is replaced by what ExtractPackage returns for it, so this branch doesn't add the
// package's own id. The set drops contents that come up twice.
static void Add(ContentIDs& found, List<ObjID> rewards) {
    for (const ObjID& reward : rewards) {
        if (reward.Category() != EnumCategory::Package) {
            found.insert(reward.ContentID());
            continue;
        }
        for (const ObjID& content : COMMON_PACKAGE_INFO::Instance().ExtractPackage(reward.KIND())) {
            found.insert(content.ContentID());
        }
    }
}

// What a source can give more than once, with its packages unpacked.
static ContentIDs FindGiven(List<ObjID> rewards) {
    ContentIDs found;
    for (const ObjID& reward : rewards) {
        // An entry of the category Rewards stands for a whole set of rewards; any other is passed
        // on as a list of one. A set that its table lacks adds nothing.
        if (reward.Category() != EnumCategory::Rewards) {
            Add(found, {&reward, 1});
        } else if (const auto* const set = COMMON_REWARDS_INFO::Instance().GetTABLE(reward.KIND())) {
            for (const List<ObjID>& part : {set->Repeat, set->Random, set->Plunder}) Add(found, part);
        }
    }
    return found;
}

bool CLIENT_REWARD_GET_INFO::PostLoad() {
    using enum EnumRewardGetKind;
    m_sources.clear();
    for (const tagTABLE& row : GetTABLE()) {
        const auto kind = static_cast<EnumRewardGetKind>(row.KIND);
        // A set, so that a content listed twice in one row doesn't get each source twice.
        ContentIDs wanted;
        for (const ObjID& reward : row.Rewards) wanted.insert(reward.ContentID());

        const auto search = [&](EnumCategory category, const auto& source, List<ObjID> rewards) {
            const ContentIDs given = FindGiven(rewards);
            // Only contents that the row asks for are noted. If a monster gives a package with A
            // and B, and the row wants A, then A gets an entry with the monster's content id and B
            // gets none.
            for (const std::uint64_t id : wanted) {
                if (given.contains(id)) m_sources[id].push_back({kind, ObjID::MakeContentID(category, source.KIND)});
            }
        };
        const auto searchAll = [&](EnumCategory category, const auto& sources) {
            for (const auto& source : sources) search(category, source, source.Rewards);
        };
        if (kind == Monster) {
            searchAll(EnumCategory::Monster, COMMON_MONSTER_INFO::Instance().GetTABLE());
        } else if (kind == ForgottenLab) {
            searchAll(EnumCategory::ForgottenLab, COMMON_FORGOTTENLABORATORY_INFO::Instance().GetTABLE());
        } else if (kind == UnitMission) {
            searchAll(EnumCategory::UnitMission, COMMON_UNIT_MISSION_INFO::Instance().GetTABLE());
        } else if (kind == ItemMix) {
            for (const auto& recipe : COMMON_ITEM_CRAFT_INFO::Instance().GetTABLE()) {
                // What a recipe gives is its Product, so it can't go through searchAll, which
                // reads Rewards. Recipes of other craft types are skipped.
                if (recipe.Type == EnumCraftType::CraftItem) search(EnumCategory::Craft, recipe, recipe.Product);
            }
        } else if (kind == Depot || kind == ArenaShop || (Shop_Start <= kind && kind <= Shop_End)) {
            // These kinds aren't searched: the row alone vouches that they give the content. A new
            // shop kind is covered only if its value lies between Shop_Start and Shop_End.
            for (const std::uint64_t id : wanted) m_sources[id].push_back({kind});
        }
    }
    return true;
}

// Sources come in the order of this table's rows and, within a row, in that of the searched table.
// A content without a source gives an empty list.
List<CLIENT_REWARD_GET_INFO::tagGETDATA> CLIENT_REWARD_GET_INFO::GetRewardGetDataList(std::uint64_t contentID) const {
    const auto sources = m_sources.find(contentID);
    return sources == m_sources.end() ? List<tagGETDATA>() : sources->second;
}

}  // namespace game

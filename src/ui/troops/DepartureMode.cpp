/*
 * Holds what the kinds of departure have in common: the check whether squads may leave, and
 * helpers that judge a battle from its map. Refuse takes its limits from the mode's Rules and
 * calls RefuseTarget and RefuseBattle in between, so a mode adds its own reasons without repeating
 * the shared ones. Predict and StrongestEnemies read the battle map's row and return nothing if it
 * is missing.
 */
#include "ui/troops/DepartureMode.h"

#include <algorithm>

#include "data/rows/IQDT.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BATTLE_MAP_INFO.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "net/messages/BattleFiles.h"
#include "net/proto/INFO_TERRAIN.h"

namespace game {

// In most modes the player's castle unlocks the places.
std::string DepartureMode::LockText(int place, bool isNotice) const {
    const std::int64_t level = COMMON_BUILDING_CASTLE_INFO::Instance().GetSquadSlotUnlockLV(place);
    // A negative level means that the table has no castle level to name, so no text is shown.
    if (level < 0) return {};
    return Util::TextFormat(isNotice ? "COMMON_SYSTEM_MESSAGE_ADD_TROOP_CONDITION" : "COMMON_UI_ADD_TROOP_CONDITION",
                            level);
}

static DepartureRefusal Toast(std::string_view textKey) {
    return {Util::Text(textKey)};
}
// The order decides which reason the player sees. A vanished target comes before the heroes'
// state, since its refusal can close the window and makes the rest pointless.
std::optional<DepartureRefusal> DepartureMode::Refuse(const SquadDeck& deck) const {
    const DeckRules rules = Rules();
    const std::vector<ObjID> squads = deck.Squads();
    if (squads.empty()) return Toast("COMMON_SYSTEM_MESSAGE_SQUAD_UNIT_ERROR");
    if (auto gone = RefuseTarget()) return gone;

    // True if the test holds for at least one hero of the deck. Squads whose hero isn't found are
    // passed over, so they don't cause a refusal here.
    const auto isAny = [&](auto is) {
        return std::ranges::any_of(squads, [&](const ObjID& squad) {
            const auto hero = User::HeroContainer().GetHeroBySquadID(squad);
            return hero && is(*hero);
        });
    };
    const auto isIn = [](EnumHeroState state) { return [=](const HeroObj& hero) { return hero.HeroState == state; }; };
    // Wounded heroes are held back from marches on the field map alone; imprisoned ones are
    // refused for every kind.
    if (rules.kind == DeckRules::Field && isAny(isIn(EnumHeroState::Wounded))) {
        return Toast("COMMON_SYSTEM_MESSAGE_SQUADEDIT_ERROR_2");
    }
    if (isAny(isIn(EnumHeroState::Imprisoned))) return Toast("COMMON_SYSTEM_MESSAGE_SQUADEDIT_ERROR_3");
    if (auto taken = RefuseBattle()) return taken;

    const bool areAllThere = std::ranges::all_of(rules.requiredHeroes, [&](const ObjID& required) {
        return isAny([&](const HeroObj& hero) { return hero.MyObjID.KIND() == required.KIND(); });
    });
    // Where no others are admitted, the sizes must match too. With 2 required heroes and 3 squads,
    // all may be there and the deck is still refused.
    const bool areAlone = rules.admitsOthers || squads.size() == rules.requiredHeroes.size();
    if (!areAllThere || !areAlone) return DepartureRefusal{MakeNeedHeroText(rules.requiredHeroes)};
    // A squad without data counts as one without units.
    const auto leadsNobody = [](const HeroObj& hero) {
        const auto squad = User::SquadContainer().GetData(hero.SquadID);
        return !squad || !squad->HasUnit();
    };
    if (rules.kind != DeckRules::Laboratory && isAny(leadsNobody)) {
        return Toast("COMMON_SYSTEM_MESSAGE_SQUAD_UNIT_ERROR");
    }
    return {};
}

std::string_view Predict(std::int64_t power, std::int64_t battleMap) {
    const auto* const row = COMMON_BATTLE_MAP_INFO::Instance().GetTABLE(battleMap);
    if (!row || row->PredictionPoint == 0 || power == 0) return {};
    using Const = COMMON_CONST_INFO;
    // The share by which the troop is above or below the map's value, in hundredths of a percent:
    // 15,000 against 10,000 gives 0.5 and so 5,000; 7,500 gives -2,500. The row's zero was ruled
    // out above, as it is the divisor.
    const float excess = static_cast<float>(power) / static_cast<float>(row->PredictionPoint) - 1;
    const auto basisPoints = static_cast<std::int64_t>(excess * 10'000);
    // Tested from the highest threshold down, so the constants must fall in this order; otherwise
    // a later text could not be reached.
    return basisPoints >= Const::PREDICTION_POINT_OVER_1    ? "COMMON_BATTLE_PREDICTION_MAIN_OVER2"
           : basisPoints >= Const::PREDICTION_POINT_MATCH   ? "COMMON_BATTLE_PREDICTION_MAIN_OVER1"
           : basisPoints >= Const::PREDICTION_POINT_UNDER_1 ? "COMMON_BATTLE_PREDICTION_MAIN_MATCH"
           : basisPoints >= Const::PREDICTION_POINT_UNDER_2 ? "COMMON_BATTLE_PREDICTION_MAIN_UNDER1"
                                                            : "COMMON_BATTLE_PREDICTION_MAIN_UNDER2";
}

std::string MakeNeedHeroText(const std::vector<ObjID>& heroes) {
    std::string names;
    for (const ObjID& hero : heroes) {
        const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(hero.KIND()));
        names += (names.empty() ? "" : ", ") + Util::Text(row ? row->Name : std::string_view());
    }
    return Util::TextFormat("COMMON_SYSTEM_MESSAGE_BATTLE_NEED_HERO", names);
}

// Returns at most one unit per category, in the order soldier, vehicle, aircraft. Categories
// without an enemy are left out, so a caller can't tell the category from the position.
std::vector<ObjID> StrongestEnemies(std::int64_t battleMap) {
    const auto* const row = COMMON_BATTLE_MAP_INFO::Instance().GetTABLE(battleMap);
    if (!row || row->BattleMapInfoFilename.empty()) return {};
    const auto map = Util::LoadBattleMapInfoFromFBFile(row->BattleMapInfoFilename);
    if (!map) return {};
    constexpr int kEnemySide = 2;
    std::vector<ObjID> best;  // of each category
    for (const EnumCategory category : {EnumCategory::Soldier, EnumCategory::Vehicle, EnumCategory::Aircraft}) {
        ObjID strongest;
        for (const auto& team : map->Team()) {
            if (static_cast<int>(team.TeamSide()) != kEnemySide) continue;
            for (const auto& squad : team.Squads()) {
                for (const auto& unit : squad.Units()) {
                    const ObjID id(unit.UniqueID());
                    // Units without a kind are skipped.
                    if (id.Category() != category || id.KIND() == 0) continue;
                    const std::int64_t tier = UnitObj(ObjID(category, id.KIND())).Tier();
                    // The tier is kept in Value1, where the next comparison reads it. On equal
                    // tiers the unit found first stays.
                    if (tier > strongest.Value1()) strongest = ObjID(category, id.KIND(), tier);
                }
            }
        }
        if (!strongest.IsEmpty()) best.push_back(strongest);
    }
    return best;
}

}  // namespace game

/*
 * Builds the list of places where a reward can be had, and answers whether the shop sells it now.
 * FindRewardSources walks the table entries of a content, turns shop kinds into ShopSource rows
 * and all others into RewardSource rows, and sorts the latter by their order key. Missing table
 * rows don't stop it: such a source keeps default fields, and for recipes and shop products it
 * also gets a text that says why it leads nowhere. The hero functions at the end of the chain
 * decide how a hero is recruited and described.
 */
#include "ui/items/RewardSources.h"

#include <algorithm>
#include <limits>
#include <set>

#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_REWARD_GET_INFO.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/ChronicleHelper.h"
#include "model/base/FirstContentsContainer.h"
#include "platform/shop/PaymentManager.h"

namespace game {

using enum EnumRewardGetKind;

// The ID is that of the monster, which FindRewardSources takes from the table entry, not that of
// the reward.
static RewardSource FromMonster(std::uint64_t contentID) {
    const auto kind = static_cast<std::int64_t>(ObjID::GetKIND(contentID));
    RewardSource source{.kind = Monster, .order = {10}};
    const auto* const row = COMMON_MONSTER_INFO::Instance().GetTABLE(kind);
    // The key is still {10, 0, 0} here, so an unknown monster comes before the known ones, without
    // a name or a target.
    if (!row) return source;
    source.icon = row->PortraitSpriteKey;
    source.name = Util::Text(row->Name);
    source.target = ObjID(EnumCategory::Monster, kind, row->Level);
    source.grade = User::FirstContentsContainer().GetGrade(contentID);
    source.level = row->Level;
    const auto type = static_cast<EnumMonsterType>(row->Type);
    // Sorts monsters by type before level: an Empire monster of level 5 has {10, 1, 5} and comes
    // before an Elite of level 3 with {10, 2, 3}.
    source.order[1] = type == EnumMonsterType::Empire ? 1 : type == EnumMonsterType::Elite ? 2 : 3;
    source.order[2] = row->Level;
    return source;
}

// `refusal` tells a player who lacks the building why he can't go there. Without one he is led to its place all the
// same.
static RewardSource FromBuilding(EnumRewardGetKind from, eBuildingKind kind, std::int64_t order,
                                 std::string_view refusal) {
    RewardSource source{.kind = from, .target = ObjID(EnumCategory::Building, kind), .order = {order}};
    if (const auto* const row = COMMON_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(kind))) {
        source.icon = row->PortraitRoundKey;
        source.name = Util::Text(row->Name);
    }
    if (!User::BuildingContainer().FindBuilding(kind)) source.refusal = refusal;
    return source;
}

static RewardSource FromRecipe(std::uint64_t contentID) {
    const auto* const row =
        COMMON_ITEM_CRAFT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(ObjID::GetKIND(contentID)));
    // A recipe without a row gets the largest 32-bit number as its second key and so comes after
    // the other recipes, but still before the buildings, whose first key is at least 3.
    RewardSource source{.kind = ItemMix,
                        .icon = "SPR_UI_REWARD_GET_ICON_ITEMMIX",
                        .name = Util::Text("INVENTORY_UI_COMBINE"),
                        .order = {2, row ? row->KIND : std::numeric_limits<std::int32_t>::max()}};
    if (row && !row->Consumptions.empty()) {
        // Only the first thing that the recipe consumes becomes the target, and the mix popup
        // opens with it selected.
        source.target = row->Consumptions.front();
    } else {
        source.refusal = "E_ITEM_CANNOT_COMBINE";
    }
    return source;
}

// The first number of each order key sets the sequence of the groups: recipes 2, depot 3, lab 4,
// operation center 5, arena 6, monsters 10. A kind that isn't handled here keeps 0 and comes
// first.
static RewardSource MakeSource(EnumRewardGetKind kind, std::uint64_t contentID) {
    switch (kind) {
        case Monster:
            return FromMonster(contentID);
        case ForgottenLab:
            return FromBuilding(kind, eBuildingKind::FORGOTTENLAB, 4, "COMMON_ERROR_GET_REWARDS_MOVE_LAB");
        case UnitMission:
            return FromBuilding(kind, eBuildingKind::OPERATIONCENTER, 5, {});
        case Depot:
            return FromBuilding(kind, eBuildingKind::DEPOT, 3, "COMMON_ERROR_GET_REWARDS_MOVE_DEPOT");
        case ItemMix:
            return FromRecipe(contentID);
        case ArenaShop:
            return {.kind = kind,
                    .icon = "SPR_RANDOM_PVP_COIN",
                    .name = Util::Text("COMMON_UI_COMBAT_MARKET"),
                    .order = {6}};
        default:
            return {.kind = kind};
    }
}

// The shop

struct ShopLook {
    EnumRewardGetKind kind;
    std::string_view portrait, infoKey;
};
static constexpr std::string_view kDefaultPortrait = "SPR_UI_REWARD_GET_SHOP_PORTRAIT_DEFAULT";
static constexpr std::string_view kLabPack = "SPR_UI_REWARD_GET_SHOP_PORTRAIT_PACKAGE_LAB";
static constexpr std::string_view kUpgradePack = "SPR_UI_REWARD_GET_SHOP_PORTRAIT_HERO_UPGRADE_PACK";
// A kind that isn't listed here keeps the default portrait and has no info text while it is on
// sale.
static constexpr ShopLook kShopLooks[] = {
    {Shop_Package_Lab, kLabPack, "BASE_BUILDING_WORKSHOP_SALES_GUIDE_03"},
    {Shop_Package_Lab_Secret, kLabPack, "BASE_BUILDING_WORKSHOP_SALES_GUIDE_03"},
    {Shop_Hero_Equip_Upgrade_Pack, kUpgradePack, "BASE_BUILDING_WORKSHOP_SALES_GUIDE_04"},
    {Shop_AdvancedResource_Food, kLabPack, "BASE_BUILDING_WORKSHOP_SALES_GUIDE_10"},
    {Shop_AdvancedResource_Iron, kLabPack, "BASE_BUILDING_WORKSHOP_SALES_GUIDE_10"},
    {Shop_AdvancedResource_Credit, kLabPack, "BASE_BUILDING_WORKSHOP_SALES_GUIDE_10"},
    {Shop_Commander_Equip_Awaken_Pack, kUpgradePack, "BASE_BUILDING_WORKSHOP_SALES_GUIDE_06"},
};

Ptr<PackageShopData> FindOnSale(const ShopSource& source) {
    const PackageShopInfo& shop = PaymentManager::PackageShop();
    // Shop_End has no list of packages of its own; it stands for whichever package has the item as
    // its first one.
    if (source.kind == Shop_End) return shop.GetbyFirstItem(static_cast<std::uint64_t>(source.itemKind));
    if (const auto* const row = CLIENT_SHOP_PACKAGE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(source.kind))) {
        // The sequence in the table decides: if it lists kinds 7 and 8 and the shop has both, 7 is
        // returned, and 8 only if 7 is missing.
        for (const std::uint32_t kind : row->PackageKinds) {
            if (auto package = shop.GetbyKind(kind)) return package;
        }
    }
    return nullptr;
}

static const HeroRow* HeroOf(std::int64_t itemKind) {
    // Takes two steps: the item leads to a row of the hero, and that row's KIND to his default
    // row, which the callers read. Null if the item belongs to no hero.
    const auto* const row = COMMON_HERO_INFO::Instance().GetTABLEByItemKind(static_cast<std::uint64_t>(itemKind));
    return row ? COMMON_HERO_INFO::Instance().GetDEFAULT(row->KIND) : nullptr;
}

static ShopSource MakeShopSource(EnumRewardGetKind kind, std::int64_t itemKind) {
    ShopSource source{.kind = kind, .itemKind = itemKind, .portrait = kDefaultPortrait};
    if (kind == Shop_Hero) {
        if (const HeroRow* const hero = HeroOf(itemKind)) {
            source.portrait = hero->FullPortraitSpriteKey;
            source.heroName = hero->Name;
            source.recruitGuide = GetHeroHowToGetType(itemKind);
            source.info = GetHeroHowToGetContentsString(source.recruitGuide);
            // A hero counts as on sale as soon as his row exists. Whether his way is open is
            // checked only when the player chooses it, in Recruit.
            source.isOnSale = true;
        }
    } else {
        // FindOnSale reads only kind and itemKind, so it can be called before the other fields are
        // filled.
        source.isOnSale = FindOnSale(source) != nullptr;
        const auto* const look = std::ranges::find(kShopLooks, kind, &ShopLook::kind);
        if (look != std::end(kShopLooks)) {
            source.portrait = look->portrait;
            source.info = Util::Text(look->infoKey);
        }
    }
    // Must come last, because it replaces the info text that the look above may have set.
    if (!source.isOnSale) source.info = Util::Text("BASE_BUILDING_WORKSHOP_SALES_GUIDE_02");
    return source;
}

EnumRecruitGuideHero GetHeroHowToGetType(std::int64_t itemKind) {
    const HeroRow* const hero = HeroOf(itemKind);
    if (!hero) return EnumRecruitGuideHero::None;
    const bool isOpen = ChronicleHelper::VerifyRequirement(EnumChronicleCategory::Hero, hero->KIND).open;
    // Only event heroes depend on the chronicle. Any other hero keeps the guide of his row even if
    // his chronicle isn't open.
    return hero->RecruitGuideHero == EnumRecruitGuideHero::Event && !isOpen ? EnumRecruitGuideHero::Chronicle_NoArrive
                                                                            : hero->RecruitGuideHero;
}
std::string GetHeroHowToGetContentsString(EnumRecruitGuideHero type) {
    static constexpr std::string_view kKeys[] = {
        // in the order of EnumRecruitGuideHero
        "BASE_BUILDING_WORKSHOP_SALES_GUIDE_08",
        "COMMON_UI_HERO_GET_GACHA_INFO_DESC",
        "COMMON_UI_HERO_GET_ROULETTE_INFO_DESC",
        "BASE_BUILDING_WORKSHOP_SALES_GUIDE_01",
        "COMMON_UI_HERO_GET_TOTALWAR_INFO_DESC",
        "COMMON_UI_HERO_GET_ALLIANCE_FESTIVAL_INFO_DESC",
        "COMMON_CHRONICLE_NO_ARRIVE",
        "COMMON_UI_HERO_GET_HONORSHOP_INFO_DESC",
        "COMMON_UI_HERO_GET_EXPLORE_INFO_DESC",
    };
    const auto place = static_cast<std::size_t>(type);
    // The value of the enum is the index, so a new enumerator needs its key at the same place. A
    // value past the end, or a negative one, which the cast makes huge, gives an empty string.
    return place < std::size(kKeys) ? Util::Text(kKeys[place]) : std::string();
}

RewardSources FindRewardSources(std::uint64_t contentID) {
    RewardSources sources;
    std::set<EnumRewardGetKind> buildings;  // a building has one row, however many things it gives
    for (const auto& [kind, from] : CLIENT_REWARD_GET_INFO::Instance().GetRewardGetDataList(contentID)) {
        const bool isBuilding = kind == ForgottenLab || kind == UnitMission || kind == Depot;
        if (isBuilding && !buildings.insert(kind).second) continue;
        // Relies on the enum keeping all shop kinds between Shop_Start and Shop_End. These rows
        // are made from the reward's own kind, the others from the source that the table entry
        // names.
        if (kind >= Shop_Start && kind <= Shop_End) {
            sources.shop.push_back(MakeShopSource(kind, static_cast<std::int64_t>(ObjID::GetKIND(contentID))));
        } else {
            sources.others.push_back(MakeSource(kind, from));
        }
    }
    // Compares the three numbers of the keys from left to right. Equal keys keep the sequence of
    // the table, and so do the shop rows, which aren't sorted.
    std::ranges::stable_sort(sources.others, std::ranges::lexicographical_compare, &RewardSource::order);
    return sources;
}

}  // namespace game

/*
 * Chooses pictures for enum values and numbers in three ways: by fixed lists of Icon rows that
 * FindIcon searches, by keys kept in the tables, and by names built from the number itself. The
 * functions that take a widget mostly hand their key to SpriteTo, which accepts a null widget and
 * leaves the picture as it was when the key is unknown. What a widget shows for a value without a
 * picture therefore depends on what each function does before that call.
 */
#include "data/shown/Icons.h"

#include <algorithm>
#include <array>

#include "core/ObjID.h"
#include "core/text/Format.h"
#include "data/shown/FontColor.h"
#include "data/tables/CLIENT_HERO_INFO.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Widgets.h"

namespace game::Util {

// The sprite for members of an enum, from `first` to `last`. The first matching row counts, so exceptions come before
// the range that includes them.
template <class E>
struct Icon {
    // Both ends are included and compared by the numeric order of the enum. A member added between
    // them gets this picture without a row of its own, and moving a member within the enum can
    // change its picture.
    E first, last;
    std::string_view spriteKey;
    std::uint64_t kind = 0;  // 0: any kind
};
// A row with a kind matches only that kind, while a row with kind 0 matches whatever kind is asked
// for. With the default kind, only rows without a kind can match. If nothing matches, the result
// is an empty view; otherwise it is the view stored in the row, so the text behind it must outlive
// the call, as the string literals in the lists do.
template <class E>
static std::string_view FindIcon(const auto& icons, E value, std::uint64_t kind = 0) {
    const auto icon = std::ranges::find_if(icons, [&](const Icon<E>& row) {
        return row.first <= value && value <= row.last && (row.kind == 0 || row.kind == kind);
    });
    return icon == std::end(icons) ? std::string_view() : icon->spriteKey;
}

// A category without a row passes an empty key on to SpriteTo; there is no default picture as
// there is for mails.
void SetIcon(engine::Sprite* target, eLabCategory labCategory) {
    using enum eLabCategory;
    static constexpr Icon<eLabCategory> kIcons[] = {
        {Hero, Hero, "SPR_TACTICS_LAB_CATEGORY_HERO"},
        {Battle, Battle, "SPR_TACTICS_LAB_CATEGORY_BATTLE"},
        {Resource, Resource, "SPR_TACTICS_LAB_CATEGORY_RESOURCE"},
        {Operation, Operation, "SPR_TACTICS_LAB_CATEGORY_OPERATION"},
        {Battleadvanced, Battleadvanced, "SPR_TACTICS_LAB_CATEGORY_BATTLEADVANCED"},
        {UnitAdvantage, UnitAdvantage, "SPR_TACTICS_LAB_CATEGORY_UNITADVANTAGE"},
    };
    SpriteTo(target, FindIcon(kIcons, labCategory));
}

// The list covers just four values. The key is handed on even if it is empty, so a widget that is
// used again for a value without a row can keep its earlier picture.
void SetIcon(engine::Sprite* target, EnumBuffCategory buffCategory) {
    using enum EnumBuffCategory;
    static constexpr Icon<EnumBuffCategory> kIcons[] = {
        {BaseDamage, BaseDamage, "SPR_STATE_HERO_BASEDAMAGE"},
        {Defense, Defense, "SPR_STATE_HERO_DEFENSE"},
        {MaxLife, MaxLife, "SPR_STATE_HERO_MAXLIFE"},
        {CP, CP, "SPR_STATE_HERO_CC"},
    };
    SpriteTo(target, FindIcon(kIcons, buffCategory));
}

void SetMailIconSprite(engine::Sprite* target, EnumMail mailType) {
    using enum EnumMail;
    static constexpr Icon<EnumMail> kIcons[] = {
        {ShopPackage, ShopPurchaseEvent, "MAIL_ICON_PACKAGE"},
        {GMMail_Alarm, GMMail_Alarm, "MAIL_ICON_SYSTEM"},
        {GMMail_Notice, GMMail_Notice, "MAIL_ICON_SYSTEM"},
        {SuperlatveItemGet, SuperlatveItemGet, "MAIL_ICON_CONGRATS"},
        {Notice, Notice, "MAIL_ICON_SYSTEM"},
        {Report, Report, "MAIL_ICON_BATTLE_WIN"},
        {BattleUser, BattleCity, "MAIL_ICON_BATTLE_WIN"},
        {BattleFail, BattleFail_SiegeWar, "MAIL_ICON_BATTLE_WIN"},
        {ScoutFail, ScoutOutpost, "MAIL_ICON_SCOUT"},
        {ScoutedByUser, ScoutedByUser, "MAIL_ICON_SCOUT"},
        {GuildNotice, GuildBookmark, "MAIL_ICON_GUILD"},
        {EventChallengeNormal, EventChallengeExtreme, "MAIL_ICON_GIFT"},
        {EventChallengeServerLife, EventChallengeServerLife, "MAIL_ICON_RANK"},
        {EventRakingRewardNormal, EventRakingRewardServerLife, "MAIL_ICON_RANK"},
        {SniperKill, SniperKill, "MAIL_ICON_SNIPER"},
        {SeasonRankingGetGem, SeasonRankingUseProductUpgradeItem, "MAIL_ICON_RANK"},
        {ShareBattle, ShareBattle, "MAIL_ICON_BATTLE_WIN"},
        {ShareScout, ShareScout, "MAIL_ICON_SCOUT"},
        {SiegeWarWin, SiegeWarWin, "SPR_INSIGNIA_REQUIRE_CAPITAL"},
        {AssignRole, AssignRole, "MAIL_ICON_SYSTEM"},
    };
    const std::string_view spriteKey = FindIcon(kIcons, mailType);
    // Mail types without a row get the general icon, so a new type needs a row only if it has a
    // picture of its own. The check is made on the key, before SpriteTo, and doesn't cover a
    // listed key that the sprite table lacks.
    SpriteTo(target, spriteKey.empty() ? "MAIL_ICON_DEFAULT" : spriteKey);
}

// Splits the number into category and kind, then looks both up in the list, except for
// ItemConsume, whose picture depends on the item. The result is a view of a string literal and
// stays valid after the call.
std::string_view GetGuildFestivalMissionIconSpriteKey(std::uint64_t completeConditions) {
    using enum EnumMissionCategory;
    // A kind has a meaning only together with its category: Gold is compared for ResourceConsume,
    // the three accelerations for TimedTaskAccel. The enumerators are converted because Icon::kind
    // is a plain number.
    constexpr auto kGold = static_cast<std::uint64_t>(EnumResourcePoint::Gold);
    constexpr auto kLearn = static_cast<std::uint64_t>(EnumAcceleration::Learn);
    constexpr auto kProduct = static_cast<std::uint64_t>(EnumAcceleration::Product);
    constexpr auto kUpgrade = static_cast<std::uint64_t>(EnumAcceleration::Upgrade);
    // Where rows overlap, the order decides. TimedTaskAccel with kLearn stops at the lab picture,
    // and with a kind other than the three listed it goes on to the last row. ResourceConsume with
    // kGold gets the gold picture, and with another kind it falls to the next row, whose range
    // starts with ResourceConsume. The ItemGroupConsume rows have no such general row directly
    // behind them: kind 102 finds the COMMON picture, while 105 matches none of the four.
    static constexpr Icon<EnumMissionCategory> kIcons[] = {
        {BuildingUpgrade, BuildingUpgrade, "SPR_GUILD_FESTIVAL_MISSION_CONSTUCT"},
        {BuildingHarvest, BuildingHarvest, "SPR_GUILD_FESTIVAL_MISSION_RESOURCE1"},
        {BuildingPurchase, BuildingPurchase, "SPR_GUILD_FESTIVAL_MISSION_MARKET"},
        {BuildingConstruct, BuildingHarvestConstruct, "SPR_GUILD_FESTIVAL_MISSION_BUILDING"},
        {BuildingUpgradeStart, BuildingUpgradeTotalWar, "SPR_GUILD_FESTIVAL_MISSION_CONSTUCT"},
        {LabComplete, LabCompleteTotalWar, "SPR_GUILD_FESTIVAL_MISSION_LAB"},
        {ItemGroupConsume, ItemGroupConsume, "SPR_GUILD_FESTIVAL_HEROPIECE_NORMAL", 101},
        {ItemGroupConsume, ItemGroupConsume, "SPR_GUILD_FESTIVAL_HEROPIECE_COMMON", 102},
        {ItemGroupConsume, ItemGroupConsume, "SPR_GUILD_FESTIVAL_HEROPIECE_RARE", 103},
        {ItemGroupConsume, ItemGroupConsume, "SPR_GUILD_FESTIVAL_HEROPIECE_LEGENDARY", 104},
        {HeroUpgrade, HeroUpgradeCount, "SPR_GUILD_FESTIVAL_MISSION_HERO_LEVELUP"},
        {HeroAwaken, HeroAwakenCount, "SPR_GUILD_FESTIVAL_MISSION_HERO_PROMOTION"},
        {HeroProduct, HeroExpUpTotalWar, "SPR_GUILD_FESTIVAL_MISSION_HERO"},
        {SoldierProduct, SoldierHaveTier, "SPR_GUILD_FESTIVAL_MISSION_SOLDIER"},
        {VehicleProductTier, VehicleProductTierStart, "SPR_GUILD_FESTIVAL_MISSION_VEHICLE"},
        {VehicleProduct, VehicleHaveTier, "SPR_GUILD_FESTIVAL_MISSION_TANK"},
        {AirCraftProductTier, AirCraftProductTierStart, "SPR_GUILD_FESTIVAL_MISSION_AIRCRAFT"},
        {AirCraftProduct, AirCraftHaveTier, "SPR_GUILD_FESTIVAL_MISSION_HELI"},
        {UnitProduct, UnitAdvance, "SPR_GUILD_FESTIVAL_MISSION_UNIT"},
        {KillMonster, KillMonster, "SPR_GUILD_FESTIVAL_MISSION_MONSTER"},
        {KillUser, KillUser, "SPR_GUILD_FESTIVAL_MISSION_PVP"},
        {KillMonsterKIND, KillMonsterKIND, "SPR_GUILD_FESTIVAL_MISSION_MONSTER"},
        {KillElite, KillEliteGrade3, "SPR_GUILD_FESTIVAL_MISSION_ELITE"},
        {KillEmpire, KillEmpire, "SPR_GUILD_FESTIVAL_MISSION_AIGUILD"},
        {KillEliteKind, KillEliteKind, "SPR_GUILD_FESTIVAL_MISSION_ELITE"},
        {KillEmpireKind, KillEmpireKind, "SPR_GUILD_FESTIVAL_MISSION_AIGUILD"},
        {AttackUser, KillPointUser, "SPR_GUILD_FESTIVAL_MISSION_PVP"},
        {KillResource, KillPointUserAccum, "SPR_GUILD_FESTIVAL_MISSION_BATTLE"},
        {KillArena, KillArena, "SPR_GUILD_FESTIVAL_GLOBALPVP"},
        {CollectResource, CollectResource, "SPR_GUILD_FESTIVAL_MISSION_RESOURCE2"},
        {EquipProduct, EquipProduct, "SPR_GUILD_FESTIVAL_MISSION_COMMANDER_EQUIP"},
        {EquipUpgrade, EquipUpgradeCount, "SPR_GUILD_FESTIVAL_MISSION_HERO_EQUIP"},
        {EquipProductGrade, EquipProductGrade, "SPR_GUILD_FESTIVAL_MISSION_COMMANDER_EQUIP"},
        {HeroEquipUpgradeTotalWar, HeroEquipUpgradeTotalWar, "SPR_GUILD_FESTIVAL_MISSION_HERO"},
        {ResourceAcquire, ResourceAcquire, "SPR_GUILD_FESTIVAL_MISSION_BATTLE"},
        {ResourceAcquireEmpire, ResourceAcquireEmpire, "SPR_GUILD_FESTIVAL_MISSION_AIGUILD"},
        {ResourceAcquireMonster, ResourceAcquireMonster, "SPR_GUILD_FESTIVAL_MISSION_MONSTER"},
        {ResourceAcquireElite, ResourceAcquireElite, "SPR_GUILD_FESTIVAL_MISSION_ELITE"},
        {ResourceConsume, ResourceConsume, "SPR_GUILD_FESTIVAL_MISSION_USE_GOLD", kGold},
        {ResourceConsume, GoldConsumeChargeResource, "SPR_GUILD_FESTIVAL_MISSION_EVENT"},
        {GetGem, UseGem, "SPR_GUILD_FESTIVAL_MISSION_GEM"},
        {PlunderAcquire, PlunderResourceAI, "SPR_GUILD_FESTIVAL_MISSION_BATTLE"},
        {GuildMarketPurchase, GuildMarketPurchase, "SPR_GUILD_FESTIVAL_MISSION_GUILDSHOP"},
        {GuildContributeConsume, GuildContributeConsume, "SPR_GUILD_FESTIVAL_MISSION_DONATION"},
        {GuildHelpTask, GuildHelpTask, "SPR_GUILD_FESTIVAL_MISSION_SUPPORT"},
        {GuildResourcesParty, GuildResourcesParty, "SPR_GUILD_FESTIVAL_MISSION_PARTY"},
        {GuildJoin, GuildAttendanceCount, "SPR_GUILD_FESTIVAL_MISSION_GUILD"},
        {GuildMarketPurchaseCount, GuildMarketPurchaseCount, "SPR_GUILD_FESTIVAL_MISSION_GUILDSHOP"},
        {GuildBuildConstruct, GuildBuildUpgrade, "SPR_GUILD_FESTIVAL_MISSION_GUILD"},
        {UnitMissionReward, UnitMissionReward, "SPR_GUILD_FESTIVAL_MISSION_OPERATION"},
        {UnitMissionStart, UnitMissionProgress, "SPR_GUILD_FESTIVAL_MISSION_BUILDING"},
        {SniperKill, SniperKill, "SPR_GUILD_FESTIVAL_MISSION_SNIPERMODE"},
        {AdvertisementWatch, AdvertisementWatch, "SPR_GUILD_FESTIVAL_ADVERTISING"},
        {RallyBattleWin, RallyBattleWin, "SPR_GUILD_FESTIVAL_MISSION_RALLY"},
        {RankChallengeOne, RankChallengeOne, "SPR_GUILD_FESTIVAL_MISSION_CHALLENGE"},
        {TimedTaskAccel, TimedTaskAccel, "SPR_GUILD_FESTIVAL_MISSION_ACCEL_LAB", kLearn},
        {TimedTaskAccel, TimedTaskAccel, "SPR_GUILD_FESTIVAL_MISSION_ACCEL_UNIT", kProduct},
        {TimedTaskAccel, TimedTaskAccel, "SPR_GUILD_FESTIVAL_MISSION_BUILD", kUpgrade},
        {TimedTaskAccel, TimedTaskAccel, "SPR_GUILD_FESTIVAL_MISSION_ACCEL"},
    };
    const auto category = ObjID::GetCategory<EnumMissionCategory>(completeConditions);
    const std::uint64_t kind = ObjID::GetKIND(completeConditions);
    // For ItemConsume the kind is the number of an item, and the picture goes by that item's type,
    // which the list can't express.
    if (category != ItemConsume) return FindIcon(kIcons, category, kind);
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(kind));
    // An item that isn't in the table gives an empty key, just like an item of another type.
    return item && item->Type == EnumItemType::TICKET ? "SPR_GUILD_FESTIVAL_RECRUIT" : "";
}

void SetTierSprite(engine::Sprite* target, std::int64_t tier) {
    if (!target) return;
    // SpriteTo changes nothing for an unknown key, so the name is emptied first. Without this, a
    // widget that is used again would go on showing the tier it had before.
    target->spriteName.clear();
    // D2 pads the number to two digits: tier 3 asks for SPR_UNIT_TIER_03, tier 12 for
    // SPR_UNIT_TIER_12.
    SpriteTo(target, *Format("SPR_UNIT_TIER_{0:D2}", tier));
}

struct BranchIcons {
    std::string_view icon, big;
};
// Returns the keys for both sizes together, and GetBattleUnitBranchSpriteKey picks one. A new
// branch needs a case here, since any other category gets two empty keys.
static BranchIcons BranchOf(EnumCategory unitType) {
    using Keys = CLIENT_SPRITE_INFO;
    switch (unitType) {
        case EnumCategory::Soldier:
            return {Keys::UNIT_DELTAFORCE_ICON_SLOT, Keys::UNIT_DELTAFORCE_ICON_BIG_SLOT};
        case EnumCategory::Vehicle:
            return {Keys::UNIT_VEHICLE_ICON_SLOT, Keys::UNIT_VEHICLE_ICON_BIG_SLOT};
        case EnumCategory::Aircraft:
            return {Keys::UNIT_AIRCRAFT_ICON_SLOT, Keys::UNIT_AIRCRAFT_ICON_BIG_SLOT};
        case EnumCategory::Artillery:  // has no big icon
            return {Keys::UNIT_ARTILLERY_ICON_SLOT, Keys::UNIT_ARTILLERY_ICON_SLOT};
        default:
            return {};
    }
}
std::string_view GetBattleUnitBranchSpriteKey(EnumCategory unitType, SpriteSize size) {
    const BranchIcons icons = BranchOf(unitType);
    return size == SpriteSize::Big ? icons.big : icons.icon;
}

using Rarity = CLIENT_HERO_INFO::tagRARE;
using RarityKey = std::string_view Rarity::*;
// Reads one column of a rarity's row, chosen by the card. The columns must be listed in the order
// of HeroCard, which starts at 1: Small reads index 0 and Battle index 3. If the row exists, at()
// throws for a card outside the enum; if it doesn't, the key is empty and the card isn't looked
// at.
static std::string_view RarityKeyOf(std::int64_t rare, HeroCard card, const std::array<RarityKey, 4>& columns) {
    const Rarity* const row = CLIENT_HERO_INFO::Instance().GetRARE(rare);
    return row ? row->*columns.at(static_cast<std::size_t>(card) - 1) : std::string_view();
}
std::string_view GetHeroBGSpriteKey(std::int64_t rare, HeroCard card) {
    return RarityKeyOf(
        rare, card,
        {&Rarity::BGSpriteKey, &Rarity::BigBGSpriteKey, &Rarity::UpperBGSpriteKey, &Rarity::BattleBGSpriteKey});
}
std::string_view GetHeroRareEffectKey(std::int64_t rare, HeroCard card) {
    return RarityKeyOf(rare, card,
                       {&Rarity::EffectKey, &Rarity::BigEffectKey, &Rarity::UpperEffectKey, &Rarity::BattleEffectKey});
}
// Gives a default engine::Color both for a rarity without a row and for a text that isn't a
// colour, so a caller can't tell these cases apart.
engine::Color GetHeroRareColor(std::int64_t rare) {
    const Rarity* const row = CLIENT_HERO_INFO::Instance().GetRARE(rare);
    // Only the first six characters are read, so "FF8000FF" counts as "FF8000" and whatever
    // follows is ignored.
    return row ? HexStringToColor(row->Color.substr(0, 6)).value_or(engine::Color()) : engine::Color();
}

// A rank without a row leaves the widget untouched, so it keeps its earlier picture.
void SpriteToGuildRank(engine::Sprite* target, std::int64_t rank) {
    if (const auto* const row = COMMON_GUILD_INFO::Instance().GetMEMBERRANK(rank)) SpriteTo(target, row->IconSpriteKey);
}

void SetTopRankingSprite(engine::Sprite* target, std::int64_t rank) {
    if (!target) return;
    const bool isTop = rank <= COMMON_CONST_INFO::CONST_RANK_SPRITE_NUM;
    // Set in both cases, so that a widget hidden for a lower rank appears again when it is used
    // for a top one.
    target->object().setActive(isTop);
    // This is the name of a sprite and not a key, so SpriteTo isn't involved and the widget's
    // current atlas must contain it. The zero is fixed text and not padding: rank 3 gives
    // Icon_RankMark_03.
    if (isTop) target->spriteName = *Format("Icon_RankMark_0{0}", rank);
}

}  // namespace game::Util

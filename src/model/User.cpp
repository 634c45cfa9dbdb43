/*
 * Holds the logged-in player's contents and answers questions that combine them with the game's
 * tables. The contents are built together in the constructor and reached through static accessors
 * that go through Instance(). Name and level come from UserBaseData, and point amounts from
 * ResourcePointContainer. Maximums come from GetResourcePointCapacity, which chooses by the kind
 * of point between the depot's row, the commander's row and a table of fixed maximums.
 */
#include "model/User.h"

#include "core/Enums.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/tables/COMMON_BUILDING_DEPOT_INFO.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "data/tables/COMMON_COMMANDER_POINT.h"
#include "model/base/AchievementContainer.h"
#include "model/base/AttendanceContainer.h"
#include "model/base/BuildingContainer.h"
#include "model/base/ChronicleStepContainer.h"
#include "model/base/DistrictContainer.h"
#include "model/base/EmotionContainer.h"
#include "model/base/FirstContentsContainer.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/base/LabContainer.h"
#include "model/base/PlunderContainer.h"
#include "model/battles/UserRankContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/PassRewardContainer.h"
#include "model/events/PointRewardContainer.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/events/SpecialEventScheduleContainer.h"
#include "model/field/BookMarkContainer.h"
#include "model/field/CityRewardContainer.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "model/heroes/CommanderSkinContainer.h"
#include "model/heroes/CustomizingContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/mail/MailContainer.h"
#include "model/mail/MailDetailContainer.h"
#include "model/missions/MachineGunModeContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/missions/TriggerEventContainer.h"
#include "model/missions/TutorialContainer.h"
#include "model/missions/UnitMissionContainer.h"
#include "model/missions/WorldMissionContainer.h"
#include "model/missions/WorldMissionHistoryContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/BlockContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/PushOptionContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/ShieldLogContainer.h"
#include "model/player/SystemNoticeContainer.h"
#include "model/player/UserBaseData.h"
#include "model/player/UserListContainer.h"
#include "model/player/UserVIPData.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "model/troops/UnitSocketContainer.h"
#include "model/troops/UnitStatContainer.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_GUILD.h"

namespace game {

// The same list makes these members and the accessors below, so the two can't drift apart. Members
// are constructed in the order of Contents.def and destroyed in reverse, which matters if one
// content needs another while it is built.
struct User::Contents {
#define CONTENT(name) const Ptr<game::name> name = game::name::New();
#include "model/Contents.def"
#undef CONTENT
};

User::User() : m_contents(std::make_unique<Contents>()) {}
// Defined here because unique_ptr needs the complete Contents to delete it, and the header only
// declares that struct.
User::~User() = default;

#define CONTENT(name)                        \
    game::name& User::name() {               \
        return *Instance().m_contents->name; \
    }
#include "model/Contents.def"
#undef CONTENT

game::ObjID User::ObjID() {
    return UserBaseData().MyObjID;
}
std::int64_t User::UserID() {
    return ObjID().Value1();
}
std::string User::UserName() {
    return UserBaseData().UserName;
}

int User::UserLevel() {
    return UserBaseData().UserLevel;
}
std::int64_t User::UserExp() {
    return ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderExperiencePoint);
}
// Without a commander row this is INT64_MAX, so adding to it would overflow.
std::int64_t User::UserMaxExp() {
    return GetResourcePointCapacity(EnumResourcePoint::CommanderExperiencePoint);
}
std::int64_t User::UserHaviorPoint() {
    return ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderHaviorPoint);
}
// Unlike the maximum of experience, this one includes buffs, so it can change while the level
// stays the same.
std::int64_t User::UserMaxHaviorPoint() {
    return GetResourcePointCapacity(EnumResourcePoint::CommanderHaviorPoint);
}
std::int64_t User::UserRankExp() {
    return ResourcePointContainer().GetAmount(EnumResourcePoint::RankExperiencePoint);
}

// A level past the table's end gets the last row: with a top level of 60, asking for 61 returns
// row 60. Only the upper end is clamped.
static const CommanderRow* RowOfLevel(std::int64_t level) {
    const auto& table = COMMON_COMMANDER_INFO::Instance();
    return table.GetTABLE(std::min(level, table.MaxLevel()));
}
const CommanderRow* User::CommanderQDTCurLv() {
    return RowOfLevel(UserLevel());
}
const CommanderRow* User::CommanderQDTNextLv() {
    return RowOfLevel(std::int64_t{UserLevel()} + 1);
}

// The recommended stock: the amount that the depots protect, times a factor from the table.
static std::int64_t DepotCapacity(EnumResourcePoint kind) {
    const int level = User::BuildingContainer().GetBuildingHighestLevel(eBuildingKind::DEPOT);
    const auto* const row =
        COMMON_BUILDING_DEPOT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(eBuildingKind::DEPOT), level);
    // Without a row for this level the result is 1 rather than 0, so a ratio of stock to capacity
    // stays defined.
    if (!row) return 1;
    // The row's Protection has elements for different resources, so the right one is found by the
    // resource's content ID. Buffs apply before the factor: if they turn 1,000 into 1,100, a
    // factor of 3 would give 3,300.
    const std::uint64_t content = ObjID::MakeContentID(EnumCategory::Resource, kind);
    const ObjID protection = ObjIDAnalyzer::FindInElements(row->Protection, content);
    constexpr auto kEffect = BuffContents::EffectID(EnumBuffCategory::CapacityProtect, EnumCategory::Resource);
    return BuffContents::Building.GetBuffedAssetConsumption(kEffect, protection).Value *
           COMMON_BUILDING_DEPOT_INFO::RESOURCE_RECOMMEND_PER_PROTECTIONS;
}
std::int64_t User::GetResourcePointCapacity(EnumResourcePoint kind) {
    const CommanderRow* const level = CommanderQDTCurLv();
    // The pointer to member selects the row's column, and the category selects the buffs that
    // apply to it.
    const auto withBuffs = [&](std::uint16_t CommanderRow::*most, EnumCategory points) {
        return level ? BuffContents::Commander.GetBuffedQuantity(
                           BuffContents::EffectID(EnumBuffCategory::MaxVolume, points), level->*most)
                     : INT64_MAX;
    };
    // INT64_MAX stands for no limit. Kinds that aren't listed get it, and so do listed ones whose
    // row is missing, except the four depot resources, which fall back to 1.
    switch (kind) {
        case EnumResourcePoint::Food:
        case EnumResourcePoint::Oil:
        case EnumResourcePoint::Iron:
        case EnumResourcePoint::Dollar:
            return DepotCapacity(kind);
        case EnumResourcePoint::CommanderExperiencePoint:
            return level ? level->ExperiencePointMAX : INT64_MAX;
        case EnumResourcePoint::CommanderHaviorPoint:
            return withBuffs(&CommanderRow::HaviorPointMAX, EnumCategory::PointHavior);
        case EnumResourcePoint::CommanderPointNano:
            return withBuffs(&CommanderRow::NanoPointMAX, EnumCategory::PointNano);
        case EnumResourcePoint::CommanderPointSack:
            return withBuffs(&CommanderRow::SackPointMAX, EnumCategory::PointSack);
        // These maximums depend on the kind alone, not on the player's level or buffs.
        case EnumResourcePoint::CommanderSearchPoint:
        case EnumResourcePoint::GlobalPVPTicket: {
            const auto* const row = COMMON_COMMANDER_POINT::Instance().GetTABLE(static_cast<std::int64_t>(kind));
            return row ? row->MaxPoint : INT64_MAX;
        }
        default:
            return INT64_MAX;
    }
}

// Callers that must tell a missing castle from one of level 1 need this method, because
// GetCastleLevel turns 0 into 1.
int User::CastleLevel() {
    return BuildingContainer().GetBuildingHighestLevel(eBuildingKind::HEAD_QUARTER);
}

void User::SetIsleData(const proto::INFO_GAMEOBJECT& base) {
    IsleObjID = base.GameObjID();
    PosX = base.Pos_X();
    PosY = base.Pos_Y();
}
void User::SetGuildData(const proto::INFO_GUILD& guild) {
    // A record without a GuildBase empties the ID instead of keeping the previous guild's.
    GuildID = guild.GuildBase() ? guild.GuildBase()->GuildID() : nullptr;
}

DateTime User::GetServerCreateDateTime() {
    // A default DateTime marks that nothing has been converted yet. ServerCreateTime must be set
    // before the first call, because later changes to it no longer reach the result.
    if (m_serverCreateDateTime == DateTime()) {
        m_serverCreateDateTime = Util::ConvertUTCSecondsToDateTime(ServerCreateTime);
    }
    return m_serverCreateDateTime;
}

}  // namespace game

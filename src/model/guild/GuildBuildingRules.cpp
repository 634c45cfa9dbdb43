/*
 * Decides what the guild may do with its buildings and sends the orders for it. The checks only
 * read the guild's containers and the tables; they return the first reason that stands in the way,
 * or NONE, so the order of their tests decides what the player is told. The Exec functions don't
 * run these checks themselves, so callers do that beforehand. They send a request at once or after
 * the player has agreed in a dialog, and leave the stored buildings as they are.
 */
#include "model/guild/GuildBuildingRules.h"

#include <algorithm>
#include <limits>

#include "core/PlayerMessage.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "model/buffs/BuffContents.h"
#include "model/field/Field.h"
#include "model/field/GuildAreas.h"
#include "model/field/LockRegionManager.h"
#include "model/guild/GuildAssetTaxContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/MyGuild.h"
#include "requests/Guild.h"

namespace game::GuildManager {

using R = FailedReason;
using Const = COMMON_CONST_INFO;

static const auto* RowOf(EnumGuildBuildingKind kind, std::int32_t level) {
    return COMMON_GUILD_BUILDING_INFO::Instance().GetTABLE(static_cast<std::int64_t>(kind), level);
}
// The level is passed separately because the checks also ask about levels that the building hasn't
// reached yet.
static const auto* RowOf(const ObjID& building, std::int32_t level) {
    return RowOf(static_cast<EnumGuildBuildingKind>(building.KIND()), level);
}
static bool MayBuild() {
    return VerifyMyRank(EnumGuildMemberRank::R4) == R::NONE;
}
static GuildBuildingContainer::Building Find(const ObjID& building) {
    return MyGuild::GuildBuildingContainer().GetData(building);
}
static bool HasFreeSlot() {
    // New buildings and upgrades share these slots. With a limit of 2, one running work leaves a
    // slot free and two leave none.
    return MyGuild::GuildBuildingContainer().GetConstructingCount() < Const::GUILD_BUILDING_CONSTRUCTING_MAX_COUNT;
}
static bool HasRoomFor(EnumGuildBuildingKind kind) {
    // Only buildings in the field count, so one that was taken down leaves its place to another.
    return MyGuild::GuildBuildingContainer().GetCountInField(kind) < GetBuildingCapacity(kind);
}

// New buildings

static bool HasStock(const ObjID& price) {
    const auto stock = MyGuild::GuildAssetTaxContainer().GetData(price.KIND());
    // A resource without an entry counts as a stock of 0, and a stock equal to the price is
    // enough.
    return (stock ? stock->CurrTax : 0) >= price.Value1();
}
BuildCheck CanBuildBuilding(EnumGuildBuildingKind kind) {
    const auto& buildings = MyGuild::GuildBuildingContainer();
    if (!MayBuild()) return {R::COMMON_LACK_MEMBER_RANK_R4};
    if (!HasFreeSlot()) return {R::BUILDING_CONSTRUCT_CONSTRUCTING_SLOT_MAX_COUNT};
    const auto* const row = RowOf(kind, 1);
    if (!row) return {R::BUILDING_CONSTRUCT_INVALID_DATA};
    const ObjID* missing = nullptr;
    for (const ObjID& requirement : row->Requirements) {
        // The loop goes on after a miss, so if several requirements aren't met, the last of them
        // is reported.
        if (!VerifyRequirement(requirement)) missing = &requirement;
    }
    if (missing) {
        return {R::BUILDING_CONSTRUCT_LACK_OF_REQUIREMENT_GUILDBUILDING, static_cast<std::int64_t>(missing->KIND())};
    }
    if (!HasRoomFor(kind)) return {R::BUILDING_CONSTRUCT_MAX_COUNT};
    if (!std::ranges::all_of(buildings.GetConsumptions(kind, 1), HasStock)) {
        return {R::BUILDING_CONSTRUCT_LACK_OF_CONSUMPTION};
    }
    // This limit applies to all kinds of resource buildings together while they are being worked
    // on, in addition to the common slots.
    if (Util::IsResourceBuilding(kind) &&
        buildings.GetConstructingHarvestCount() >= Const::GUILD_HARVEST_BUILDING_MAX_COUNT) {
        return {R::BUILDING_CONSTRUCT_BUILDINGTYPE_MAX_COUNT_HARVEST};
    }
    return {R::NONE};
}

// The cases are tried in order: a kind without a row can't be built even if the guild is
// Limitless, a kind without a category of its own may stand once, and for the rest the row's
// property gives the base amount, which the guild's buffs then change.
std::int64_t GetBuildingCapacity(EnumGuildBuildingKind kind) {
    const auto* const row = RowOf(kind, 1);
    if (!row) return 0;
    if (MyGuild::GuildBuildingContainer().Limitless) return std::numeric_limits<std::int64_t>::max();
    const EnumCategory category = Util::ConvertGuildBuildingKindToCategory(kind);
    if (category == EnumCategory::NoneCategory) return 1;
    const std::uint64_t capacity = BuffContents::EffectID(EnumBuffCategory::CapacityStructure, category);
    const ObjID own = ObjIDAnalyzer::FindInElements(row->Properties, capacity);
    return own.IsEmpty() ? 0 : BuffContents::Guild.GetBuffedQuantity(capacity, ObjIDAnalyzer::GetPropertyValue(own));
}

std::int64_t GetHPBuildingRegenHP(EnumGuildBuildingKind kind) {
    switch (kind) {
        case EnumGuildBuildingKind::Headquarters:
            return Const::REPAIR_MINUTE_GUILD_HQ;
        case EnumGuildBuildingKind::ControlTower:
            return Const::REPAIR_MINUTE_GUILD_CONTROLTOWER;
        case EnumGuildBuildingKind::Wall:
            return Const::REPAIR_MINUTE_GUILD_WALL;
        default:
            return 0;
    }
}

bool VerifyRequirement(const ObjID& requirement) {
    if (requirement.Category() != EnumCategory::GuildBuilding) return true;
    const auto& buildings = MyGuild::GuildBuildingContainer();
    return std::ranges::any_of(
        buildings.GetCollectionByKIND(static_cast<EnumGuildBuildingKind>(requirement.KIND())), [&](const ObjID& id) {
            const int level = buildings.GetData(id)->Level;
            // Value1 is the lowest level accepted and Value2 the highest, where 0 means no upper
            // limit. With 3 and 0 a building of level 5 is enough; with 3 and 4 it isn't.
            return requirement.Value1() <= level && (requirement.Value2() == 0 || level <= requirement.Value2());
        });
}

// Buildings that were taken down

R CanRebuildBuildingSituation(EnumGuildBuildingKind kind) {
    if (!MayBuild()) return R::COMMON_LACK_MEMBER_RANK_R4;
    return HasRoomFor(kind) ? R::NONE : R::BUILDING_CONSTRUCT_MAX_COUNT;
}
R CanReBuildBuilding(const ObjID& id) {
    const auto building = Find(id);
    // The row is also null if the building is unknown, so the single test of `row` below covers
    // both before `building` is used.
    const auto* const row = building ? RowOf(id, building->Level) : nullptr;
    if (!row || Util::IsInField(building->eStatus)) return R::BUILDING_CONSTRUCT_INVALID_DATA;
    // Exactly enough points will do: a cost of 10 is met by 10 points.
    return MyGuild::BaseInfo().RebuildPoint < row->RebuildPoint ? R::BUILDING_CONSTRUCT_LACK_OF_REBUILDPOINT : R::NONE;
}
ObjID FindCanRebuildBuilding(EnumGuildBuildingKind kind) {
    // What holds for the whole kind, rank and room, is tested once before the loop; status and
    // points are then tested for each building.
    if (!MyGuild::Exists() || CanRebuildBuildingSituation(kind) != R::NONE) return {};
    for (const ObjID& id : MyGuild::GuildBuildingContainer().GetCollectionByKIND(kind)) {
        if (CanReBuildBuilding(id) == R::NONE) return id;
    }
    return {};
}

// Standing buildings

R CanRemoveBuilding(const ObjID& id) {
    if (!MayBuild()) return R::COMMON_LACK_MEMBER_RANK_R4;
    const auto building = Find(id);
    if (!building || !RowOf(id, 1)) return R::BUILDING_REMOVE_INVALID_DATA;
    return building->eStatus == EnumGuildBuildingStatus::Active ? R::NONE : R::BUILDING_REMOVE_NOT_ACTIVE;
}
R CanBuildBuildingCancel(const ObjID& id) {
    if (!MayBuild()) return R::COMMON_LACK_MEMBER_RANK_R4;
    return RowOf(id, 1) ? R::NONE : R::BUILDING_REMOVE_INVALID_DATA;
}
// Rank, free slots and locked regions are left to CanUpgradeBuilding, so the icon can show while
// the upgrade itself is refused.
R CanShowUpgradeBuildingIcon(const ObjID& id, std::int32_t nextLevel) {
    const auto building = Find(id);
    if (!building || !RowOf(id, nextLevel)) return R::BUILDING_UPGRADE_INVALID_DATA;
    return building->eStatus == EnumGuildBuildingStatus::Active ? R::NONE : R::BUILDING_UPGRADE_NOT_ACTIVE;
}
static bool WouldReachLockRegion(const GuildBuildingObj& building, std::int32_t nextLevel) {
    const ObjID& id = building.MyObjID;
    // Measured with the region size of the next level, since the land can grow with the upgrade. A
    // size of 0 claims no land and so can't reach a locked region.
    const int size = Util::GetRegionSize(id.Category(), id.KIND(), nextLevel);
    const CellRect land = FieldArea::Around({building.PosX, building.PosY}, Util::GetVolume(id.ContentID()), size);
    return size > 0 && Field::LockRegionManager().IsOverLap(land);
}
R CanUpgradeBuilding(const ObjID& id, std::int32_t nextLevel) {
    if (!MayBuild()) return R::COMMON_LACK_MEMBER_RANK_R4;
    if (!HasFreeSlot()) return R::BUILDING_UPGRADE_CONSTRUCTING_SLOT_MAX_COUNT;
    const R state = CanShowUpgradeBuildingIcon(id, nextLevel);
    if (state != R::NONE) return state;
    // Find can't give null here, because CanShowUpgradeBuildingIcon has already turned down an
    // unknown building.
    return WouldReachLockRegion(*Find(id), nextLevel) ? R::BUILDING_UPGRADE_REGION_OVERLAP_LOCKREGION : R::NONE;
}

// Orders

static void Order(bool (*send)(const ObjID&), const ObjID& building, const std::function<void()>& onExec) {
    // `onExec` runs only if `send` returns true, and it may be empty, which is its default.
    if (send(building) && onExec) onExec();
}
static void Ask(std::string_view textKey, bool (*send)(const ObjID&), const ObjID& building,
                std::function<void()> onExec) {
    // The lambda holds its own copies of the ID and the callback, so it doesn't depend on the
    // caller's variables when the answer comes.
    PlayerMessage::Ask(Util::Text("UI_COMMON_NOTICE"), Util::Text(textKey), PlayerMessage::Buttons::OkCancel,
                       [=, onExec = std::move(onExec)](bool yes) {
                           if (yes) Order(send, building, onExec);
                       });
}
void ExecBuildingRemove(const ObjID& id, std::function<void()> onExec) {
    const auto send = &SendHandle::SendGS_GUILD_BUILDING_REMOVE_REQ;
    // Walls go without a question; for every other kind the player has to confirm.
    if (static_cast<EnumGuildBuildingKind>(id.KIND()) == EnumGuildBuildingKind::Wall) return Order(send, id, onExec);
    Ask(Util::IsRegionCreateObject(id) ? "GUILD_UI_NOTICE_RETURN_BUILDING_1" : "GUILD_UI_STRING_23", send, id,
        std::move(onExec));
}
void ExecBuildingCancel(const ObjID& id, std::function<void()> onExec) {
    const auto send = &SendHandle::SendGS_GUILD_BUILDING_CANCEL_REQ;
    // Here the question depends on the building: where IsRegionCreateObject is false, the request
    // is sent at once.
    if (!Util::IsRegionCreateObject(id)) return Order(send, id, onExec);
    Ask("GUILD_UI_NOTICE_RETURN_BUILDING_2", send, id, std::move(onExec));
}
void ExecUpgradeCancel(const ObjID& id, std::function<void()> onExec) {
    // Sends the same request as ExecBuildingCancel, but asks for every building and with a text of
    // its own.
    Ask("GUILD_UI_POPUP_UPGRADE_DESC_1", &SendHandle::SendGS_GUILD_BUILDING_CANCEL_REQ, id, std::move(onExec));
}

}  // namespace game::GuildManager

/*
 * Works out from the game clock how much a resource building has ready for harvest. SetData stores
 * the times, Buffed turns the building's table row and the buffs into an hourly rate or a
 * capacity, and the remaining time, the share and the amount follow from those. Results are worked
 * out anew on each call, so they move with time and buffs.
 */
#include <algorithm>

#include "core/content/Conversions.h"
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/base/BuildingKinds.h"
#include "model/buffs/BuffContents.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_BUILDING.h"

namespace game {

void ResourceBuildingObj::SetData(const proto::INFO_BUILDING& record) {
    BuildingObj::SetData(record);
    const Nested<proto::INFO_BUILDING_DESC_HARVEST> harvest(record.Description());
    // Without a harvest description both times keep their former values, though the base data is
    // already updated.
    if (!harvest) return;
    Take(BuildingConstructTime, harvest->ConstructTime());
    Take(BuildingHarvestTime, harvest->HarvestTime());
}

// How much of its resource the building makes or holds, by its row and the player's buffs.
std::int64_t ResourceBuildingObj::Buffed(EnumBuffCategory what) const {
    const BuildingRow* const row = GetQDT();
    // The first product alone decides; a building that makes something other than a resource
    // yields 0.
    if (!row || row->Products.empty() || row->Products[0].Category() != EnumCategory::Resource) return 0;
    const EnumCategory resource = Util::ConvertToCategory(static_cast<EnumResourcePoint>(row->Products[0].KIND()));
    if (resource == EnumCategory::NoneCategory) return 0;
    return BuffContents::Building.GetBuffedQuantity(BuffContents::EffectID(what, resource), row->Properties);
}
std::int64_t ResourceBuildingObj::GetHourlyHarvestValue() const {
    return Buffed(EnumBuffCategory::OutTurnPerTime);
}
std::int64_t ResourceBuildingObj::GetMaxHarvestValue() const {
    return Buffed(EnumBuffCategory::Capacity);
}
bool ResourceBuildingObj::IsExistDestroyTimedTask() const {
    const auto destroys = [](const UserTimedTaskObj& task) { return task.Acceleration == EnumAcceleration::Destroy; };
    return User::UserTimedTaskManager().First(MyObjID, destroys) != nullptr;
}

std::int64_t ResourceBuildingObj::GetMaxHarvestTimeSeconds() const {
    const std::int64_t hourly = GetHourlyHarvestValue();
    if (hourly <= 0) return 0;  // it never fills up
    // Capacity over hourly rate gives hours: 5000 at 1000 an hour takes 5 hours, or 18000 seconds.
    return static_cast<std::int64_t>(static_cast<float>(GetMaxHarvestValue()) / static_cast<float>(hourly) * 3600.0f);
}
std::int64_t ResourceBuildingObj::GetRemainHarvestTimeSeconds() const {
    const std::int64_t now = GameTimer::Now() / 1s;
    // The clamp stops time at the full mark, which also keeps Elapsed from exceeding the fill
    // time.
    return std::max<std::int64_t>(BuildingHarvestTime + GetMaxHarvestTimeSeconds() - now, 0);
}
std::int64_t ResourceBuildingObj::Elapsed() const {
    return GetMaxHarvestTimeSeconds() - GetRemainHarvestTimeSeconds();
}
float ResourceBuildingObj::GetCurrentHarvestValue() const {
    return static_cast<float>(GetHourlyHarvestValue() * Elapsed()) / 3600.0f;
}
float ResourceBuildingObj::GetHarvestRate() const {
    const std::int64_t elapsed = Elapsed();
    // A positive elapsed time implies a positive fill time, so the division can't be by zero.
    return elapsed > 0 ? static_cast<float>(elapsed) / static_cast<float>(GetMaxHarvestTimeSeconds()) : 0;
}
bool ResourceBuildingObj::CanShowHarvestIcon() const {
    if (IsExistDestroyTimedTask()) return false;
    // The constant counts ten-thousandths: with 1000 and a capacity of 5000, the icon needs
    // 5000000 * 0.0001 = 500.
    const std::int64_t least = GetMaxHarvestValue() * COMMON_CONST_INFO::TERRITORY_RESOURCE_HUD_SHOW_PERCENT;
    return GetCurrentHarvestValue() >= static_cast<float>(least) * 0.0001f;
}

}  // namespace game

/*
 * Keeps the plate of one building up to date. Several events, and enabling, all end in Show, which
 * looks the building up afresh and sets the background, the number and the mark for a possible
 * upgrade. They differ only in whether the number may appear, and the latest one wins. Nothing is
 * polled, so the plate is as old as the last of these events.
 */
#include "world/graphics/InstancingBuildingLevels.h"

#include <algorithm>

#include "core/events/Hear.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/DistrictContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/missions/TutorialContainer.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"

namespace game {
using namespace engine;

void InstancingBuildingLevels::awake() {
    using namespace GameEvent;
    Hear(this, &InstancingBuildingLevels::OnHide);
    Hear(this, &InstancingBuildingLevels::Refresh, {ID::DATA_BASE_INFO_BUILDING});
    HearAtOnce(this, &InstancingBuildingLevels::Refresh, {ID::UI_SNIPERVIEW_OPEN_STATE, ID::UI_MACHINEGUN_OPEN_STATE});
    Hear(this, &InstancingBuildingLevels::ShowUnlessTaught,
         {ID::DATA_BASE_INFO_TUTORIAL, ID::UPDATE_FREE_TUTORIAL_DATA, ID::GAMESTAGE_CHANGED});
}

// Buildings that can't be built yet show no level. Farms, ironworks and banks always show one.
static bool IsShown(const BuildingObj& building) {
    using enum eBuildingKind;
    const eBuildingKind kind = building.BuildingKind();
    const auto* const row = building.GetDefaultQDT();
    if (!row) return false;
    // These return before the check for Locked, so even a locked farm shows its level; a missing
    // table row still hides it.
    if (kind == FARM || kind == IRONWORKS || kind == BANK) return true;
    if (building.BuildingStatus == eBuildingStatus::Locked) return false;
    return Util::VerifyRequirements(row->Requirements) &&
           User::DistrictContainer().CheckUnlockBuilding(static_cast<std::uint64_t>(kind));
}

// Boxes of resources make up for resources that are lacking.
static bool CanBeRaised(const BuildingObj& building) {
    const BuildingRow* const next = building.GetNextStepQDT();
    if (!next || !Util::VerifyRequirements(next->Requirements)) return false;
    constexpr auto kPrice = BuffContents::EffectID(EnumBuffCategory::ConsumeResource, EnumCategory::Building);
    const ObjID condition = BuffContents::TargetCondition(EnumCategory::Building, next->KIND, next->Level);
    return std::ranges::all_of(next->Consumptions, [&](const ObjID& cost) {
        const std::int64_t price = BuffContents::Building.GetBuffedAssetConsumption(kPrice, cost, condition).Value;
        // With a price of 1000 after buffs and 800 in stock, the lack is 200. Boxes can then fill
        // in, but only for resources: any other cost that is short makes the answer no. Each cost
        // is judged by itself, and an empty list passes.
        const std::int64_t lack = Util::VerifyConsumption({}, cost.ModValue1(price));
        if (lack < 1) return true;
        const auto resource = static_cast<EnumResourcePoint>(cost.KIND());
        return cost.Category() == EnumCategory::Resource && !Util::CalculateNeedResourceItems(resource, lack).empty();
    });
}

void InstancingBuildingLevels::ShowUnlessTaught() {
    Show(User::TutorialContainer().IsCompleteAllForcedTutorial());
}
void InstancingBuildingLevels::Show(bool isNumberShown) {
    const auto& buildings = User::BuildingContainer();
    const auto building = buildingKind ? buildings.FindBuilding(static_cast<eBuildingKind>(buildingKind.value))
                                       : buildings.FindBuilding(buildingPosition);
    const bool isShown =
        building && IsShown(*building) && !SniperViewManager::IS_SNIPER_VIEW && !MachineGunViewManager::IsOpened();
    // The background ignores isNumberShown, so during the first tutorials the plate is there
    // without its number.
    if (backGround) backGround->setActive(isShown);
    if (!_renderer) return;
    _renderer->setEnabled(isShown && isNumberShown);
    // building may be null up to here. A hidden plate keeps its old values.
    if (!isShown) return;
    _renderer->properties["_NumberIndex"] = building->BuildingLevel;
    _renderer->properties["_Upgradeable"] = CanBeRaised(*building) ? 1.0f : 0.0f;
}

static const Named<InstancingBuildingLevels> s_named;

}  // namespace game

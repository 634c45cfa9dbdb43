/*
 * Picks a building to upgrade and leads the player to it, and looks up running upgrades and
 * researches. The choice is worked out anew at each call from the user's buildings, timed tasks
 * and requirements, and nothing is stored here. A building that is already being upgraded is
 * passed over, which is why the search relies on the task lookup.
 */
#include "ui/base/NextUpgrade.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/player/Requirements.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "ui/messages/ToastMessage.h"
#include "world/IWorldObjUI.h"
#include "world/WorldObjectManager.h"
#include "world/camera/TerritoryFocus.h"

namespace game {

Ptr<const UserTimedTaskObj> Util::UpgradeOf(const ObjID& building) {
    return User::UserTimedTaskManager().First(
        building, [](const UserTimedTaskObj& task) { return task.Acceleration == EnumAcceleration::Upgrade; });
}
Ptr<const UserTimedTaskObj> Util::ResearchOf(std::int64_t kind) {
    // Research tasks are looked up under the ID of the laboratory, not of the thing researched, so
    // the kind has to be compared as well.
    return User::UserTimedTaskManager().First(
        BuildingContainer::IDOf(eBuildingKind::LAB),
        [&](const UserTimedTaskObj& task) { return task.AccelerationOfLearn() && task.WorkingKind == kind; });
}
static bool CanUpgrade(const BuildingObj& building) {
    const BuildingRow* const next = building.GetNextStepQDT();
    // Without a row for the next step there is nothing to upgrade to. This test must stay first,
    // because the last one reads the requirements from that row.
    return next && building.BuildingStatus == eBuildingStatus::Enable && !Util::UpgradeOf(building.MyObjID) &&
           Util::VerifyRequirements(next->Requirements);
}
Ptr<const BuildingObj> Util::FindUpgradeBuilding() {
    const auto rank = [](const BuildingObj& building) {
        // Pairs compare the level first and the kind only between equal levels: level 3 of kind 9
        // comes before level 4 of kind 1.
        return std::pair(building.BuildingLevel, building.BuildingKind());
    };
    Ptr<const BuildingObj> lowest;
    for (const auto& [id, building] : User::BuildingContainer().Repository()) {
        if (CanUpgrade(*building) && (!lowest || rank(*building) < rank(*lowest))) lowest = building;
    }
    return lowest;
}

void Util::GotoBuildingView(const ObjID& building, bool tap) {
    IWorldObjUI* const view = WorldObjectManager::FindWorldObject(building);
    if (!view) return;
    // With a tap, the view's OnClick is handed to the camera movement as its callback; otherwise
    // an empty callback is passed.
    SetTargetPosTerritoryBuildingFocus(view->object(),
                                       tap ? Callable<void()>(view, &IWorldObjUI::OnClick) : Callable<void()>());
}
void Util::GotoUpgradeBuilding() {
    const auto building = FindUpgradeBuilding();
    if (!building) return;
    GotoBuildingView(building->MyObjID, true);
    ToastMessage::Show(Text("BASE_MESSAGE_TRY_BUILD"));
}

}  // namespace game

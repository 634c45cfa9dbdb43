/*
 * Takes the player from something that is missing to the window where it can be had. Requirements
 * are sorted by category: items get a message, research opens the tech tree and a popup, and
 * buildings lead to their upgrade or to speeding it up. Ways that may start away from home pass
 * the last step as a callback, to run after the arrival. Work that can be sped up is found by its
 * task or, without one, by the building that does such work. The challenge opens once the
 * headquarters has the level for it.
 */
#include "ui/controls/RequirementNavigation.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/LabContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/base/GUI_TacticsLabTechTreeWindow.h"
#include "ui/base/GUI_TacticsLaboratoryCompletePopup.h"
#include "ui/base/GUI_TacticsLaboratoryInfoPopup.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/base/NextUpgrade.h"
#include "ui/events/GUI_MissionEventWindow.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/HistoryManager.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "world/camera/TerritoryFocus.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

// The way to a building's next level

static constexpr TerritoryFocus kAtOnce{.showHUD = false, .setTargetPos = false};

static void OpenUpgrade(eBuildingKind building) {
    Util::MovToTerritoryBuildingPosition(building, kAtOnce);
    // There may be several buildings of a kind, such as farms, each with its own position.
    const auto highest = User::BuildingContainer().GetBuildingHighest(building);
    // The window is opened by position. If the player has no building of this kind, the number of
    // the kind serves as the position.
    Open<GUI_BuildingUpgradeWindow>(
        {.buildingPosition = highest ? highest->BuildingPosition() : static_cast<std::int32_t>(building)});
}
void Util::GotoBuildingUpgrade(eBuildingKind building) {
    GotoHome([building] { OpenUpgrade(building); });
}

// If the building is already being upgraded, offers to speed that up. Of several buildings, the highest counts.
static void UpgradeOrSpeedUp(eBuildingKind kind, const ObjID& highest) {
    const auto upgrade = Util::UpgradeOf(highest);
    if (!upgrade) return OpenUpgrade(kind);
    // The ID here is that of the timed task, not of the building.
    GUI_TimedTaskAccelerationPopup::DoOpenByCondition(upgrade->MyObjID);
    // The upgrade window and the stack of earlier windows go, so the popup isn't left above an
    // upgrade that can't be started again.
    GUIScene::Instance()->CloseDisplay<GUI_BuildingUpgradeWindow>();
    HistoryManager::Instance().ClearUIStack();
    Util::MovToTerritoryBuildingPosition(kind, kAtOnce);
}
static void GotoBuilding(eBuildingKind kind) {
    const auto highest = User::BuildingContainer().GetBuildingHighest(kind);
    // Without such a building there is nowhere to travel, so the player gets a message and stays.
    if (!highest) {
        MessageBox::Show(Util::Text("COMMON_ERROR_CANNOT_FIND_BUILDING"),
                         Util::Text("COMMON_ERROR_CANNOT_FIND_BUILDING_CONSTRUCT_UI"));
        return;
    }
    // Keeps the ID and not the building. The upgrade is looked up on arrival, so one that began or
    // ended on the way is treated as it then stands.
    const auto arrived = [kind, id = highest->MyObjID] { UpgradeOrSpeedUp(kind, id); };
    if (GameFlow::IsAt(StageType::StageTerritory)) return arrived();
    Util::TravelHome(BuildingContainer::IDOf(kind), {}, arrived);
}

// The way to a research

void Util::OpenResearch(std::int32_t kind) {
    // Running work is checked first, so the info popup comes up only for research that is neither
    // running nor complete.
    if (const auto running = ResearchOf(kind)) {
        Open<GUI_TimedTaskAccelerationPopup>({.timedTaskID = running->MyObjID});
        return;
    }
    const auto* const row = COMMON_LAB_INFO::Instance().GetDEFAULT(kind);
    // A kind without a default row still gets a popup, with a general title.
    const GUI_TacticsLaboratoryInfoPopup::PARAM research{
        .kind = kind, .title = Text(row ? row->Name : "BASE_UI_LABORATORY_DETAIL_DESC_20")};
    if (User::LabContainer().IsCompleted(kind)) {
        Open<GUI_TacticsLaboratoryCompletePopup>(research);
    } else {
        Open<GUI_TacticsLaboratoryInfoPopup>(research);
    }
}
static void GotoResearch(const ObjID& requirement) {
    // The requirement's kind and first value together pick the row; if the table has none, nothing
    // opens.
    const auto* const row =
        COMMON_LAB_INFO::Instance().GetTABLE(static_cast<std::int64_t>(requirement.KIND()), requirement.Value1());
    if (!row) return;
    const auto kind = static_cast<std::int32_t>(row->KIND);
    Open<GUI_TacticsLabTechTreeWindow>({.targetLabKind = kind});
    Util::OpenResearch(kind);
}

void Util::GotoForRequirement(const ObjID& requirement) {
    switch (requirement.Category()) {
        case EnumCategory::Item:
            MessageBox::Show(std::to_string(requirement.KIND()), Text("COMMON_ERROR_NOT_ENOUGH_ITEM"));
            return;
        case EnumCategory::Lab:
            return GotoResearch(requirement);
        case EnumCategory::Building:
            return GotoBuilding(static_cast<eBuildingKind>(requirement.KIND()));
        default:
            return;
    }
}

// The way to work that can be sped up

static eBuildingKind BuildingFor(EnumAcceleration kind) {
    switch (kind) {
        case EnumAcceleration::Learn:
            return eBuildingKind::LAB;
        case EnumAcceleration::Product:
            return eBuildingKind::BARRACK;
        case EnumAcceleration::Upgrade: {
            const auto next = Util::FindUpgradeBuilding();
            return next ? next->BuildingKind() : eBuildingKind::INVALID;
        }
        default:
            return eBuildingKind::INVALID;
    }
}
static void OpenWork(const UserTimedTaskObj& task, EnumAcceleration kind) {
    const auto building = static_cast<eBuildingKind>(task.TargetKind());
    const bool isFactory = building == eBuildingKind::BARRACK || building == eBuildingKind::VEHICLE_FACTORY ||
                           building == eBuildingKind::AIRCRAFT_FACTORY;
    // The kind of work is tested along with the building, since a lab or factory can itself be
    // under upgrade. An upgrade whose target is LAB must get the acceleration popup and not the
    // tech tree.
    if (kind != EnumAcceleration::Upgrade && building == eBuildingKind::LAB) {
        Open<GUI_TacticsLabTechTreeWindow>({.targetLabKind = task.WorkingKind, .timedTaskHeroAutoSelect = true});
    } else if (kind != EnumAcceleration::Upgrade && isFactory) {
        Open<GUI_UnitProductWindow>(
            {.buildingKind = building, .selectItemKind = task.WorkingKind, .openAccelerationPopup = true});
    } else {
        GUI_TimedTaskAccelerationPopup::DoOpenByCondition(task.MyObjID);
    }
}
void Util::GoToUseTimedTaskAccel(EnumAcceleration kind, std::int64_t taskID) {
    const auto task = User::UserTimedTaskManager().GetData(taskID);
    // A positive ID without a task means that the work is gone, so nothing opens. With 0, the
    // search goes on by the kind of work.
    if (taskID > 0 && !task) return;
    const auto building = task ? static_cast<eBuildingKind>(task->TargetKind()) : BuildingFor(kind);
    WOViewTerritory* const view =
        building == eBuildingKind::INVALID ? nullptr : WTerritoryObjContainer::FindTerritoryObject(building);
    // The building must stand in the territory that is shown; otherwise neither the camera nor a
    // window changes.
    if (!view) return;
    SetTargetPosTerritoryBuildingFocus(view->object());
    if (task) return OpenWork(*task, kind);
    // Learning goes straight to the lab's window. For other work the building is clicked on the
    // player's behalf, so it opens what a click on it opens.
    if (kind == EnumAcceleration::Learn) return void(GUIScene::Instance()->OpenDisplay("GUI_TacticsLabWindow"));
    HistoryManager::Instance().ClearUIStack();
    view->OnClick();
}

// The way to the challenge

void Util::OpenChallengeEvent() {
    const auto* const castle =
        COMMON_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(eBuildingKind::HEAD_QUARTER));
    // The row supplies the castle's name for the button below, but without it the event doesn't
    // open either.
    if (!castle) return;
    const int needed = COMMON_CONST_INFO::EVENT_MISSION_START_LEVEL;
    // A level equal to the needed one is enough.
    if (User::BuildingContainer().GetBuildingHighestLevel(eBuildingKind::HEAD_QUARTER) >= needed) {
        GUI_MissionEventWindow::OpenUI();
        return;
    }
    // Runs when the message is answered; any answer but yes leaves the windows and their history
    // as they are.
    const auto answered = [](const MessageBox::Feedback& answer) {
        if (!answer.Yes()) return;
        HistoryManager::Instance().ClearUIStack();
        ShowAtHome(BuildingContainer::IDOf(eBuildingKind::HEAD_QUARTER));
    };
    MessageBox::Show(Text("COMMON_UI_TITLE_NOTICE"), TextFormat("MISSION_EVENT_MISSION_MIN_LEVEL_NOTICE", needed),
                     answered,
                     {TextFormat("COMMON_UI_BUTTON_LINK_TARGET", Text(castle->Name)), Text("COMMON_UI_BUTTON_CANCEL")});
}

}  // namespace game

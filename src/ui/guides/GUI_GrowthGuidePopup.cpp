/*
 * Leads from a guide popup to the windows where heroes, research, buildings and troops are
 * improved. Each button first clears away what is open and then opens its goal. Upgrading a
 * building is the exception when the player is away from the home territory: the popup closes and
 * the opening is left to the trip home.
 */
#include "ui/guides/GUI_GrowthGuidePopup.h"

#include "core/Enums.h"
#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/base/GUI_TacticsLabTechTreeWindow.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/troops/GUI_UnitProductWindow.h"

namespace game {

void GUI_GrowthGuidePopup::OnBuilt() {
    using Me = GUI_GrowthGuidePopup;
    // The order must match that of the buttons in both lists: index 0 is the barrack, 1 the
    // vehicle factory and 2 the aircraft factory.
    constexpr eBuildingKind kBuildings[] = {eBuildingKind::BARRACK, eBuildingKind::VEHICLE_FACTORY,
                                            eBuildingKind::AIRCRAFT_FACTORY};
    BindControlEvent(btn_HeroGrowth, &Me::OnClickHeroGrowth);
    BindControlEvent(btn_Research, &Me::OnClickResearch);
    for (std::size_t i = 0; i < std::size(kBuildings); ++i) {
        BindControlEvent(btns_UpgradeBuilding[i], &Me::OnClickUpgradeBuilding, kBuildings[i]);
        BindControlEvent(btns_UnitTrain[i], &Me::OnClickUnitTrain, kBuildings[i]);
    }
}

static void LeaveOpenWindows() {
    GUIScene& scene = *GUIScene::Instance();
    auto* const laboratory = dynamic_cast<IUseWindowTitleMenuBar*>(scene.GetDisplay("GUI_ForgottenlaboratoryWindow"));
    // The laboratory is left through its own back step before the general closing. If it doesn't
    // exist or lacks the title menu interface, the cast gives null and this is skipped.
    if (laboratory && scene.IsDisplayOpened("GUI_ForgottenlaboratoryWindow")) laboratory->OnGoBackFromTitleMenu();
    scene.CloseAllWindowExceptMainScreenWindows();  // closes this popup, too
    HistoryManager::Instance().ClearUIStack();
}
void GUI_GrowthGuidePopup::OnClickHeroGrowth() {
    LeaveOpenWindows();
    game::Open<GUI_HeroCampWindow2>({.cameraFocusAtBuildingOnClose = false});
}
void GUI_GrowthGuidePopup::OnClickResearch() {
    LeaveOpenWindows();
    game::Open<GUI_TacticsLabTechTreeWindow>({.labCategory = eLabCategory::Battle});
}
void GUI_GrowthGuidePopup::OnClickUpgradeBuilding(eBuildingKind building) {
    // Holds the building by value, because it may run after this popup has closed. The building
    // kind's number serves as the building's position.
    const auto open = [building] {
        game::Open<GUI_BuildingUpgradeWindow>({.buildingPosition = static_cast<int>(building)});
    };
    if (GameFlow::IsAt(StageType::StageTerritory)) {
        LeaveOpenWindows();
        return open();
    }
    Close();
    Util::GotoHome(open);
}
void GUI_GrowthGuidePopup::OnClickUnitTrain(eBuildingKind building) {
    LeaveOpenWindows();
    game::Open<GUI_UnitProductWindow>({.buildingKind = building});
}

static const Named<GUI_GrowthGuidePopup> s_named;

}  // namespace game

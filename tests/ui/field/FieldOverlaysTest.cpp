// What lies over the field map: the menu, the zoom bar, and the arrow to the player's base.
#include "app/StageManager.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "ui/GameFixture.h"
#include "ui/field/GUI_FieldDirectionIndicator.h"
#include "ui/field/GUI_FieldMapMenu.h"
#include "ui/field/GUI_FieldZoomBar.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/field/SeamlessManager.h"

namespace game {
namespace {

// Checks how the overlays follow the zoom and the camera. The constructor puts the player at 100,
// 100, enters the field stage and zooms in. Near and Far change the zoom through static calls, so
// the destructor zooms in again and leaves no far view to the next test.
struct FieldOverlays : GameFixture {
    FieldOverlays() {
        User::Instance().PosX = User::Instance().PosY = 100;
        StageManager::ChangeStage(StageType::StageField);
        pass(2, 0.1);
        Near();
    }
    ~FieldOverlays() override { Near(); }
    static void Near() { SeamlessManager::RefreshLOD(SeamlessManager::ZoomNear); }
    static void Far() { SeamlessManager::RefreshLOD(SeamlessManager::ZoomMax); }
};

TEST_F(FieldOverlays, TheMenuIsThereFromFarAway) {
    const auto& menu = *Open<GUI_FieldMapMenu>();
    EXPECT_FALSE(menu.m_RootMapMenu->active());
    Far();
    EXPECT_TRUE(menu.m_RootMapMenu->active());
    menu.m_btnMapMenu->click();
    EXPECT_TRUE(menu.m_RootMenuInfo->active());
    menu.m_btnGuildTower->click();
    EXPECT_FALSE(SeamlessManager::ActiveIcons().bGuild_Tower);
    EXPECT_TRUE(SeamlessManager::ActiveIcons().bGuild_Alliance);
    EXPECT_FALSE(menu.m_spriteGuildTower->active());
    // The second click turns the tower icons on again. ActiveIcons is reached statically, so the
    // switch could outlive this test.
    menu.m_btnGuildTower->click();
    Near();
    EXPECT_FALSE(menu.m_RootMapMenu->active());
    Far();
    EXPECT_FALSE(menu.m_RootMenuInfo->active()) << "it opens with its switches folded";
}

TEST_F(FieldOverlays, TheZoomBarFadesAMomentAfterTheLastZoom) {
    Far();
    const auto bar = Opened<GUI_FieldZoomBar>();
    pass(1.5);
    // This zoom, 1.5 seconds after the first, starts the wait anew: the bar is still opaque 1.5
    // seconds later, fading after 2.5 and closed after 3.5.
    Far();
    pass(1.5);
    EXPECT_EQ(bar->m_widget->alpha, 1);
    pass(1);
    EXPECT_LT(bar->m_widget->alpha, 1);
    pass(1);
    // The handle is tested first, as it may be empty once the bar is gone.
    EXPECT_FALSE(bar && bar->IsOpened());
}

TEST_F(FieldOverlays, TheArrowPointsToABaseOutOfSight) {
    const auto& arrow = *Open<GUI_FieldDirectionIndicator>();
    GameCameraController::SetPosition({100, 0, 100});
    pass(0.2);
    EXPECT_FALSE(arrow.parent->active());
    // The camera is 410.9 - 100 = 310.9 away along one axis, and the label cuts this to 310
    // instead of rounding up.
    GameCameraController::SetPosition({410.9f, 0, 100});
    pass(0.2);
    EXPECT_TRUE(arrow.parent->active());
    EXPECT_EQ(arrow.lbl_Distance->text, "310");
    arrow.btn_GotoBase->click();
    pass(1);
    EXPECT_FALSE(arrow.parent->active());
}

}  // namespace
}  // namespace game

/*
 * Hides the stage while a map covers it and restores it afterwards. Opening hides plates and main
 * menu and remembers the zoom target; closing turns on the camera that suits the current stage,
 * then shows both again and refreshes the graphics settings. The state is shared by all maps: one
 * flag, not a count, and one zoom.
 */
#include "world/StageCover.h"

#include "core/GameFlow.h"
#include "core/Windows.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "world/WorldPlates.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/CamComponent_Territory.h"
#include "world/camera/GameCameraController.h"
#include "world/graphics/GraphicSetting.h"

namespace game {

static bool s_isOpen = false;
static float s_zoom = 0;  // of the stage's view, while a map covers it

static void ShowStage(std::string_view map, bool shown) {
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates) return;
    plates->MakeWayForMap(!shown);
    Windows::HideMainMenu(map, !shown);
}
static void TurnOnStageCamera() {
    if (GameFlow::IsAt(StageType::StageField)) {
        // Starts 10 beyond the remembered zoom and then aims at it: with 25 remembered, from 35 to
        // 25.
        GameCameraController::TurnOnCamera<CamComponent_Seamless>().StartZoom(s_zoom + 10);
        const User& user = User::Instance();
        // Half a unit is added to each whole coordinate, so a base at 12, 7 is viewed at 12.5,
        // 7.5.
        GameCameraController::SetPosition(
            {static_cast<float>(user.PosX) + 0.5f, 0, static_cast<float>(user.PosY) + 0.5f});
        GameCameraController::SetTargetZoom(s_zoom);
    } else if (GameFlow::IsAt(StageType::StageTerritory)) {
        const auto& view = GameCameraController::TurnOnCamera<CamComponent_Territory>();
        GameCameraController::SetPosition(view.startPos);
    } else {
        GameCameraController::TurnOffCurCamera();
    }
}

bool StageCover::IsOpen() {
    return s_isOpen;
}
void StageCover::Open(std::string_view map) {
    s_isOpen = true;
    ShowStage(map, false);
    s_zoom = GameCameraController::Zoom().target;
}
void StageCover::Close(std::string_view map) {
    s_isOpen = false;
    TurnOnStageCamera();
    ShowStage(map, true);
    GraphicSetting::RefreshStageSetting();
}

}  // namespace game

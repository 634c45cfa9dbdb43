#include "pending/NotBuilt.h"
#include "world/GameCameraController.h"
#include "world/MachineGunViewManager.h"
#include "world/WOFViewCellCluster.h"

namespace game {

void GameCameraController::HideController(bool) {
    NotBuilt("GameCameraController::HideController");
}
CameraZoom GameCameraController::Zoom() {
    NotBuilt("GameCameraController::Zoom");
    return {};
}
void WOFViewCellCluster::Remove() {
    NotBuilt("WOFViewCellCluster::Remove");
}
bool MachineGunViewManager::IsOpened() {
    NotBuilt("MachineGunViewManager::IsOpened");
    return false;
}

}  // namespace game

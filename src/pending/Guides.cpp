/*
 * Takes the checks of the mission guide and acts on none of them: no step is validated, advanced
 * or remembered.
 */
#include "model/missions/MissionGuideManager.h"
#include "pending/NotBuilt.h"

namespace game {

void MissionGuideManager::CheckStepValid(const GUIDisplayBase&) {
    NotBuilt("MissionGuideManager::CheckStepValid");
}
void MissionGuideManager::InvokeCheckNextStep(const engine::SceneObject&) {
    NotBuilt("MissionGuideManager::InvokeCheckNextStep");
}
// The only check here with an answer. False means that no clicked object counts as the button the
// guide waits for.
bool MissionGuideManager::CheckNowClickButton(const engine::SceneObject&) {
    NotBuilt("MissionGuideManager::CheckNowClickButton");
    return false;
}
void MissionGuideManager::CheckDragValid() {
    NotBuilt("MissionGuideManager::CheckDragValid");
}

}  // namespace game

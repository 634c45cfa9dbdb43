#include "model/missions/MissionGuideManager.h"
#include "pending/NotBuilt.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/tutorial/TutorialManager.h"

namespace game {

void MissionGuideManager::CheckStepValid(const GUIDisplayBase&) {
    NotBuilt("MissionGuideManager::CheckStepValid");
}
void MissionGuideManager::InvokeCheckNextStep(const engine::SceneObject&) {
    NotBuilt("MissionGuideManager::InvokeCheckNextStep");
}
bool MissionGuideManager::CheckNowClickButton(const engine::SceneObject&) {
    NotBuilt("MissionGuideManager::CheckNowClickButton");
    return false;
}
void MissionGuideManager::CheckDragValid() {
    NotBuilt("MissionGuideManager::CheckDragValid");
}
bool CutSceneManager::IsRunning() {
    NotBuilt("CutSceneManager::IsRunning");
    return false;
}
bool TutorialManager::IsPlaying() {
    NotBuilt("TutorialManager::IsPlaying");
    return false;
}

}  // namespace game

#include "model/MissionGuideManager.h"
#include "pending/NotBuilt.h"
#include "story/TutorialManager.h"

namespace game {

void MissionGuideManager::CheckStepValid(const GUIDisplayBase&) {
    NotBuilt("MissionGuideManager::CheckStepValid");
}
bool TutorialManager::IsPlaying() {
    NotBuilt("TutorialManager::IsPlaying");
    return false;
}

}  // namespace game

#include "ui/system/WindowDisplay.h"

#include "model/missions/MissionGuideManager.h"

namespace game {

void WindowDisplay::ProcessPreOnOpen() {
    MissionGuideManager::CheckStepValid(*this);
}

}  // namespace game

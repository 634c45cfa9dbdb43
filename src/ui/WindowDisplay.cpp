/*
 * Hands the window to the mission guide's step check before it opens.
 */
#include "ui/WindowDisplay.h"

#include "model/MissionGuideManager.h"

namespace game {

void WindowDisplay::ProcessPreOnOpen() {
    MissionGuideManager::CheckStepValid(*this);
}

}  // namespace game

#include "ui/WindowDisplay.h"

#include "model/MissionGuideManager.h"

namespace game {

void WindowDisplay::OnOpened(const Param&) {
    MissionGuideManager::CheckStepValid(*this);
}

}  // namespace game

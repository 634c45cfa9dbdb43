/*
 * Changes from one full window to another, and has the mission guide check its step before a
 * window opens.
 */
#include "ui/system/WindowDisplay.h"

#include "model/missions/MissionGuideManager.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"

namespace game {

void WindowDisplay::LeaveFor(std::string_view window, const Param& wayBack, const Param& param) {
    // The cast gives null for a popup, so this window then stays open and the history unchanged.
    const auto* const next = dynamic_cast<WindowDisplay*>(GuiScene()->OpenDisplay(window, param));
    if (!next || !next->IsOpened()) return;
    HistoryManager::Instance().Push_History(classInfo().name, wayBack);
    Close();  // only now, so that the title bar stays open
}
void WindowDisplay::ProcessPreOnOpen() {
    MissionGuideManager::CheckStepValid(*this);
}

}  // namespace game

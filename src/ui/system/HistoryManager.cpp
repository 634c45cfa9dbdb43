#include "ui/system/HistoryManager.h"

#include "core/SceneChangeManager.h"
#include "ui/system/GUIScene.h"
#include "ui/system/PopupDisplay.h"

namespace game {

void HistoryManager::Push_History(std::string_view displayID, const Param& param, bool bOverlap) {
    if (displayID.empty()) return;
    if (!bOverlap) std::erase_if(m_history, [&](const auto& state) { return state.displayID == displayID; });
    m_history.push_back({std::string(displayID), param});
}

void HistoryManager::PushBelow(std::string_view displayID, const Param& param) {
    if (m_history.empty()) return Push_History(displayID, param);
    const UIUndoState above = m_history.back();
    m_history.pop_back();
    Push_History(displayID, param);
    m_history.push_back(above);
}

void HistoryManager::UndoUIHistory() {
    if (m_history.empty()) return;
    const UIUndoState state = m_history.back();
    GUIScene* scene = GUIScene::Instance();
    GUIDisplayBase* display = scene ? scene->CreateDisplay(state.displayID) : nullptr;
    if (display) display->Open(state.param);       // refreshes the display if it is open already
    if (!m_history.empty()) m_history.pop_back();  // only now: windows check the history while they open
}

// Only a popup, the next stage, or the end of a change of the screen may still lead on or back.
void HistoryManager::lateUpdate() {
    const GUIScene* const scene = GUIScene::Instance();
    if (m_history.empty() || !scene || !scene->ShownDefaultMainScreenWindow()) return;
    if (m_reserved || SceneChangeManager::IsChanging()) return;
    const auto isOpen = [](const PopupDisplay& popup) { return popup.IsOpened(); };
    if (!scene->FindDisplay<PopupDisplay>(isOpen)) ClearUIStack();
}

void HistoryManager::PlayReserve() {
    if (const auto action = std::exchange(m_reserved, {})) action();
}

}  // namespace game

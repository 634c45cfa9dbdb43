/*
 * Gives a popup its ways to close: a close button, Escape and a touch outside. Each runs through
 * Held, which lets one answer run at a time, and asks ConfirmToClose before Close. The result
 * tells the caller whether the popup used the input, not whether it closed.
 */
#include "ui/system/PopupDisplay.h"

#include <algorithm>

#include "core/Windows.h"
#include "model/missions/MissionGuideManager.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"

namespace game {

// While the hold is set, further input gets false at once and its answer doesn't run, even if it
// comes from within a Close that is still under way.
template <class F>
bool PopupDisplay::Held(F&& answer) {
    if (HoldCtrlEvent()) return false;
    SetHoldCtrlEvent(true);
    bool used = false;
    Step("input", [&] { used = answer(); });
    SetHoldCtrlEvent(false);
    return used;
}

void PopupDisplay::SetCaption(const std::string& caption) {
    for (const auto& label : m_titleLabels) {
        if (label) label->text = caption;
    }
}

void PopupDisplay::ProcessPostOnBuild() {
    for (const auto& button : m_closeButtons) {
        BindControlEvent(button, &PopupDisplay::OnClickCloseButtons, button.get());
    }
}

void PopupDisplay::ProcessPreOnOpen() {
    MissionGuideManager::CheckStepValid(*this);
}

// A close button always passes. Escape and a touch outside are refused as long as
// GUI_TutorialCutscene is open.
bool PopupDisplay::ConfirmToClose(const Button* pressed) {
    return pressed || !Windows::IsOpen("GUI_TutorialCutscene");
}

void PopupDisplay::OnClickCloseButtons(Button* pressed) {
    Held([&] {
        // A button that isn't in m_closeButtons closes nothing and counts as unused.
        const bool mine = std::ranges::find(m_closeButtons, pressed, &Ref<Button>::get) != m_closeButtons.end();
        if (mine && ConfirmToClose(pressed)) Close();
        return mine;
    });
}

bool PopupDisplay::OnKeyDown(Key key) {
    return Held([&] {
        // Escape leaves the popup open while a text input is selected.
        const bool typing = UiCamera::selectedObject && UiCamera::selectedObject->get<Input>();
        if (key != Key::Escape || !m_enableCloseToPressESC || typing || !ConfirmToClose(nullptr)) return false;
        Close();
        return true;
    });
}

bool PopupDisplay::OnTouched(SceneObject* target, bool pressed) {
    const GUIWorkspace* workspace = GuiScene() ? GuiScene()->Workspace() : nullptr;
    if (workspace && workspace->IsTouchBlockerOn()) return false;
    return Held([&] {
        // What lies above the popup, such as a talk, isn't beside it.
        const auto* const touched = target ? target->getAbove<GUIDisplayBase>() : nullptr;
        const bool isAbove = touched && touched->DisplayLayerID() > DisplayLayerID();
        const bool inside = isAbove || (target && target->isUnder(object()));
        if (!pressed || !m_enableCloseToTouchSpace || inside || !ConfirmToClose(nullptr)) return false;
        Close();
        return true;
    });
}

}  // namespace game

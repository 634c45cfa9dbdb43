/*
 * Sends the back button and the Escape key to the same GoBack of the derived bar. Only Escape is
 * filtered on the way; a click goes straight through.
 */
#include "ui/main/TopMenuBarBase.h"

#include "core/content/Defines.h"
#include "data/shown/LevelPlate.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"

namespace game {

void TopMenuBarBase::SetBuilidingLevelTitle(const std::string& text) {
    m_goBuildingLevel->setActive(!text.empty());
    if (!text.empty()) Util::SetLevelUI(m_lblBuildingLevelTitle, m_sprBuildingLevelTitleBG, text);
}

void TopMenuBarBase::BindTitleMenuBarControls() {
    BindControlEvent(m_btnMenuBarGoBack, &TopMenuBarBase::OnClickGoBack);
    BindControlToOnPlaySfx(m_btnMenuBarGoBack, Defines::SFX_UI_BUTTON_BACK);
}

bool TopMenuBarBase::OnKeyDown(Key key) {
    const GUIWorkspace* workspace = GuiScene() ? GuiScene()->Workspace() : nullptr;
    const bool typing = UiCamera::selectedObject && UiCamera::selectedObject->get<Input>();
    const bool blocked = workspace && workspace->IsTouchBlockerOn();
    // ConfirmToPressESC comes last, so the derived bar is asked only about an Escape that nothing
    // else holds back.
    if (HoldCtrlEvent() || blocked || typing || key != Key::Escape || !ConfirmToPressESC()) return false;
    GoBack();
    return true;
}

}  // namespace game

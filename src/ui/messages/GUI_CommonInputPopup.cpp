/*
 * Shows the texts of its PARAM around an input field and hands what was typed to the opener's
 * callbacks. A press of the button sends the text through cbVerifyText, then to cbOnFailed with
 * the reasons or to cbOnExec. The popup stays open in both cases.
 */
#include "ui/messages/GUI_CommonInputPopup.h"

#include "engine/Named.h"

namespace game {

void GUI_CommonInputPopup::OnBuilt() {
    using Me = GUI_CommonInputPopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_Exec, &Me::OnClick_Exec);
}

void GUI_CommonInputPopup::ShowAll() {
    lblTitle->text = m_param.TextTitle;
    lblContent->text = m_param.TextContent;
    lbl_Exec->text = m_param.TextExec;
    ipt_Text->defaultText = m_param.TextInputEmpty;
}
void GUI_CommonInputPopup::OnRefreshed(const Param& param, bool) {
    // Only a new parameter resets the field. A refresh without one keeps what the player has
    // typed.
    if (param) ipt_Text->value = m_param.TextInputDefault;
    ipt_Text->setSelected(false);
}

void GUI_CommonInputPopup::OnClick_Exec() {
    ipt_Text->setSelected(false);
    const std::string text = ipt_Text->value;
    const Reasons reasons = m_param.cbVerifyText(text);
    if (!reasons.empty()) return m_param.cbOnFailed(reasons);
    m_param.cbOnExec(text);
}
void GUI_CommonInputPopup::OnClosed(bool) {
    ipt_Text->setSelected(false);
}

static const Named<GUI_CommonInputPopup> s_named;

}  // namespace game

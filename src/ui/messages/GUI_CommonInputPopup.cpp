#include "ui/messages/GUI_CommonInputPopup.h"

#include "engine/Named.h"

namespace game {

void GUI_CommonInputPopup::OnBuilt() {
    BindControlEvent(btn_Exec, &GUI_CommonInputPopup::OnClick_Exec);
}

void GUI_CommonInputPopup::OnOpened(const Param& param) {
    p = param.Get<PARAM>();
    m_executed = false;
    if (!param) return Close();
    lblTitle->text = p.TextTitle;
    lblContent->text = p.TextContent;
    lbl_Exec->text = p.TextExec;
    ipt_Text->defaultText = p.TextInputEmpty;
    ipt_Text->value = p.TextInputDefault;
}
void GUI_CommonInputPopup::OnRefreshed(const Param&, bool) {
    ipt_Text->setSelected(false);
}

void GUI_CommonInputPopup::OnClick_Exec() {
    ipt_Text->setSelected(false);
    const std::string text = ipt_Text->value;
    const Reasons reasons = p.cbVerifyText(text);
    if (!reasons.empty()) return p.cbOnFailed(reasons);
    p.cbOnExec(text);
    m_executed = true;
    Close();
}
void GUI_CommonInputPopup::OnClosed(bool) {
    ipt_Text->setSelected(false);
    p.cbOnClose(m_executed);
}

static const Named<GUI_CommonInputPopup> s_named;

}  // namespace game

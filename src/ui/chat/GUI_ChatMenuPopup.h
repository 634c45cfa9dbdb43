// Offers to translate or copy what somebody wrote, in the chat or in a mail.
//     Open<GUI_ChatMenuPopup>({.translate = {*this, [=, this] { Translate(id); }}, .copy = {this, &GUI_X::OnCopy}});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ChatMenuPopup final : public PopupDisplay {
public:
    struct PARAM {
        Callable<void()> translate, copy;
    };
    Bound<UIButtonEx> btn_Translate{"btn_Translate"}, btn_Copy{"btn_Copy"}, btn_Mail{"btn_Mail"};

protected:
    void OnBuilt() override;

private:
    void OnClick(bool isCopy);
    PARAM m_param;
};

}  // namespace game

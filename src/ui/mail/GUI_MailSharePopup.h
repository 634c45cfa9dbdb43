// Asks to which chat channel a mail is to go: the guild's or the server's. The popup doesn't send the mail yet, since
// reports are shared from the mail box itself.
//     Open<GUI_MailSharePopup>({.mailID = mail});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_MailSharePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::uint64_t mailID = 0;
    };
    Bound<Label> lbl_title{"lbl_title"}, lbl_subTitle{"lbl_subTitle"};
    Bound<UIButtonEx> btn_guildCheckBox{"btn_guildCheckBox"}, btn_normalCheckBox{"btn_normalCheckBox"},
        btn_confirm{"btn_confirm"};
    Bound<Sprite> spr_guildCheckBox{"btn_guildCheckBox/spr_guildCheckBox"},
        spr_normalCheckBox{"btn_normalCheckBox/spr_normalCheckBox"};
    Bound<Label> lbl_guildCheckBox{"btn_guildCheckBox/lbl_guildCheckBox"},
        lbl_normalCheckBox{"btn_normalCheckBox/lbl_normalCheckBox"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClick_CheckBox(bool toServer);
    PARAM m_param;
    bool m_toServer = true;
};

}  // namespace game

/*
 * Offers two check boxes that act as one choice between guild and server chat: a click stores the
 * choice in m_toServer, and ShowAll redraws both marks from that flag.
 */
#include "ui/mail/GUI_MailSharePopup.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_MailSharePopup::OnBuilt() {
    using Me = GUI_MailSharePopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    // One handler serves both boxes; the value bound here tells it which was clicked, false for
    // the guild.
    BindControlEvent(btn_guildCheckBox, &Me::OnClick_CheckBox, false);
    BindControlEvent(btn_normalCheckBox, &Me::OnClick_CheckBox, true);
}
void GUI_MailSharePopup::ShowAll() {
    Util::TextTo(lbl_title, "MAIL_BUTTON_SHARE_THE_MESSAGE");
    Util::TextTo(lbl_subTitle, "MAIL_SYSTEM_SHARE_THE_MESSAGE");
    Util::TextTo(lbl_guildCheckBox, "MAIL_GUILD_CHAT");
    Util::TextTo(lbl_normalCheckBox, "MAIL_SERVER_CHAT");
    Show(spr_guildCheckBox, !m_toServer);
    Show(spr_normalCheckBox, m_toServer);
}
void GUI_MailSharePopup::OnClick_CheckBox(bool toServer) {
    m_toServer = toServer;
    ShowAll();
}

static const Named<GUI_MailSharePopup> s_named;

}  // namespace game

/*
 * Fills the congratulation from PARAM, for a founder or a new member, and then leads on towards
 * the guild area.
 */
#include "ui/guild/GUI_GuildCelebratePopup.h"

#include "engine/Named.h"
#include "model/guild/GuildLand.h"

namespace game {

void GUI_GuildCelebratePopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_GuildCelebratePopup::ShowAll);
    m_closeButtons.push_back(btn_OK);
}
void GUI_GuildCelebratePopup::ShowAll() {
    lbl_GuildName->text = m_param.guildName;
    Show(go_Created, m_param.bGuildCreate);
    Show(go_Joined, !m_param.bGuildCreate);
}
void GUI_GuildCelebratePopup::OnClosed(bool forced) {
    // Only an ordinary close brings up the next popup; a forced one ends here.
    if (!forced) GuildManager::TryShowMoveToGuildAreaPopup();
}

static const Named<GUI_GuildCelebratePopup> s_named;

}  // namespace game

/*
 * Shows a toast from the guild login message in m_param, with text, portrait and commander rank,
 * and asks for its own closing after the number of seconds the message carries.
 */
#include "ui/guild/GUI_GuildLoginToastMessageGadget.h"

#include "engine/Named.h"

namespace game {

void GUI_GuildLoginToastMessageGadget::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_GuildLoginToastMessageGadget::ShowAll);
}
void GUI_GuildLoginToastMessageGadget::ShowAll() {
    lblContent->text = m_param.Message;
    Util::SetPortraitRound(sprPortrait, customPortrait, m_param.UserImageID);
    Util::SetCommanderRankUI(wrapper_Rank, m_param.CommanderLV);
    CloseAfter(m_param.keepAliveTimeSec);
}

static const Named<GUI_GuildLoginToastMessageGadget> s_named;

}  // namespace game

#include "ui/guild/GUI_GuildLoginToastMessageGadget.h"

#include "engine/Frame.h"
#include "engine/Named.h"

namespace game {

void GUI_GuildLoginToastMessageGadget::OnRefreshed(const Param& param, bool opening) {
    const PARAM* const login = param.As<PARAM>();
    if (!login) return opening ? Close() : void();
    lblContent->text = login->Message;
    Util::SetPortraitRound(sprPortrait, customPortrait, login->UserImageID);
    Util::SetCommanderRankUI(wrapper_Rank, login->CommanderLV);
    m_endTime = frame().realTime + login->keepAliveTimeSec;
}
void GUI_GuildLoginToastMessageGadget::OnLoop() {
    if (frame().realTime >= m_endTime) Close();
}

static const Named<GUI_GuildLoginToastMessageGadget> s_named;

}  // namespace game

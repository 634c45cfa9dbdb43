#include "ui/guild/GUI_GuildJoinNoticePopup.h"

#include "core/Enums.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "model/guild/MyGuild.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_GuildJoinNoticePopup::OnBuilt() {
    using Me = GUI_GuildJoinNoticePopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    BindControlEvent(btn_Join, &Me::OnClick, &PARAM::cbJoin);
    BindControlEvent(btn_Create, &Me::OnClick, &PARAM::cbCreate);
    // The player has taken the offer, or a guild has accepted him.
    CloseOn({ID::UI_GUILD_CREATE, ID::DISPATCH_RECEIVEALL_GUILD_GIFT, ID::UPDATE_DATA_BASE_INFO_GUILD_JOIN});
}
void GUI_GuildJoinNoticePopup::ShowAll() {
    if (m_param.usePrice && MyGuild::Exists())
        return Close();  // a guild has accepted the player while he was in the shop
    lbl_Title->text = m_param.title;
    lbl_Detail->text = m_param.detail;
    lbl_Join->text = m_param.join;
    Show(lbl_Price, m_param.usePrice);
    ShowCost(lbl_Price, COMMON_CONST_INFO::GUILD_CREATE_COST, EnumResourcePoint::Gold);
}
void GUI_GuildJoinNoticePopup::OnClick(const std::function<void()> PARAM::*choice) {
    if (const auto chosen = m_param.*choice) chosen();  // a copy: the call may close the popup
}

static const Named<GUI_GuildJoinNoticePopup> s_named;

}  // namespace game

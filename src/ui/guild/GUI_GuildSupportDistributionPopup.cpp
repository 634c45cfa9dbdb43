/*
 * Shows what each receiver will get and, on confirmation, orders the distribution. The same
 * m_param feeds the display and the request, and OnSent closes the popup before it tells the
 * opener.
 */
#include "ui/guild/GUI_GuildSupportDistributionPopup.h"

#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_SUPPORT_ASSET_INFO.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"

namespace game {
void GUI_GuildSupportDistributionPopup::OnBuilt() {
    using Me = GUI_GuildSupportDistributionPopup;
    TakeParam(m_param);
    m_closeButtons = {btn_Cancel};
    rolling->speed = 15;
    Draws(&Me::ShowAll);
    BindControlEvent(btn_Ok, &Me::OnClickOk);
    ReceiveAnswer(&Me::OnSent);
    // A login closes the popup: if only the answer to the order was lost, the player would pay twice.
    CloseOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE, ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildSupportDistributionPopup::ShowAll() {
    // There is nothing to share without an asset, so the popup closes instead of showing an empty
    // order.
    if (m_param.asset.IsEmpty()) return Close();
    const std::int64_t rate = COMMON_GUILD_SUPPORT_ASSET_INFO::SUPPORT_ASSET_PARTY_RECEIVE_RATE;
    lbl_Content->text = Util::TextFormat("GUILD_UI_DISTRIBUTION_POPUP_CONFIRM_DESC", m_param.members);
    lbl_Count->text = Util::TextFormat("GUILD_UI_DISTRIBUTION_POPUP_CONFIRM_COUNT_SETTING", m_param.members);
    // The rate is in ten-thousandths. Multiplying first keeps the fraction, and the division
    // rounds down: 1,002 at a rate of 2,500 gives 250.
    lbl_AssetValue->text = Util::MakeAmountString(m_param.asset.Value1() * rate / 10'000);
    Util::SetIcon(spr_Asset, m_param.asset);
}
void GUI_GuildSupportDistributionPopup::OnClickOk() {
    // Sends the full amount; the rate is applied above for display only.
    AskOnce<proto::GS_GUILD_SUPPORT_ASSET_ACK>(SendHandle::SendGS_GUILD_SUPPORT_ASSET_RANDOM_REQ, m_param.members,
                                               {m_param.asset});
}

static const Named<GUI_GuildSupportDistributionPopup> s_named;

}  // namespace game

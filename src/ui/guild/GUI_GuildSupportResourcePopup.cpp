/*
 * Shows the receiving member and the amounts that will reach him, and sends the order when the
 * player confirms. The member is looked up by the ID in m_param at each draw, while the request is
 * made from m_param alone. The popup stays open until the answer comes; OnSent then closes it and
 * tells the opener.
 */
#include "ui/guild/GUI_GuildSupportResourcePopup.h"

#include "core/Enums.h"
#include "data/shown/Amount.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_GUILD_SUPPORT_ASSET_INFO.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"

namespace game {
void GUI_GuildSupportResourcePopup::OnBuilt() {
    using Me = GUI_GuildSupportResourcePopup;
    TakeParam(m_param);
    m_closeButtons = {btn_Cancel};
    Draws(&Me::ShowAll);
    BindControlEvent(btn_Ok, &Me::OnClickOk);
    ReceiveAnswer(&Me::OnSent);
    // A login closes the popup: if only the answer to the order was lost, the player would pay twice.
    CloseOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE, ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildSupportResourcePopup::ShowAll() {
    const auto member = MyGuild::GuildMemberContainer().GetData(m_param.userID);
    // A member who is no longer in the container can't be shown, so the popup closes.
    if (!member) return Close();
    player.Show({.portrait = member->ImageID, .rank = member->CommanderRank, .guildNick = {}, .name = member->Name});
    Util::SpriteToGuildRank(spr_Rank, static_cast<std::int64_t>(member->Rank));
    lbl_Level->text = std::to_string(member->CastleLV);
    lbl_Power->text = Util::MakeAmountString(member->BattlePower, {.fullset = true});
    lbl_Contents->text =
        Util::TextFormat("GUILD_UI_PERSONAL_POPUP_CONFIRM_DESC", Util::MakeTextNameTagOnly(member->Name));
    for (std::size_t i = 0; i < lbl_Assets.size(); ++i) {
        // Label i belongs to the resource of kind i + 1, so the first label looks for kind 1 and
        // the fourth for kind 4. A kind that isn't sent shows 0. The search stops at the first
        // match, so m_param.assets should hold each kind once.
        const auto sent = std::ranges::find(m_param.assets, i + 1, &ObjID::KIND);
        const std::int64_t amount = sent == m_param.assets.end() ? 0 : sent->Value1();
        const std::int64_t rate = COMMON_GUILD_SUPPORT_ASSET_INFO::SUPPORT_ASSET_RECEIVE_RATE;
        // Adding half of 10,000 rounds to the nearest whole: 1,002 at a rate of 2,500 is 250.5 and
        // shows 251, where plain division would show 250.
        lbl_Assets[i]->text = Util::MakeAmountString((amount * rate + 5000) / 10'000);
    }
}
void GUI_GuildSupportResourcePopup::OnClickOk() {
    // The amounts go out as the player chose them, before the rate is taken off.
    AskOnce<proto::GS_GUILD_SUPPORT_ASSET_ACK>(SendHandle::SendGS_GUILD_SUPPORT_ASSET_PERSONAL_REQ,
                                               {static_cast<std::int64_t>(m_param.userID)}, m_param.assets);
}

static const Named<GUI_GuildSupportResourcePopup> s_named;

}  // namespace game

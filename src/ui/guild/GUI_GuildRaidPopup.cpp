/*
 * Offers the start of a guild raid on one tab and shows the round and ranking of the raid on
 * record on the other. The start button follows raid data and also a one-second timer, since the
 * raid's state is calculated and may change without new data. Starting takes two steps: a click
 * checks the rules and opens a message box, and only a yes sends the request and closes the popup.
 */
#include "ui/guild/GUI_GuildRaidPopup.h"

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "engine/Named.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "requests/Guild.h"
#include "ui/guild/GUI_GuildRaidInfoPopup.h"
#include "ui/guild/InvaderRewards.h"
#include "ui/messages/MessageBox.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {
using GuildManager::FailedReason;

void GUI_GuildRaidPopup::OnBuilt() {
    using Me = GUI_GuildRaidPopup;
    TakeParam(m_param, &Me::ChooseTab);
    Draws(&Me::ShowStart, {ID::DATA_BASE_INFO_GUILD_INVADER_EVENT});
    Draws(&Me::ShowRecord, {ID::DATA_BASE_INFO_GUILD_INVADER_EVENT, ID::DATA_BASE_INFO_GUILD_MEMBER});
    tabs.Bind(this, &Me::OnTab);
    BindHelp(btn_info, CLIENT_HELP_POPUP_INFO::KIND_GUILD_RAID);
    BindControlEvent(btn_start, &Me::OnClickStart);
    BindControlToOnPlaySfx(btn_startdisable, kClickSound);  // does nothing else
    Every(1s, &Me::ShowStart);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildRaidPopup::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_EVENT);
}
void GUI_GuildRaidPopup::OnTab(int) {
    ShowRecord();
    sheet_Rank->SetViewPositionToItemAt(0);
    Util::CloseToolTip();
}

void GUI_GuildRaidPopup::ShowStart() {
    const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
    // If canStart is false, a raid exists, which the time text below needs when it reads the
    // raid's end.
    const bool canStart = !raid || raid->CalcState() == GuildInvaderState::Ready;
    Show(btn_start, canStart);
    Show(btn_startdisable, !canStart);
    if (!canStart) lbl_remainedTimeStart->text = TimeUntil(raid->LimitEndTime);
}
void GUI_GuildRaidPopup::ShowRecord() {
    const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
    // Without a raid, or without a table row for its reward kind, the round is shown as 0.
    const auto* const round =
        raid ? COMMON_GUILD_INVADER_EVENT_INFO::Instance().GetRAID(raid->RoundRewardKIND) : nullptr;
    lbl_Round->text = Util::TextFormat("GUILD_RAID_ACHIEVED_ROUND", round ? round->UIRank : 0);
    ShowRaidRanking(*sheet_Rank, go_EmptyRank.get(), RankMembers(&GuildMemberObj::RaidPoint));
}

void GUI_GuildRaidPopup::OnClickStart() {
    // The button depends on the raid's state alone, so the remaining conditions are checked here
    // and answered with a message.
    const FailedReason reason = GuildManager::CanStartInvaderRaid();
    if (reason != FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    MessageBox::ShowRaidStart({this, &GUI_GuildRaidPopup::OnAnswer});
}
void GUI_GuildRaidPopup::OnAnswer(const MessageBox::Feedback& answer) {
    // The popup may have been closed while the message box was still open; a yes that comes after
    // that starts nothing.
    if (!answer.Yes() || !IsOpened()) return;
    SendHandle::SendGS_GUILD_INVADER_EVENT_START_REQ(EnumGuildInvaderEventKind::Raid);
    Close();
}

static const Named<GUI_GuildRaidPopup> s_named;

}  // namespace game

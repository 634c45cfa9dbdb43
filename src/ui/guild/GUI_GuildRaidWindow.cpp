/*
 * Presents the guild's raid in one window: its state with the matching button, the rewards for
 * rounds and for points, and the ranking. Data events redraw the parts, and a timer refreshes the
 * status every second but the rewards only when the round or state differs from what ShowRewards
 * last stored. m_showsPersonal selects which of the two reward lists is visible. The start button
 * sends no request; it leads to the raid device on the field or, without one, to the building
 * window. The reward button does send one, and its answer is confirmed by a toast.
 */
#include "ui/guild/GUI_GuildRaidWindow.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/FieldMove.h"
#include "core/content/GuildBuildingKind.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "engine/Named.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/guild/GUI_GuildBuildingWindow.h"
#include "ui/guild/GuildRanking.h"
#include "ui/guild/InvaderRewards.h"
#include "ui/messages/ToastMessage.h"
#include "ui/tooltips/ToolTip.h"

namespace game {
using GuildManager::FailedReason;
// No raid counts as Ready, so Processing and Complete imply that the container holds one.
static GuildInvaderState StateNow() {
    const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
    return raid ? raid->CalcState() : GuildInvaderState::Ready;
}

std::string GUI_GuildRaidWindow::MainTitle() const {
    return Util::Text("COMMON_UI_RAID_TITLE");
}
void GUI_GuildRaidWindow::OnBuilt() {
    using Me = GUI_GuildRaidWindow;
    Draws(&Me::ShowStatus, {ID::DATA_BASE_INFO_GUILD_INVADER_EVENT, ID::DATA_BASE_INFO_GUILD_MEMBER});
    Draws(&Me::ShowRewards, {ID::DATA_BASE_INFO_GUILD_INVADER_EVENT, ID::DATA_BASE_INFO_GUILD_MEMBER});
    Draws(&Me::ShowRanking, {ID::DATA_BASE_INFO_GUILD_MEMBER});
    BindControlEvent(btn_start, &Me::OnClickStart);
    BindControlEvent(btn_reward, &Me::OnClickReward);
    BindControlEvent(btnToggleRewards, &Me::OnClickToggle);
    for (const auto& sheet : {sheetRewards, sheetPersonalRewards}) {
        // Dragging moves the rows away from under an open tooltip, so it is closed when the drag
        // starts.
        BindSheetEvent(sheet, eSheetEvent::DragStart, &Me::CloseToolTips);
    }
    ReceivePacket(&Me::OnReceived);
    Every(1s, &Me::PassTime);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildRaidWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::BackGround_Help,
                                  .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_GUILD_RAID});
}
void GUI_GuildRaidWindow::OnRefreshed(const Param&, bool opening) {
    // Only the opening sets the scroll positions; a later refresh leaves the lists where the
    // player has scrolled them.
    if (!opening) return;
    GoToOwn(*sheetRewards);
    sheetPersonalRewards->SetViewPositionToItemAt(0);
    sheetRanking->SetViewPositionToItemAt(0);
}
void GUI_GuildRaidWindow::OnClosed(bool) {
    CloseToolTips();
}
void GUI_GuildRaidWindow::CloseToolTips() {
    Util::CloseToolTip();
}
void GUI_GuildRaidWindow::PassTime() {
    // ShowRewards stores both values, so a change rebuilds the lists on one tick and the next tick
    // finds nothing new.
    if (m_round != RaidRoundKind() || m_state != StateNow()) ShowRewards();
    ShowStatus();
}

// Status

void GUI_GuildRaidWindow::ShowStatus() {
    using enum GuildInvaderState;
    const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
    const GuildInvaderState state = StateNow();
    const bool isOver = state == Complete;
    // canReceive includes isOver, and isOver implies a raid. The two time texts below rely on this
    // when they read its end and reward times.
    const bool canReceive = isOver && GuildManager::CanReceiveInvaderRaidReward() == FailedReason::NONE;
    // Only a lack of rank brings up the disabled button with its explanation. If another rule
    // forbids the start, the normal button stays usable, since it merely leads to the device.
    const bool isTooLow =
        state == Ready && GuildManager::CanStartInvaderRaid() == FailedReason::COMMON_LACK_MEMBER_RANK_R4;
    Show(lbl_status_title, state != Processing);
    lbl_status_remainTimeStart->text = isOver ? TimeUntil(raid->LimitEndTime) : "-";
    lblRewardRemainTime->text = canReceive ? TimeUntil(raid->RewardTime) : "-";
    lbl_status_desc->text = Util::Text(canReceive ? "GUILD_UI_RAID_INFO01" : "GUILD_UI_RAID_INFO02");
    Show(btn_reward, canReceive);
    Show(btn_startdisable, isTooLow);
    lblEventStartUnderR4->text = Util::TextFormat("GUILD_REQUIRED_GRADE", Util::Text("GUILD_UI_MEMBER_GRADE_R4"));
    // One of three buttons is shown. A finished raid with a reward to take shows btn_reward, and a
    // Ready one with too low a rank shows btn_startdisable. Otherwise btn_start appears, usable
    // only when Ready: during a raid it is unusable and says that the raid is ongoing, and after
    // one without a reward to take it is unusable with the start title.
    Show(btn_start, !canReceive && !isTooLow);
    SetUsable(btn_start, state == Ready);
    lblBtnStart->text = Util::Text(state == Processing ? "GUILD_RAID_ONGOING_BUTTON" : "GUILD_UI_RAID_START_TITLE");

    const auto* const round = COMMON_GUILD_INVADER_EVENT_INFO::Instance().GetRAID(RaidRoundKind());
    // A round kind without a table row, as may happen without a raid, is shown as a dash.
    lbl_status_processing_round->text =
        round ? Util::TextFormat("GUILD_UI_NPCDEFENCE_EVENTSTEP_DESC", round->UIRank) : "-";
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    lbl_status_cur_user_point->text = Util::WholeAmount(me ? me->RaidPoint : 0);
}
// Returns the first raid device whose status counts as active on the field, or null if there is
// none; devices in another status are passed over.
static GuildBuildingContainer::Building FindDevice() {
    const auto& buildings = MyGuild::GuildBuildingContainer();
    for (const ObjID& id : buildings.GetCollectionByKIND(EnumGuildBuildingKind::RaidDevice)) {
        if (const auto device = buildings.GetData(id); Util::IsInFieldActive(device->eStatus)) return device;
    }
    return nullptr;
}
void GUI_GuildRaidWindow::OnClickStart() {
    if (const auto device = FindDevice()) {
        return Util::ShowOnField(
            {.cell = {device->PosX, device->PosY}, .target = device->MyObjID, .click = true, .inTurn = true});
    }
    const auto kind = EnumGuildBuildingKind::RaidDevice;
    const auto* const look = COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(kind));
    // Without a device on the field, the player is sent to the building window with the raid
    // device preselected. Category 0 is used if the table has no row for it.
    LeaveFor("GUI_GuildBuildingWindow", {},
             GUI_GuildBuildingWindow::PARAM{.category = look ? look->Type : 0, .shown = kind});
}
void GUI_GuildRaidWindow::OnClickReward() {
    // The button was drawn up to a second ago, so the rule is asked again before the request is
    // sent.
    const FailedReason reason = GuildManager::CanReceiveInvaderRaidReward();
    if (reason != FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    AskOnce<proto::GS_GUILD_INVADER_EVENT_REWARD_ACK>(SendHandle::SendGS_GUILD_INVADER_EVENT_REWARD_REQ,
                                                      EnumGuildInvaderEventKind::Raid);
}
// The answer's contents are not used; redrawing is left to the data events bound in OnBuilt.
void GUI_GuildRaidWindow::OnReceived(const proto::GS_GUILD_INVADER_EVENT_REWARD_ACK&) {
    ToastMessage::Show(Util::Text("GUILD_RAID_REWARAD_MESSAGE"));
}

// Lists

void GUI_GuildRaidWindow::ShowRewards() {
    // Entry 0 holds the rounds and entry 1 the points. With m_showsPersonal false, the comparison
    // is true for i = 0 and false for i = 1, so just the rounds are visible.
    for (std::size_t i = 0; i < goToggleReward.size(); ++i) Show(goToggleReward[i], m_showsPersonal == (i == 1));
    lblRewardListTitle->text =
        Util::Text(m_showsPersonal ? "GUILD_UI_RAID_SOLOREWARDINFO_TITLE" : "GUILD_UI_RAID_REWARDINFO_TITLE");
    sheetRewards->ShowItems<InvaderReward::Block>(RaidRoundRewards("GUILD_UI_NPCDEFENCE_EVENTSTEP_DESC"),
                                                  &InvaderReward::kind);
    m_round = RaidRoundKind();
    // The list jumps to the player's own row only if the state has changed. A redraw for new data
    // or a new round keeps the scroll position.
    const GuildInvaderState before = std::exchange(m_state, StateNow());
    if (before != m_state) GoToOwn(*sheetRewards);
    // Both lists are filled whichever is visible, so the hidden one does not fall behind.
    sheetPersonalRewards->ShowItems<InvaderReward::Block>(RaidPointRewards(Util::WholeAmount), &InvaderReward::kind);
}
void GUI_GuildRaidWindow::OnClickToggle() {
    m_showsPersonal = !m_showsPersonal;
    ShowRewards();
    // Scrolling comes after ShowRewards, which has made the chosen list visible and filled it. The
    // cast to void gives both branches the same type, as the conditional operator requires.
    m_showsPersonal ? void(sheetPersonalRewards->SetViewPositionToItemAt(0)) : GoToOwn(*sheetRewards);
}
void GUI_GuildRaidWindow::ShowRanking() {
    sheetRanking->ShowItems<GuildRankingBlock>(RankMembers(&GuildMemberObj::RaidPoint, &GuildMemberObj::RaidBeginTime),
                                               &GuildRankingRow::userID);
}

static const Named<GUI_GuildRaidWindow> s_named;

}  // namespace game

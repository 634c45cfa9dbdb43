/*
 * Shows which members of the guild have attended today and which rewards their number has reached,
 * and sends the player's attendance or a request for attendance. ShowAll rebuilds both lists from
 * the stored members whenever one of the events bound in OnBuilt arrives. PassTime runs on a
 * timer, shows the time left until tomorrow and fetches new attendance data once the day has
 * changed. Both buttons check the guild's rules again before anything is sent.
 */
#include "ui/guild/GUI_GuildAttendWindow.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/time/TimeCheck.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "requests/Player.h"
#include "ui/system/GUIScene.h"

namespace game {
using GuildManager::FailedReason;

void GUI_GuildAttendWindow::OnBuilt() {
    using Me = GUI_GuildAttendWindow;
    Asks(&Me::AskForMembers);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_GUILD_MEMBER_ALL_REQ, ID::DATA_BASE_INFO_GUILD_MEMBER,
                         ID::DATA_BASE_INFO_GUILD_MEMBER_RANK, ID::DATA_BASE_INFO_RESOURCEPOINT});
    BindControlEvent(btn_Attend, &Me::OnClickAttend);
    btn_Attend->allowOnClickEventWhenDisabled = true;  // a click then says why
    BindControlEvent(btn_Request, &Me::OnClickRequest);
    ReceivePacket(&Me::OnAttended);
    // With a period below one second, a countdown in seconds doesn't skip a value.
    Every(800ms, &Me::PassTime);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildAttendWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::BackGround_Help,
                                  .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_GUILD_ATTEND});
}
void GUI_GuildAttendWindow::AskForMembers() {
    if (MyGuild::Exists()) {
        AskOnce<proto::GS_GUILD_MEMBER_ACK>(SendHandle::SendGS_GUILD_MEMBER_REQ, MyGuild::GuildID());
    }
}

void GUI_GuildAttendWindow::ShowAll() {
    std::vector<Ptr<const GuildMemberObj>> present;
    for (const auto& [id, member] : MyGuild::GuildMemberContainer().Repository()) {
        // Attendance counts from this morning on; an earlier time leaves the member out of the
        // list and of the count.
        if (Util::ConvertUTCSecondsToDateTime(member->AttendTime) >= Util::GetTodayMorning()) present.push_back(member);
    }
    // The earliest comes first. The ID breaks ties, so members with the same time keep their order
    // from one redraw to the next.
    std::ranges::sort(present, {}, [](const auto& member) { return std::pair(member->AttendTime, member->MyObjID); });
    std::vector<MemberData> members;
    for (const auto& member : present) {
        // AttendTime is in seconds, while the text is made from milliseconds, hence the factor of
        // 1000.
        members.push_back({.userID = member->MyObjID,
                           .name = member->Name,
                           .time = Util::DateTimeToDigitalString(member->AttendTime * 1000),
                           .portrait = member->ImageID,
                           .commanderRank = member->CommanderRank});
    }
    // Taken before the list is moved into its sheet, because the label and the rewards still need
    // it.
    const std::int64_t count = std::ssize(members);
    lbl_Count->text = *Format("{0}/{1}", count, MyGuild::GuildMemberContainer().Count());
    sheetMembers->ShowItems<MemberBlock>(std::move(members), &MemberData::userID);

    std::vector<RewardData> rewards;
    for (const auto& row : COMMON_GUILD_INFO::Instance().GetATTENDREWARD()) {
        // A reward is reached when its count is at most the number present: with 20 members
        // present, rewards for 10 and 20 are reached, one for 30 isn't.
        rewards.push_back(
            {row.Count, COMMON_PACKAGE_INFO::Instance().ConvertToObjIDList(row.Reward), row.Count <= count});
    }
    std::ranges::sort(rewards, {}, &RewardData::count);
    sheetRewards->ShowItems<RewardBlock>(std::move(rewards), &RewardData::count);

    SetUsable(btn_Attend, GuildManager::CanAttend() == FailedReason::NONE);
    // Visibility depends on the rank alone; other reasons against a request are reported on the
    // click.
    Show(btn_Request, GuildManager::VerifyMyRank(EnumGuildMemberRank::R4) == FailedReason::NONE);
}
void GUI_GuildAttendWindow::MemberBlock::OnUpdatedBlock(const MemberData& item) {
    // All the rows belong to the same guild, so its tag is left empty.
    player->Show({.portrait = item.portrait, .rank = item.commanderRank, .guildNick = "", .name = item.name});
    lbl_Time->text = item.time;
}
void GUI_GuildAttendWindow::RewardBlock::OnUpdatedBlock(const RewardData& item) {
    lbl_Count->text = std::to_string(item.count);
    go_Reached->setActive(item.isReached);
    // The row has a fixed set of slots. Those without a reward are hidden, so a reused row shows
    // nothing of its former item, and rewards beyond the last slot aren't shown.
    for (std::size_t i = 0; i < slot_Reward.size(); ++i) {
        const bool isThere = i < item.rewards.size();
        Show(&slot_Reward[i].wrapper->object(), isThere);
        if (isThere) slot_Reward[i].Show(item.rewards[i], {.count = item.rewards[i].Value1()});
    }
}

// Attendance starts again with each new day.
void GUI_GuildAttendWindow::PassTime() {
    lbl_Time->text = Util::DigitalStringRemainTimeToTomorrow();
    // A reference, so the assignment below is stored in the member container and outlasts this
    // window.
    DateTime& asked = MyGuild::GuildMemberContainer().LastUpdateMemberAttendData;
    // The login has brought today's attendance, too.
    const DateTime login = RealTimer::ToUtcTimeFrom(User::Instance().LoginRealTimeMS);
    // Last asked yesterday and logged in yesterday: both lie before this morning, so new data is
    // requested. After a login today, or once asked has been set today, this returns until the
    // next morning.
    if (!MyGuild::Exists() || std::max(asked, login) >= Util::GetTodayMorning()) return;
    // If AskOnce yields false, the time stays unchanged and the next tick tries again.
    if (AskOnce<proto::GS_GUILD_REFRESH_TIME_ATTEND_ACK>(SendHandle::SendGS_GUILD_REFRESH_TIME_ATTEND_REQ)) {
        asked = RealTimer::UtcNow();
        SendHandle::SendGS_USER_DAILYASSET_REFRESH_REQ(EnumResourcePoint::GuildAttend);  // CanAttend looks at it, too
    }
}

void GUI_GuildAttendWindow::OnClickAttend() {
    // Checked here as well, since the button reports clicks even when disabled and the state may
    // have changed since it was drawn.
    const auto reason = GuildManager::CanAttend();
    if (reason != FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    AskOnce<proto::GS_GUILD_MEMBER_ATTENDANCE_ACK>(SendHandle::SendGS_GUILD_MEMBER_ATTENDANCE_REQ,
                                                   static_cast<std::int32_t>(EnumAttendance::Attend));
}
void GUI_GuildAttendWindow::OnClickRequest() {
    const auto reason = GuildManager::CanAttendRequest();
    if (reason != FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    // The same message as for attending; only the EnumAttendance value tells the two apart.
    AskOnce<proto::GS_GUILD_MEMBER_ATTENDANCE_ACK>(SendHandle::SendGS_GUILD_MEMBER_ATTENDANCE_REQ,
                                                   static_cast<std::int32_t>(EnumAttendance::Request));
}

static const Named<GUI_GuildAttendWindow> s_named;

}  // namespace game

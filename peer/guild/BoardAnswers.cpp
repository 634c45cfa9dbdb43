// What the game server answers about a guild's notices, log and bookmarks, and about its members.
#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "net/answer/GS_GUILD.h"
#include "net/proto/GS_GUILD.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/People.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/guild/GuildBoard.h"
#include "peer/guild/GuildFair.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/Membership.h"
#include "peer/mail/Mailbox.h"

namespace peer {

using namespace game;

// Mails the rewards for today's attendance that have become due since `before` members had come by.
static Answers RewardAttendance(Player& me, int before) {
    // Runs after the attendance has been recorded, because it counts who is present now and
    // compares that with the count from before.
    Answers mails;
    const std::int64_t now = NowMS() / 1000;
    const int present = me.guilds->Present(now);
    for (const SampleRow& step : SampleRows("COMMON_GUILD_INFO", "[ATTENDREWARD]")) {
        // A step is due if before < Count <= present. With 4 before and 5 present, the step for 5
        // is mailed and the one for 4 is not, as it was due earlier. If several members come at
        // once, each step passed on the way brings its own mail; if the count stays the same, none
        // does.
        if (step.Number("Count") <= before || step.Number("Count") > present) continue;
        mails.push_back(Make(me.mail->Bring({.category = EnumMailCategory::Alarm,
                                             .type = EnumMail::GuildAttendanceReward,
                                             .title = "MAIL_ATTENDANCE",
                                             .contents = "MAIL_ATTENDANCE_TEXT",
                                             .rewards = ContentsOfPackage(step.Number("Reward"))},
                                            now)));
    }
    return mails;
}

// The mail is put into the player's own mailbox, with the text itself as contents instead of a
// text key. Both a notice that is to be mailed and a plain guild mail end here.
static Answer MailToGuild(Player& me, const std::string& text) {
    return Make(me.mail->Bring({.category = EnumMailCategory::Message,
                                .type = EnumMail::GuildMessage,
                                .title = "MAIL_TO_GUILD",
                                .contents = text},
                               NowMS() / 1'000));
}

Answers OnRequest::GS_GUILD_NOTICE_INFO_REQ(Player& me, const proto::GS_GUILD_NOTICE_INFO_REQ&) {
    return {Make(answer::GS_GUILD_NOTICE_INFO_ACK{.Notice = me.board->Notices()})};
}

Answers OnRequest::GS_GUILD_NOTICE_CREATE_REQ(Player& me, const proto::GS_GUILD_NOTICE_CREATE_REQ& asked) {
    const std::int64_t now = NowMS() / 1000;
    const std::string text = Util::GetString(asked.Notice());
    // The notice has to be written first, since SetMain needs the ID that the board gives back.
    const auto& notice = me.board->Write(text, MemberNow(me), now);
    if (asked.SetMain() != 0) me.board->SetMain(notice.NoticeID);
    std::vector answers{Make(answer::GS_GUILD_NOTICE_CREATE_ACK{.Notice = notice, .SetMain = asked.SetMain()})};
    // The mail comes after the answer to the request and repeats the notice's text.
    if (asked.SendMail() != 0) answers.push_back(MailToGuild(me, text));
    return answers;
}

Answers OnRequest::GS_GUILD_NOTICE_REMOVE_REQ(Player& me, const proto::GS_GUILD_NOTICE_REMOVE_REQ& asked) {
    const ObjID notice(asked.NoticeID());
    // The board's result isn't looked at: the answer names the notice that was asked for, also if
    // there was nothing to remove.
    me.board->Remove(notice);
    return {Make(answer::GS_GUILD_NOTICE_REMOVE_ACK{.NoticeID = notice})};
}

Answers OnRequest::GS_GUILD_NOTICE_SET_MAIN_REQ(Player& me, const proto::GS_GUILD_NOTICE_SET_MAIN_REQ& asked) {
    const ObjID notice(asked.NoticeID());
    me.board->SetMain(notice);
    return {Make(answer::GS_GUILD_NOTICE_SET_MAIN_ACK{.NoticeID = notice})};
}

Answers OnRequest::GS_GUILD_LOG_REQ(Player& me, const proto::GS_GUILD_LOG_REQ& asked) {
    // The whole log of the type goes out in one answer, hence Complete. The braces around int let
    // only a conversion without loss compile before the cast to the enum.
    return {Make(answer::GS_GUILD_LOG_ACK{.Logs = me.board->Logs(static_cast<EnumGuildLogType>(int{asked.LogType()})),
                                          .Complete = true})};
}

Answers OnRequest::GS_GUILD_MAIL_SEND_REQ(Player& me, const proto::GS_GUILD_MAIL_SEND_REQ& asked) {
    return {Make(answer::GS_GUILD_MAIL_SEND_ACK{}), MailToGuild(me, Util::GetString(asked.Message()))};
}

Answers OnRequest::GS_GUILD_BOOKMARK_CREATE_REQ(Player& me, const proto::GS_GUILD_BOOKMARK_CREATE_REQ& asked) {
    // The answer carries the bookmark as the board returns it, not as the request describes it. It
    // is a list of one here, and so it is after a renaming.
    return {Make(answer::GS_GUILD_BOOKMARK_CREATE_ACK{
        .GuildBookmarks = {me.board->Keep({.Kind = asked.Kind(),
                                           .Name = Util::GetString(asked.Name()),
                                           .PosX = asked.PosX(),
                                           .PosY = asked.PosY(),
                                           .TargetObjID = ObjID(asked.TargetObjID())})}})};
}

Answers OnRequest::GS_GUILD_BOOKMARK_MODIFY_REQ(Player& me, const proto::GS_GUILD_BOOKMARK_MODIFY_REQ& asked) {
    const auto* const place = me.board->Rename(ObjID(asked.BookmarkID()), Util::GetString(asked.Name()));
    // Null means that the board has no bookmark to rename, and the request stays without an
    // answer. Deleting does the same when there is nothing to forget.
    if (!place) return {};
    return {Make(answer::GS_GUILD_BOOKMARK_MODIFY_ACK{.GuildBookmarks = {*place}})};
}

Answers OnRequest::GS_GUILD_BOOKMARK_DELETE_REQ(Player& me, const proto::GS_GUILD_BOOKMARK_DELETE_REQ& asked) {
    const ObjID place(asked.BookmarkID());
    if (!me.board->Forget(place)) return {};
    return {Make(answer::GS_GUILD_BOOKMARK_DELETE_ACK{.BookmarkID = place})};
}

Answers OnRequest::GS_GUILD_RECOMMEND_USER_REQ(Player& me, const proto::GS_GUILD_RECOMMEND_USER_REQ&) {
    answer::GS_GUILD_RECOMMEND_USER_ACK proposed;
    for (const Person& person : MembersOf(0)) {  // people without a guild; the player's may have taken some in
        // Only people of server 1 are proposed. The list is filtered anew at each request, so
        // somebody who has joined a guild in the meantime drops out.
        if (person.server == 1 && !me.guilds->Of(person.id)) proposed.UserInfo.push_back(person.Tell());
    }
    return {Make(proposed)};
}

Answers OnRequest::GS_GUILD_INVITE_SEND_REQ(Player& me, const proto::GS_GUILD_INVITE_SEND_REQ& asked) {
    const std::int64_t now = NowMS() / 1000;
    const ObjID user(asked.InviteUserID());
    // The board keeps people by their plain number, so the number is taken out of the ID. The
    // answer goes back with the full ID and the name looked up by that number.
    me.board->Invite(static_cast<std::int64_t>(user.DatabaseID()), now);
    return {Make(answer::GS_GUILD_INVITE_SEND_ACK{
        .UserID = user, .UserName = Know(me, static_cast<std::int64_t>(user.DatabaseID())).Name})};
}

Answers OnRequest::GS_GUILD_ACCEPT_MEMBER_REQ(Player& me, const proto::GS_GUILD_ACCEPT_MEMBER_REQ& asked) {
    // Settling comes first and decides all: without an application from this user nobody is taken
    // in and nothing is answered. This request carries the plain number, while a refusal carries
    // an ID from which the number must be taken.
    const auto application = me.board->Settle(asked.UserID());
    if (!application) return {};
    Answers answers = TakeIn(me, KnownPerson(application->UserInfo.Get()->UserID));
    // The acknowledgement must be first in the list, yet it can only be made after TakeIn, because
    // it reads the newcomer from the end of the member list. That is why it is inserted in front
    // instead of starting the list.
    answers.insert(answers.begin(),
                   Make(answer::GS_GUILD_ACCEPT_MEMBER_ACK{.GuildMemberInfo = me.guilds->Members().back()}));
    answers.push_back(Make(answer::GS_GUILD_APPLY_INFO_NFY{.GuildApply = *application, .Remove = 1}));
    return answers;
}

Answers OnRequest::GS_GUILD_REFUSE_APPLY_REQ(Player& me, const proto::GS_GUILD_REFUSE_APPLY_REQ& asked) {
    const ObjID user(asked.RefuseUserID());
    // The application is settled as when accepting, but nobody is taken in. The removal notice
    // carries the settled application, so that it goes from the player's list too.
    const auto application = me.board->Settle(static_cast<std::int64_t>(user.DatabaseID()));
    if (!application) return {};
    return {Make(answer::GS_GUILD_REFUSE_APPLY_ACK{}),
            Make(answer::GS_GUILD_APPLY_INFO_NFY{.GuildApply = *application, .Remove = 1})};
}

Answers OnRequest::GS_GUILD_CHANGE_RANK_REQ(Player& me, const proto::GS_GUILD_CHANGE_RANK_REQ& asked) {
    const ObjID user(asked.UserID());
    me.guilds->SetRank(static_cast<std::int64_t>(user.DatabaseID()), asked.Rank());
    return {Make(answer::GS_GUILD_CHANGE_RANK_ACK{.UserID = user, .Rank = asked.Rank()})};
}

Answers OnRequest::GS_GUILD_CHANGE_MASTER_REQ(Player& me, const proto::GS_GUILD_CHANGE_MASTER_REQ& asked) {
    const ObjID next(asked.NewMasterUserID());
    // The old master in the answer is the player himself, with an ID built from his number. If the
    // hall doesn't hand over the guild, there is no answer.
    if (!me.guilds->MakeMaster(static_cast<std::int64_t>(next.DatabaseID()))) return {};
    return {Make(answer::GS_GUILD_CHANGE_MASTER_ACK{.OldMasterUserID = ObjID(EnumCategory::User, 0, me.id),
                                                    .NewMasterUserID = next})};
}

Answers OnRequest::GS_GUILD_KICK_MEMBER_REQ(Player& me, const proto::GS_GUILD_KICK_MEMBER_REQ& asked) {
    const ObjID user(asked.UserID());
    const auto userID = static_cast<std::int64_t>(user.DatabaseID());
    std::vector<std::int64_t> works;  // of the former member, whom nobody can help any more
    // The tasks must be collected before PutOut, while the guild still lists the member's workers.
    // Each worker is known by the ID of its first timed task.
    for (const auto& worker : GuildNow(me).MemberWorkers) {
        if (worker.UserID == userID) works.push_back(worker.TimedTask[0].TaskUID);
    }
    const auto gone = me.guilds->PutOut(userID);
    if (!gone) return {};
    // The guild is described again after PutOut, so this shows it without the member. The list of
    // tasks goes out even if it is empty.
    return {Make(*gone), Make(answer::GS_GUILD_INFO_ACK{.GuildInfo = GuildNow(me)}),
            Make(answer::GS_GUILD_MEMBER_WORKERS_DELETE_NFY{.WorkerTaskID = works})};
}

Answers OnRequest::GS_GUILD_MEMBER_ATTENDANCE_REQ(Player& me, const proto::GS_GUILD_MEMBER_ATTENDANCE_REQ& asked) {
    const std::int64_t now = NowMS() / 1000;
    const int type = asked.Request();
    const bool attends = type == static_cast<int>(EnumAttendance::Attend);
    // Two times lie on the same day if their whole quotients are equal. With days of 86,400
    // seconds, 86,399 belongs to day 0 and 86,400 to day 1, though they are a second apart. A
    // request that calls the others never counts as having attended.
    const bool hasAttended = attends && me.guilds->Player().AttendTime / kDaySeconds == now / kDaySeconds;
    if (hasAttended && !IsPast()) return {};
    // Diaries hold requests from a time when the player was paid again once he had left his guild and come back.
    const int before = me.guilds->Present(now) - (hasAttended && me.guilds->IsBack());
    // The count from before has to be taken ahead of this line, which changes it. If the player is
    // paid again, he is already among those present, so one is subtracted: with 5 present, before
    // is 4, and the step for 5 becomes due once more.
    attends ? me.guilds->Attend(now) : me.guilds->CallOthers(now);
    Answers answers{Make(answer::GS_GUILD_MEMBER_ATTENDANCE_ACK{.AttendanceType = type})};
    // Calling the others can change more members than the player, so every member is told anew,
    // one notice each.
    for (const auto& member : MembersNow(me)) {
        answers.push_back(Make(answer::GS_GUILD_MEMBER_NFY{.GuildID = me.fair->Guild(), .GuildMemberInfo = member}));
    }
    // The mails come last, once the members' new state has been told.
    for (auto& mail : RewardAttendance(me, before)) answers.push_back(std::move(mail));
    return answers;
}

Answers OnRequest::GS_GUILD_REFRESH_TIME_ATTEND_REQ(Player& me, const proto::GS_GUILD_REFRESH_TIME_ATTEND_REQ&) {
    return {Make(answer::GS_GUILD_REFRESH_TIME_ATTEND_ACK{.MemberInfo = MemberNow(me)})};
}

Answers OnRequest::GS_GUILD_ROLE_ASSIGN_REQ(Player& me, const proto::GS_GUILD_ROLE_ASSIGN_REQ& asked) {
    // GivePost returns a list of posts, and its last entry is the one to tell here. Changing a
    // post sends the whole list instead.
    return {Make(answer::GS_GUILD_ROLE_ASSIGN_ACK{
        .RoleInfo = me.guilds->GivePost(asked.AssignKIND(), asked.AssignUID()).back()})};
}

Answers OnRequest::GS_GUILD_ROLE_CHANGE_REQ(Player& me, const proto::GS_GUILD_ROLE_CHANGE_REQ& asked) {
    return {
        Make(answer::GS_GUILD_ROLE_CHANGE_ACK{.RoleInfo = me.guilds->GivePost(asked.AssignKIND(), asked.AssignUID())})};
}

Answers OnRequest::GS_GUILD_ROLE_DISCHARGE_REQ(Player& me, const proto::GS_GUILD_ROLE_DISCHARGE_REQ& asked) {
    const auto kind = asked.AssignKIND();
    // User 0 stands for nobody: giving him the post empties it.
    return {Make(answer::GS_GUILD_ROLE_DISCHARGE_ACK{.RoleInfo = me.guilds->GivePost(kind, 0).back()})};
}

}  // namespace peer

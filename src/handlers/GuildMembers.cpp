// The members of the player's guild: who is there, their ranks and posts, what they do for each other.
#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "events/PlayEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildLoginMessages.h"
#include "model/guild/GuildManager.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildMemberWorkerContainer.h"
#include "model/guild/GuildRoleContainer.h"
#include "model/guild/GuildSupportAssetContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/UserBaseData.h"
#include "net/messages/Take.h"
#include "net/proto/GS_GUILD.h"
#include "ui/messages/ToastMessage.h"

namespace game {

// The list of members

void OnRecvHandle::GS_GUILD_MEMBER_ACK(const proto::GS_GUILD_MEMBER_ACK& message) {
    if (ObjID(message.GuildID()) != MyGuild::GuildID()) return;  // another guild's members, for its window
    MyGuild::GuildMemberContainer().Upsert(message.GuildMemberInfo());
    // GS_GUILD_REFRESH_TIME_ATTEND_ACK adds the same event, so a listener can't tell from it which
    // of the two replies came in.
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::DATA_BASE_INFO_GUILD_MEMBER_ALL_REQ);
}

static bool IsOfMyGuild(const proto::INFO_GUILD_MEMBER* member) {
    // The member is checked before his data is read, and missing user info is replaced by an empty
    // record. A true result therefore also means that the pointer isn't null, which the login
    // handler below relies on.
    return member && MyGuild::Is(ObjID(proto::OrEmpty(member->UserInfo()).GuildID()).Value1());
}
void OnRecvHandle::GS_GUILD_MEMBER_LOGIN_NFY(const proto::GS_GUILD_MEMBER_LOGIN_NFY& message) {
    if (!IsOfMyGuild(message.GuildMember())) return;
    // Must come before the text is made, since the number of connected members is counted in this
    // container: if four were connected before, the fifth is to be told with a 5.
    MyGuild::GuildMemberContainer().Upsert(message.GuildMember());
    const auto& user = proto::OrEmpty(message.GuildMember()->UserInfo());
    // The numbers and the name are put into the text now, so a message that is shown later still
    // tells how things stood at this login.
    MyGuild::GuildLoginMessages().Push(
        {.Message = Util::TextFormat("GUILD_MEMBER_CONNECTION_MESSAGE",
                                     Util::MakeTextNameTagOnly(Taken<std::string>(user.Name())),
                                     MyGuild::GuildMemberContainer().GetMemberAllCount_Connecting(),
                                     GuildManager::GetMemberCount(MyGuild::BaseInfo())),
         .UserImageID = BASE_INFO_EX::GetUserPortrait(user),
         .UserLV = user.LV(),
         .CommanderLV = user.CommanderRank()});
}
void OnRecvHandle::GS_GUILD_MEMBER_LOGOUT_NFY(const proto::GS_GUILD_MEMBER_LOGOUT_NFY& message) {
    // A member who logs out stays in the list; only his record is replaced.
    if (IsOfMyGuild(message.GuildMember())) MyGuild::GuildMemberContainer().Upsert(message.GuildMember());
}
void OnRecvHandle::GS_GUILD_MEMBER_CAPACITY_NFY(const proto::GS_GUILD_MEMBER_CAPACITY_NFY& message) {
    // Only the capacity is touched; the rest of the guild's base data stays as it was.
    MyGuild::ModifyBaseInfo([&](GuildBaseInfoObj& guild) { Take(guild.MemberCap, message.MemberCapacity()); });
}

// Ranks and posts

static void TellOfRank(const GuildMemberObj& member, EnumGuildMemberRank rank) {
    // The text names the old rank, read from the member, and then the new one. Call this before
    // the rank is changed: afterwards somebody moved to R1 would be told to have gone from R1 to
    // R1.
    ToastMessage::Show(Util::TextFormat("COMMON_SYSTEM_MESSAGE_GUILD_RATING_CHANGE",
                                        Util::MakeTextNameTagOnly(member.Name), MyGuild::GetRankName(member.Rank),
                                        MyGuild::GetRankName(rank)));
}
template <class Message>
static void ChangeRank(const Message& message, bool tells) {
    // The member container is keyed by the database part of the ID, not by the whole ID.
    const std::uint64_t userID = ObjID(message.UserID()).DatabaseID();
    const auto rank = static_cast<EnumGuildMemberRank>(message.Rank());
    const auto member = MyGuild::GuildMemberContainer().GetData(userID);
    // With tells set, a change is told for whichever member it concerns, otherwise only for the
    // player himself. He is recognised by comparing pointers, so MyMember must return the very
    // object that the container holds. An ID without a member gives no toast.
    if (member && (tells || member.get() == GuildMemberContainer::MyMember())) TellOfRank(*member, rank);
    // Must stay last, because the toast above still needs the old rank.
    MyGuild::GuildMemberContainer().ModifyRank(userID, rank);
}
void OnRecvHandle::GS_GUILD_CHANGE_RANK_ACK(const proto::GS_GUILD_CHANGE_RANK_ACK& message) {
    // The reply tells of the change whoever the member is.
    ChangeRank(message, true);
}
void OnRecvHandle::GS_GUILD_CHANGE_RANK_NFY(const proto::GS_GUILD_CHANGE_RANK_NFY& message) {
    // The notification is told only if the player's own rank has changed; for others it is stored
    // quietly.
    ChangeRank(message, false);
}
void OnRecvHandle::GS_GUILD_CHANGE_MASTER_ACK(const proto::GS_GUILD_CHANGE_MASTER_ACK& message) {
    const ObjID before = message.OldMasterUserID();
    const auto member = MyGuild::GuildMemberContainer().GetData(before.DatabaseID());
    // The old master's new rank isn't read from the message but taken to be R1. The toast comes
    // before ChangeMaster because it also names the rank he has had so far.
    if (member) TellOfRank(*member, EnumGuildMemberRank::R1);
    MyGuild::ChangeMaster(before, message.NewMasterUserID());
}
void OnRecvHandle::GS_GUILD_CHANGE_MASTER_NFY(const proto::GS_GUILD_CHANGE_MASTER_NFY& message) {
    const ObjID master = message.NewMasterUserID();
    // Here the change can come before the toast, since that text uses only the new master's name
    // and not his rank.
    MyGuild::ChangeMaster(message.OldMasterUserID(), master);
    const auto member = MyGuild::GuildMemberContainer().GetData(master.DatabaseID());
    if (member)
        ToastMessage::Show(
            Util::TextFormat("COMMON_SYSTEM_MESSAGE_GUILD_LEADER_CHANGE", Util::MakeTextNameTagOnly(member->Name)));
}

void OnRecvHandle::GS_GUILD_ROLE_ASSIGN_ACK(const proto::GS_GUILD_ROLE_ASSIGN_ACK& message) {
    MyGuild::GuildRoleContainer().Upsert(message.RoleInfo());
}
void OnRecvHandle::GS_GUILD_ROLE_DISCHARGE_ACK(const proto::GS_GUILD_ROLE_DISCHARGE_ACK& message) {
    // A discharge is an upsert as well: the role's record is replaced by the one sent, and nothing
    // is removed here.
    MyGuild::GuildRoleContainer().Upsert(message.RoleInfo());
}
void OnRecvHandle::GS_GUILD_ROLE_CHANGE_ACK(const proto::GS_GUILD_ROLE_CHANGE_ACK& message) {
    MyGuild::GuildRoleContainer().Upsert(message.RoleInfo());
}
void OnRecvHandle::GS_GUILD_ROLE_NFY(const proto::GS_GUILD_ROLE_NFY& message) {
    // The notification takes the same path as the three replies above, so the container is filled
    // in the same way for each of them.
    MyGuild::GuildRoleContainer().Upsert(message.RoleInfo());
}

// Attendance

void OnRecvHandle::GS_GUILD_MEMBER_ATTENDANCE_ACK(const proto::GS_GUILD_MEMBER_ATTENDANCE_ACK& message) {
    Store(message.Asset(), message.NewMark());
    // The reply serves several types of attendance. The assets and marks are stored for each, but
    // only a request is confirmed with a toast.
    const bool hasAsked = static_cast<EnumAttendance>(message.AttendanceType()) == EnumAttendance::Request;
    if (hasAsked) ToastMessage::Show(Util::Text("GUILD_ATTENDENCE_REQUEST"));
}
void OnRecvHandle::GS_GUILD_ATTEND_REQUEST_NFY(const proto::GS_GUILD_ATTEND_REQUEST_NFY& message) {
    // The name comes with the message, so the toast doesn't depend on the sender being in the
    // member list.
    ToastMessage::Show(
        Util::TextFormat("GUILD_UI_ATTEND_TEXT_13", Util::MakeTextNameTagOnly(Taken<std::string>(message.UserName()))));
}
void OnRecvHandle::GS_GUILD_REFRESH_TIME_ATTEND_ACK(const proto::GS_GUILD_REFRESH_TIME_ATTEND_ACK& message) {
    MyGuild::GuildMemberContainer().Upsert(message.MemberInfo());
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::DATA_BASE_INFO_GUILD_MEMBER_ALL_REQ);
}

// Help with timed work

void OnRecvHandle::GS_GUILD_HELP_MEMBER_ACK(const proto::GS_GUILD_HELP_MEMBER_ACK& message) {
    // Only a single worker can be named. None, or two and more, get the general text. The check
    // also makes the access to the first entry below valid.
    if (message.WorkerIDs().size() != 1) {
        ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_GUILD_SUPPORT_02"));
        return;
    }
    const auto worker =
        MyGuild::GuildMemberWorkerContainer().GetData(static_cast<std::uint64_t>(message.WorkerIDs()[0]));
    // The worker may already be gone from the container, as GS_GUILD_MEMBER_WORKERS_DELETE_NFY
    // removes them. Then there is no name to show and no toast.
    if (!worker) return;
    const TagLook look{EnumNameTagType::ToastMessage, EnumNameTagTarget::Me};
    ToastMessage::Show(
        Util::TextFormat("COMMON_SYSTEM_MESSAGE_GUILD_SUPPORT_01", Util::MakeNameTagText("", "", worker->Name, look)));
}
void OnRecvHandle::GS_GUILD_HELP_MEMBER_NFY(const proto::GS_GUILD_HELP_MEMBER_NFY& message) {
    const auto helper = MyGuild::GuildMemberContainer().GetData(static_cast<std::uint64_t>(message.UserID()));
    if (helper)
        ToastMessage::Show(Util::TextFormat("GUILD_UI_NOTICE_WORK_03", Util::MakeTextNameTagOnly(helper->Name)));
}
void OnRecvHandle::GS_GUILD_HELP_MEMBER_REQUEST_ACK(const proto::GS_GUILD_HELP_MEMBER_REQUEST_ACK& message) {
    ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_GUILD_SUPPORT_REQUEST"));
    // The event passes on the IDs of the tasks, so listeners can tell which of them the request
    // was about.
    Raise(GUILD_HELP_REQUEST{Taken<std::vector<std::int64_t>>(message.TaskUIDs())});
}
void OnRecvHandle::GS_GUILD_MEMBER_WORKERS_NFY(const proto::GS_GUILD_MEMBER_WORKERS_NFY& message) {
    auto& workers = MyGuild::GuildMemberWorkerContainer();
    workers.LockGameEvent([&] { workers.Upsert(message.Workers()); });
}
void OnRecvHandle::GS_GUILD_MEMBER_WORKERS_DELETE_NFY(const proto::GS_GUILD_MEMBER_WORKERS_DELETE_NFY& message) {
    MyGuild::GuildMemberWorkerContainer().Remove(Taken<std::vector<std::uint64_t>>(message.WorkerTaskID()));
}

// Data of single members

void OnRecvHandle::GS_GUILD_MEMBER_ASSET_NFY(const proto::GS_GUILD_MEMBER_ASSET_NFY& message) {
    auto& members = MyGuild::GuildMemberContainer();
    members.LockGameEvent([&] { members.Update(message.GuildAsset()); });
    // Added here by hand, once for the whole message, after the update inside LockGameEvent is
    // done.
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::DATA_BASE_INFO_GUILD_MEMBER_GUILDASSETS);
}
void OnRecvHandle::GS_GUILD_SUPPORT_ASSET_POINT_NFY(const proto::GS_GUILD_SUPPORT_ASSET_POINT_NFY& message) {
    // Changes one field of the sender. The lambda refers to the message, so it must run before
    // this handler returns.
    MyGuild::GuildMemberContainer().Modify(ObjID(message.SenderID()).DatabaseID(), [&](GuildMemberObj& sender) {
        Take(sender.SupportAssetPoint, message.SupportPoint());
    });
}
void OnRecvHandle::GS_GUILD_MEMBER_DEPOT_INFO_ACK(const proto::GS_GUILD_MEMBER_DEPOT_INFO_ACK& message) {
    // A reply may concern another guild or arrive when the player has none. Either way it is
    // dropped before any member is touched.
    if (!MyGuild::Exists() || message.GuildID() != MyGuild::GuildID().Value1()) return;
    for (const auto& depot : message.MemberDepotInfo()) {
        // Each record sets only the depot level of its own member; the other fields keep their
        // values.
        MyGuild::GuildMemberContainer().Modify(ObjID(depot.UserID()).DatabaseID(),
                                               [&](GuildMemberObj& member) { Take(member.DepotLV, depot.DepotLv()); });
    }
    // Noted once after the loop, and also when the list was empty, since that is an answer too.
    MyGuild::GuildSupportAssetContainer().UpdateMemberDepotInfoTime();
    Raise(GameEvent::ID::DATA_BASE_INFO_GUILD_MEMBER_DEPOT_INFO);
}

static void ModifyAll(const std::function<void(GuildMemberObj&)>& change) {
    auto& members = MyGuild::GuildMemberContainer();
    std::vector<std::uint64_t> all;
    // The IDs are gathered first and changed in one call afterwards, so the repository isn't
    // altered while this loop walks over it.
    for (const auto& [id, member] : members.Repository()) all.push_back(id);
    members.Modify(all, change);
}
void OnRecvHandle::GS_GUILD_MEMBER_INVADER_DEFENSE_NFY(const proto::GS_GUILD_MEMBER_INVADER_DEFENSE_NFY& message) {
    // A reset goes to all members at once and carries nothing else that is read here: the values
    // become 0 and the handler ends. With any other number the message's own records are taken
    // over.
    if (message.IsReset() == 1) {
        return ModifyAll([](GuildMemberObj& member) { member.InvaderDefDaily = member.InvaderDefBeginTime = 0; });
    }
    MyGuild::GuildMemberContainer().Update(message.InvaderDefense());
}
void OnRecvHandle::GS_GUILD_MEMBER_RAID_POINT_NFY(const proto::GS_GUILD_MEMBER_RAID_POINT_NFY& message) {
    // Works like the reset of the invader defence above, but also clears the reward, so that
    // points, reward and begin time start again together.
    if (message.IsReset() == 1) {
        return ModifyAll(
            [](GuildMemberObj& member) { member.RaidPoint = member.RaidReward = member.RaidBeginTime = 0; });
    }
    // Reached only without a reset, so values sent along with one are not taken over.
    MyGuild::GuildMemberContainer().Update(message.RaidAsset());
}

}  // namespace game

/*
 * Sends mail requests through Send and returns its result. Two functions differ: claiming rewards
 * is guarded by a lock of its own in RuntimeData, separate from the inventory lock, and a replay
 * is handed to BattleReplayManager. The rest keep no state and pass their arguments on unchecked,
 * including empty lists and texts.
 */
#include "requests/Mail.h"

#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "net/request/GS_MAIL.h"
#include "world/battle/BattleReplay.h"

namespace game {

bool SendHandle::SendGS_MAIL_INFO_REQ(std::int64_t mailID, EnumMailCategory category, std::int32_t reqCount) {
    // The id is sent as a pivot together with a count, so this asks for a group of mails. For a
    // single one, SendGS_MAIL_DETAIL_INFO_REQ takes just its id.
    return Send(request::GS_MAIL_INFO_REQ{
        .PivotMailID = mailID, .Category = static_cast<std::int32_t>(category), .MailCount = reqCount});
}
bool SendHandle::SendGS_MAIL_RECEIVE_REWARD_REQ(const std::vector<std::int64_t>& list) {
    if (RuntimeData::IsMailRewardReceiveLocked()) return false;
    // hasLeft holds whether the request went out, not whether rewards remain. The lock follows
    // only on success, so a failed send can be repeated at once.
    const bool hasLeft = Send(request::GS_MAIL_RECEIVE_REWARD_REQ{.MailIDs = list});
    if (hasLeft) RuntimeData::LockMailRewardReceivePacket();
    return hasLeft;
}
void SendHandle::SendGS_MAIL_REPLAY_REQ(std::int64_t replayID, std::int64_t replayQDTID) {
    // Doesn't call Send itself and returns nothing, so the caller can't tell from here whether the
    // download began.
    BattleReplayManager::StartDownload(replayID, replayQDTID);
}
bool SendHandle::SendGS_MAIL_SHARE_REQ(std::int64_t mailID, std::int32_t level, std::string_view name,
                                       TeamSide teamSide, bool isWin, bool isRally) {
    // The side is sent as a 32-bit number, so the values of TeamSide are part of what the server
    // receives.
    return Send(request::GS_MAIL_SHARE_REQ{.MailID = mailID,
                                           .LV = level,
                                           .Name = name,
                                           .TeamSide = static_cast<std::int32_t>(teamSide),
                                           .IsWin = isWin,
                                           .IsRally = isRally});
}
bool SendHandle::SendGS_MAIL_SEND_REQ(const ObjID& id, std::string_view contents) {
    return Send(request::GS_MAIL_SEND_REQ{.ObjectID = id, .Contents = contents});
}
bool SendHandle::SendGS_MAIL_DELETE_REQ(const std::vector<std::int64_t>& list) {
    return Send(request::GS_MAIL_DELETE_REQ{.MailIDs = list});
}
bool SendHandle::SendGS_MAIL_RECEIVER_SEARCH_REQ(std::string_view nickName) {
    return Send(request::GS_MAIL_RECEIVER_SEARCH_REQ{.NickName = nickName});
}
bool SendHandle::SendGS_MAIL_DETAIL_INFO_REQ(std::int64_t mailID) {
    return Send(request::GS_MAIL_DETAIL_INFO_REQ{.MailID = mailID});
}
bool SendHandle::SendGS_MAIL_LOCK_STATE_UPSERT_REQ(std::int64_t mailID, std::int32_t state) {
    // Carries the wanted state itself, so the caller decides the outcome, unlike the equipment
    // lock request.
    return Send(request::GS_MAIL_LOCK_STATE_UPSERT_REQ{.MailID = mailID, .LockState = state});
}
bool SendHandle::SendGS_MAIL_SHARE_GET_REQ(std::int64_t hostID, std::int64_t mailID, std::int64_t expireTime) {
    return Send(request::GS_MAIL_SHARE_GET_REQ{.HostID = hostID, .MailID = mailID, .ExpireTime = expireTime});
}
bool SendHandle::SendGS_MAIL_READFLAGS_UPSERT_REQ(const std::vector<std::int64_t>& list) {
    return Send(request::GS_MAIL_READFLAGS_UPSERT_REQ{.MailIDs = list});
}
bool SendHandle::SendGS_MAIL_NEWFLAGS_GET_REQ() {
    return Send(request::GS_MAIL_NEWFLAGS_GET_REQ{});
}
bool SendHandle::SendGS_MAIL_INDIVIDUAL_SEND_REQ(std::uint64_t userID, std::string_view contents) {
    // Takes a bare user number, while SendGS_MAIL_SEND_REQ takes an ObjID as its target.
    return Send(request::GS_MAIL_INDIVIDUAL_SEND_REQ{.UserID = userID, .Contents = contents});
}

}  // namespace game

// What the game server answers about an account: its commanders, and the servers where they live.
#include <algorithm>

#include "core/text/ByteText.h"
#include "core/text/Number.h"
#include "net/Error.h"
#include "net/answer/GS_ACCOUNT.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/GS_TRANS.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_ACCOUNT.h"
#include "net/proto/GS_SERVER.h"
#include "net/proto/GS_TRANS.h"
#include "net/proto/GS_USER.h"
#include "peer/Clock.h"
#include "peer/Diary.h"
#include "peer/Life.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/base/Buildings.h"
#include "peer/player/Accounts.h"

namespace peer {

using namespace game;

// The asking player's level is read directly. For another commander of the account, a temporary
// Player is made and goes through LiveAgain before its level is read, so each further commander on
// the list costs that work.
static int LevelOfCommander(Player& me, std::int64_t userID) {
    if (userID == me.id) return CastleLevel(me);
    Player other(me.world, {me.account.accountNo, userID});
    LiveAgain(other);
    return CastleLevel(other);
}

// In seconds, while the clock and the diary count milliseconds. The player who asks counts as seen
// now, and so does a commander without deeds, for whom back() would have no element to return.
static std::int64_t LastSeen(Player& me, std::int64_t userID) {
    const auto deeds = me.world.diary.Of(userID);
    return (userID == me.id || deeds.empty() ? NowMS() : deeds.back().time) / 1000;
}

// Keeps a request from naming a commander of another account. A dismissed commander fails this
// test too, unless he is the account's current userID, which Commanders lists in any case.
static bool IsOwn(Player& me, std::int64_t userID) {
    const auto own = me.world.accounts.Commanders(me.account);
    return std::ranges::find(own, userID) != own.end();
}

Answers OnRequest::GS_USER_SECONDARY_LIST_REQ(Player& me, const proto::GS_USER_SECONDARY_LIST_REQ&) {
    answer::GS_USER_SECONDARY_LIST_ACK list;
    for (const std::int64_t userID : me.world.accounts.Commanders(me.account)) {
        list.User.push_back({.UserID = userID,
                             .ServerID = me.world.accounts.Server(userID),
                             .Name = Name(me, userID),
                             .CastleLV = LevelOfCommander(me, userID),
                             .RealTimeLogout = LastSeen(me, userID)});
    }
    return {Make(list)};
}

Answers OnRequest::GS_USER_SECONDARY_CREATE_REQ(Player& me, const proto::GS_USER_SECONDARY_CREATE_REQ&) {
    // Commanders returns a sorted list that is never empty, so back() is the highest number. With
    // 1001 and 11001 on the list, the first candidate is 21001, and if the diary knows that one,
    // 31001 is next.
    std::int64_t made = me.world.accounts.Commanders(me.account).back() + 10'000;
    // The number of a commander who was deleted would bring back his game.
    while (!me.world.diary.Of(made).empty() || me.world.diary.HasOther(made)) made += 10'000;
    // This also makes the new commander the one that Playing returns, before the player has logged
    // in with him.
    me.world.accounts.Play(me.account, made);
    return {Make(answer::GS_USER_SECONDARY_CREATE_ACK{.UserID = made, .ServerID = Accounts::kFirstServer})};
}

Answers OnRequest::GS_USER_SECONDARY_LOGIN_REQ(Player& me, const proto::GS_USER_SECONDARY_LOGIN_REQ& asked) {
    const std::int64_t next = asked.UserID();
    if (!IsOwn(me, next)) return {};
    // Only the account's record changes here. `me` remains the old commander, and the new one is
    // found when Playing is asked.
    me.world.accounts.Play(me.account, next);
    return {Make(answer::GS_USER_SECONDARY_LOGIN_ACK{})};
}

Answers OnRequest::GS_USER_DELETE_DEL_REQ(Player& me, const proto::GS_USER_DELETE_DEL_REQ& asked) {
    const std::int64_t gone = asked.UserID();
    // The commander in play can't be deleted. Such a request gets no answer, like one for a
    // commander of somebody else.
    if (!IsOwn(me, gone) || gone == me.id) return {};
    me.world.accounts.Dismiss(me.account, gone);
    return {Make(answer::GS_USER_DELETE_DEL_ACK{.UserID = gone})};
}

// A withdrawn account should end after some days, unless its player comes back. This server keeps it.
Answers OnRequest::GS_ACCOUNT_LEAVE_REQ(Player&, const proto::GS_ACCOUNT_LEAVE_REQ&) {
    return {Make(answer::GS_ACCOUNT_LEAVE_ACK{.LeaveCount = 1})};
}

Answers OnRequest::GS_ACCOUNT_LINK_INFO_REQ(Player& me, const proto::GS_ACCOUNT_LINK_INFO_REQ& asked) {
    const std::string text = Util::GetString(asked.AccountID());
    const auto accountNo = ParseNumber<std::int64_t>(text);
    if (!accountNo) return {};
    // The account number also serves as the userID here: Playing falls back on it for an account
    // that has no play event yet. For account 1001 without events, the answer describes commander
    // 1001.
    const std::int64_t other = me.world.accounts.Playing({*accountNo, *accountNo});
    return {Make(answer::GS_ACCOUNT_LINK_INFO_ACK{
        .Name = Name(me, other), .ImageID = 1, .ServerID = me.world.accounts.Server(other)})};
}

static constexpr int kYoungServer = 3;

Answers OnRequest::GS_SERVER_LIST_REQ(Player&, const proto::GS_SERVER_LIST_REQ&) {
    answer::GS_SERVER_LIST_ACK list;
    for (const int server : {1, Accounts::kWarServer, kYoungServer, 4}) {
        // The young server's birthday moves with the clock, so it is three days old at every
        // request. The others keep the fixed kCreateTime.
        const std::int64_t birth = server == kYoungServer ? NowMS() / 1000 - 3 * kDaySeconds : kCreateTime;
        list.ServerInfos.push_back({.ServerID = server, .Birthday = birth, .TopCastleLV = 9, .Visible = 1});
    }
    return {Make(list)};
}

// Every player is too strong for the young server.
Answers OnRequest::GS_TRANS_SERVER_VERIFY_REQ(Player&, const proto::GS_TRANS_SERVER_VERIFY_REQ& asked) {
    const int server = asked.TargerServID();
    const auto verdict =
        server == kYoungServer ? proto::Error::E_TRANS_SERVER_FAIL_BATTLEPOWER : proto::Error::E_SUCCCEED;
    // The verdict travels as a number inside the normal answer, so a player who is turned down
    // still gets a complete one, with the server that he asked about.
    return {Make(answer::GS_TRANS_SERVER_VERIFY_ACK{
        .Error = static_cast<int>(verdict), .Desc = R"({"Base":2})", .TargerServID = server})};
}

// The client treats a refusal with error 0 as a success.
Answers OnRequest::GS_TRANS_SERVER_DIRECT_REQ(Player& me, const proto::GS_TRANS_SERVER_DIRECT_REQ& asked) {
    // Passports aren't stored but derived from the moves noted so far. With 4 passports and 2 for
    // a move, the first move needs 2 and the second 4; a third would need 6 and gets no answer.
    if (kMove * (me.world.accounts.Moves(me.id) + 1) > kPassports) return {};
    me.world.accounts.Move(me.id, asked.TargerServID());
    return {Refusal(ePACKET_ID::GS_TRANS_SERVER_DIRECT_ACK, 0)};
}

}  // namespace peer

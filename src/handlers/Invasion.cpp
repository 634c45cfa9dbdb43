/*
 * Takes the server's reports about a match between servers into the one ServerInvasionManager and
 * lets the rest of the client know through events. Each handler that raises an event does so after
 * its data is stored, so a listener can read the new state from the manager at once. Status,
 * schedule, season, scores and history go to the manager itself, while the players who take part
 * live in its InvasionUserContainer. The move to another server stands apart: it drops what
 * belongs to the present session and reboots.
 */
#include "core/GameFlow.h"
#include "core/events/Raise.h"
#include "data/local/LocalData.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "model/battles/ServerInvasionManager.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_SERVER.h"
#include "net/proto/INFO_SERVER.h"

namespace game {

static ServerInvasionManager& Invasion() {
    return ServerInvasionManager::Instance();
}

// The client reboots to bring the player to the other server.
void OnRecvHandle::GS_SERVER_INVASION_MOVE_NFY(const proto::GS_SERVER_INVASION_MOVE_NFY*, const IPACKET_ERROR* error) {
    // Cleared ahead of the error check, so that a refused move ends the request as well.
    RuntimeData::RequestedServerInvade = false;
    if (NetErrorHelper::ShowErrorMsg(error)) return;
    LocalData::ResetCachedAuthKey();
    LocalData::ServerStartTime = 0;  // compared with this, the other server would seem to have restarted
    NetGame::Instance().Reset(false);
    GameFlow::Reboot();
}

// The match between the servers

void OnRecvHandle::GS_SERVER_INVASION_INFO_NFY(const proto::GS_SERVER_INVASION_INFO_NFY& message) {
    Invasion().Update(message.ServerInvasionInfo());
    Raise(GameEvent::ID::DATA_BASE_INFO_SERVER_INVASION_STATE);
}
// Changes the status alone, but raises the same event as the full info, so listeners need no
// second case for it.
void OnRecvHandle::GS_SERVER_INVASION_MATCH_STATUS_NFY(const proto::GS_SERVER_INVASION_MATCH_STATUS_NFY& message) {
    Invasion().SetMatchStatus(static_cast<EnumServerMatchStatus>(message.MatchStatus()));
    Raise(GameEvent::ID::DATA_BASE_INFO_SERVER_INVASION_STATE);
}
void OnRecvHandle::GS_SERVER_INVASION_SCHEDULE_NFY(const proto::GS_SERVER_INVASION_SCHEDULE_NFY& message) {
    Invasion().UpdateMatchSchedule(message.ServerInvasionSchedule());
    Raise(GameEvent::ID::DATA_BASE_INFO_SERVER_INVASION_SCHEDULE);
}
void OnRecvHandle::GS_SERVER_INVASION_SEASON_NFY(const proto::GS_SERVER_INVASION_SEASON_NFY& message) {
    Invasion().UpdateSeasonInfo(message.SeasonInfo());
    Raise(GameEvent::ID::DATA_BASE_INFO_SERVER_INVASION_SEASON);
}

// Scores. Until there are any, the server answers with an error that the player needn't see.

static bool IsRefused(const IPACKET_ERROR* error) {
    // The order counts: the expected error ends the test before ShowErrorMsg is called, so no
    // message appears for it. Another error is passed on to ShowErrorMsg, whose answer then
    // decides.
    return Is(error, proto::Error::E_SERVER_INVASION_SCORE_DATA_ERROR) || NetErrorHelper::ShowErrorMsg(error);
}
void OnRecvHandle::GS_SERVER_INVASION_SCORE_INFO_ACK(const proto::GS_SERVER_INVASION_SCORE_INFO_ACK* message,
                                                     const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    ServerInvasionUserContainer& users = *Invasion().InvasionUserContainer;
    users.HomeServerInvasionUser = message->HomeServerInvasionCnt();
    users.AwayServerTotalUser = message->AwayServerTotalCnt();
    users.AwayServerInvasionUser = message->AwayServerInvasionCnt();
    auto& match = Invasion().MatchInfo;
    // The user counts above are kept even without match info. The scores then have no place to go,
    // and the event is left out too.
    if (!match) return;
    match->nHomeServerScore = message->HomeServerScore();
    match->nAwayServerScore = message->AwayServerScore();
    Raise(GameEvent::ID::UI_SERVER_INVASION_SCORE_INFO);
}
void OnRecvHandle::GS_SERVER_INVASION_HISTORY_ACK(const proto::GS_SERVER_INVASION_HISTORY_ACK* message,
                                                  const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    Invasion().UpdateMathchHistoryInfo(*message);
    Raise(GameEvent::ID::UI_SERVER_INVASION_SCORE_INFO);
}

// Players who take part

template <class Message>
static void SetUsers(const Message& message) {
    ServerInvasionUserContainer& users = *Invasion().InvasionUserContainer;
    // With the flag the message replaces the list, without it the message adds to it. If A and B
    // are held and B and C arrive, the flag leaves B and C, otherwise A, B and C remain. Clearing
    // after the upsert would lose the new users.
    if (message.RemoveFlag()) users.Clear(eFollowProcess::No);
    users.Upsert(message.UserInfos());
}
void OnRecvHandle::GS_SERVER_INVASION_USER_LIST_NFY(const proto::GS_SERVER_INVASION_USER_LIST_NFY& message) {
    SetUsers(message);
}
void OnRecvHandle::GS_SERVER_INVASION_USER_LIST_AUTO_ACK(const proto::GS_SERVER_INVASION_USER_LIST_AUTO_ACK& message) {
    SetUsers(message);
}
void OnRecvHandle::GS_SERVER_INVASION_USER_LIST_ACK(const proto::GS_SERVER_INVASION_USER_LIST_ACK& message) {
    // No remove flag is read here, so this answer never empties the list first.
    Invasion().InvasionUserContainer->Upsert(message.UserInfos());
}
void OnRecvHandle::GS_SERVER_INVASION_USER_INCLUDE_ACK(const proto::GS_SERVER_INVASION_USER_INCLUDE_ACK& message) {
    Invasion().InvasionUserContainer->Upsert(message.InvasionUser());
}
static void RemoveUser(std::int64_t id) {
    // Messages carry the id signed, the container and the event use it unsigned. The cast keeps
    // the bits, so -1 would become 18446744073709551615.
    const auto user = static_cast<std::uint64_t>(id);
    Invasion().InvasionUserContainer->Remove(user);
    Raise(UI_SERVER_INVASION_USER_DELETE{user});
}
void OnRecvHandle::GS_SERVER_INVASION_USER_EXCLUDE_NFY(const proto::GS_SERVER_INVASION_USER_EXCLUDE_NFY& message) {
    RemoveUser(message.UserID());
}
void OnRecvHandle::GS_SERVER_INVASION_USER_EXCLUDE_ACK(const proto::GS_SERVER_INVASION_USER_EXCLUDE_ACK& message) {
    RemoveUser(message.UserID());
}

}  // namespace game

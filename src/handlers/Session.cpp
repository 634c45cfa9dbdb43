/*
 * Handles what concerns the connection rather than the game: refused requests, errors of the
 * account and ping answers. Refusals and pings are passed on to NetGame, account errors go
 * straight to the screen.
 */
#include "core/text/ByteText.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/ServerClocks.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/NetGame.h"
#include "net/proto/GS_USER.h"
#include "net/proto/ID_ERROR.h"
#include "net/proto/ID_SYSTEM.h"

namespace game {

// Comes in place of an answer, so it is passed on to whatever waits for that answer.
void OnRecvHandle::ID_ERROR_ACK(const proto::ID_ERROR_ACK& message) {
    // Protocol 0 names no request, so there is nothing to end or to inform.
    if (message.ProtocolID() == 0) return;
    const auto refused = static_cast<ePACKET_ID>(message.ProtocolID());
    NetGame& session = NetGame::Instance();
    // Ended before the error is delivered, so whoever handles the error finds the request already
    // closed.
    session.EndRequest(refused);
    session.ProcessErrorGamePacket(refused, {message.ProtocolID(), message.ErrorNo(), Util::GetString(message.Desc())});
}

void OnRecvHandle::ID_SYSTEM_ACK(const proto::ID_SYSTEM_ACK& message) {
    const auto error = static_cast<proto::Error>(message.ErrorNo());
    switch (error) {
        case proto::Error::E_AUTH_DUPLICATION:
        case proto::Error::E_USER_ACCOUNTID_BLOCK:
        case proto::Error::E_USER_DORMANT:
        case proto::Error::E_USER_KICK:
            // Only these four codes are shown; others pass silently.
            NetErrorHelper::ShowErrorMsg(static_cast<ePACKET_ID>(message.ProtocolID()), error);
            break;
        default:
            break;
    }
}

void OnRecvHandle::GS_USER_PING_ACK(const proto::GS_USER_PING_ACK& message) {
    FollowServerClocks(message.GameTimeMSEC(), message.RealTimeMSEC());
    NetGame::Instance().PingChecker().SetRecvPingTime();
}

}  // namespace game

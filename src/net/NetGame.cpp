/*
 * Runs the session with the game server on top of TNetFB. Regist must come first, since it makes
 * OnPostPacket the receiver of delivered messages. Requests enter through SendBytes, which checks
 * them and puts a header before the body; SendQueue notes when something left. OnOpen starts the
 * pings and OnLost ends the session's state. RuntimeData::GameServerLogined is shared with the
 * login code: Reset and OnLost clear it, and IsServerThere depends on it.
 */
#include "net/NetGame.h"

#include <algorithm>

#include "app/connect/NetGameConnector.h"
#include "core/events/Raise.h"
#include "core/system/ZQLogger.h"
#include "core/time/GameTimer.h"
#include "data/local/LocalData.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "net/NetErrorHelper.h"
#include "net/RuntimeData.h"
#include "requests/Session.h"

namespace game {

static constexpr std::size_t BUFFER_SIZE = 524'288;

// The base is constructed before m_pingChecker, so TNetFB may keep this callback but must not call
// it from its own constructor.
NetGame::NetGame()
    : TNetFB([this](std::int64_t delayMS, ePACKET_ID request) {
          // These two requests are slow anyway.
          if (request == ePACKET_ID::GS_TIMEDTASK_ACCELERATION_REQ || request == ePACKET_ID::GS_TUTORIAL_UPDATE_REQ) {
              return;
          }
          ZQLogger::Info("PacketDelay", {{"UserID", std::to_string(User::UserID())},
                                         {"ProtocolID", std::to_string(static_cast<std::uint32_t>(request))},
                                         {"DelayMS", std::to_string(delayMS)},
                                         {"PingMS", std::to_string(m_pingChecker.PingTime())}});
      }),
      m_builder(BUFFER_SIZE) {}

void NetGame::OnDestroySingleton() {
    // The ping callbacks can ask for a close with reconnect, so the checker is reset before the
    // silent close.
    m_pingChecker.Reset();
    Close(EnumClose::Silently);
}

void NetGame::Regist() {
    SetPostWholeReceiver([this](ePACKET_ID protocol, const void* message, const IPACKET_ERROR* error) {
        OnPostPacket(protocol, message, error);
    });
    RegistBlockPacket();
}

void NetGame::Reset(bool clearPostProcess) {
    // Cleared first, so that IsServerThere is already false while the base resets.
    RuntimeData::GameServerLogined = false;
    m_pingChecker.Reset();
    NetErrorHelper::ResetLastError();
    TNetFB::Reset(clearPostProcess);
}

bool NetGame::IsServerThere() const {
    return IsOpen() && RuntimeData::GameServerLogined && RuntimeData::NetDataStateInfo.GameStarted;
}

void NetGame::OnOpen() {
    m_pingChecker.StartAlivePacket(
        {[this] { return IsOpen(); }, &SendHandle::SendGS_USER_PING_REQ, [this] { Close(EnumClose::WithReconnect); }});
    Raise(NET_CONNECTION_STATE{State()});
}
void NetGame::OnLost() {
    m_pingChecker.StopAlivePacket();
    ProcessReceivePacket();  // messages received before the loss still count
    // Cleared only after the waiting messages are processed: their handlers still see the old
    // value, and whatever they set is overwritten here.
    RuntimeData::GameServerLogined = false;
    NetGameConnector::Reset(false);
    // Raised last, so listeners find the login flag cleared and the connector reset.
    Raise(NET_CONNECTION_STATE{State()});
}

// Requests

// Requests that may be sent before the player's id is known.
static bool IsUnauthorizedPacket(ePACKET_ID protocol) {
    switch (protocol) {
        case ePACKET_ID::GS_LOGIN_REQ:
        case ePACKET_ID::GS_LOGIN_RELOGIN_REQ:
        case ePACKET_ID::BT_BATTLE_FINISH_NFY:
        case ePACKET_ID::BT_BATTLE_SIMPLE_PROGRESS_NFY:
        case ePACKET_ID::GS_ACCOUNT_CREATE_REQ:
        case ePACKET_ID::GS_ACCOUNT_TRANSLATE_REQ:
        case ePACKET_ID::GS_ACCOUNT_COPY_REQ:
            return true;
        default:
            return false;
    }
}

// The span views the argument itself, not a copy, so the number must outlive its use; a temporary
// lasts until the end of the full expression. The number 5 gives the eight bytes 05 00 00 00 00 00
// 00 00.
static std::span<const std::uint8_t> BytesOf(const std::int64_t& number) {
    static_assert(std::endian::native == std::endian::little, "headers are written as they lie in memory");
    return {reinterpret_cast<const std::uint8_t*>(&number), sizeof number};
}

bool NetGame::SendBytes(ePACKET_ID protocol, const void* request,
                        request::Offset (*write)(const void* request, request::Writer& writer)) {
    const std::int64_t player = LocalData::UserID;
    // With a UserID of 0, GS_LOGIN_REQ passes but GS_BUILDING_UPGRADE_REQ is dropped. Either kind
    // is dropped while another request with the same id is queued.
    if ((player <= 0 && !IsUnauthorizedPacket(protocol)) || HasSendQueue(protocol)) return false;
    auto message = PacketQueue::CreateMessage();
    // The header takes 16 bytes, eight for the protocol and eight for the player, and must precede
    // the body.
    message->Push(BytesOf(static_cast<std::int64_t>(protocol)));
    message->Push(BytesOf(player));
    message->Push(m_builder.Build(request, write));
    return SendMessage(std::move(message));
}
bool NetGame::SendQueue() {
    if (!TNetFB::SendQueue()) return false;
    m_lastSentGameTime = GameTimer::NowExactly();
    return true;
}

// Receivers of every message

void NetGame::AddPostPacketReceiver(const OnReceivePacketDelegate& receiver, ePacketReceiverPriority priority) {
    const bool known = std::ranges::any_of(m_postReceivers, [&](const PostPacketReceiver& each) {
        return each.callback && each.callback == receiver;  // a destroyed receiver may have had the same address
    });
    // A receiver that is already known keeps its first priority, even if it is added again with
    // another one.
    if (!receiver || known) return;
    m_postReceivers.push_back({receiver, priority});
    m_dirtyPostReceivers = true;
}
void NetGame::RemovePostPacketReceiver(const OnReceivePacketDelegate& receiver) {
    for (PostPacketReceiver& each : m_postReceivers) {
        // The emptied entry stays in the list until a later addition sets m_dirtyPostReceivers.
        if (each.callback == receiver) each.callback = {};  // OnPostPacket may be going through the list
    }
}
void NetGame::OnPostPacket(ePACKET_ID protocol, const void* message, const IPACKET_ERROR* error) {
    if (protocol == ePACKET_ID::ID_ERROR_ACK) return;  // the error was already delivered for the refused message
    if (std::exchange(m_dirtyPostReceivers, false)) {
        std::erase_if(m_postReceivers, [](const PostPacketReceiver& each) { return !each.callback; });
        // The sort is stable, so receivers of equal priority are called in the order they were
        // added.
        std::ranges::stable_sort(m_postReceivers, {}, &PostPacketReceiver::priority);
    }
    for (std::size_t i = 0; i < m_postReceivers.size(); ++i) {  // receivers may be added meanwhile
        // Copied because an addition during the call may reallocate the vector, and a removal may
        // empty the entry.
        const OnReceivePacketDelegate callback = m_postReceivers[i].callback;
        callback(protocol, message, error);
    }
}

}  // namespace game

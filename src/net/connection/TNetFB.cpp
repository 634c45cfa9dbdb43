/*
 * Update carries the traffic in a fixed order: it takes events from the socket, delivers the
 * received frames, reports an opened or lost connection, then sends from the queue. Socket events
 * are queued with the socket's number, so that frames received before a loss are delivered first
 * and news of a replaced socket is ignored. SendMessage checks each outgoing message and lists it
 * in m_requests, where a received frame with its answer ends it. Closing with reconnect keeps the
 * unsent messages; Reset drops everything.
 */
#include "net/connection/TNetFB.h"

#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/system/ZQLogger.h"
#include "data/local/LocalData.h"
#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Frame.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Record.h"
#include "platform/device/ZQPlugin.h"
#include "platform/servers/S3URL.h"

namespace game {

static constexpr double kPumpSeconds = 45;  // in practice, one frame processes everything received
// A backlog of 20 messages leaves in four frames: 6, 6, 6 and 2.
static constexpr int kSentPerFrame = 6;

// Connecting and closing

bool TNetFB::ConnectServer(const std::string& host, int port) {
    if (host.empty() || port <= 0) {
        host.empty() ? QDebug::LogError("[NetFB] ConnectServer null == strIP")
                     : QDebug::LogError("[NetFB] ConnectServer port[{0}]", port);
        GameFlow::Reboot();
        return false;
    }
    // Must come before Connect: it sets the attempts back to zero, without which an earlier
    // failure could use up the new server's three.
    Reset(true);
    m_host = host;
    m_port = port;
    return Connect();
}

bool TNetFB::Connect() {
    if (IsExceededAttempt()) return false;
    ++m_tryingCountOfConnect;
    // Frames from the previous socket that weren't delivered are dropped. The backup queue stays,
    // for SendBackupQueue.
    m_messages.clear();
    ClearPacketStatus();
    m_socket = std::make_unique<engine::WebSocket>("ws://" + m_host + ':' + std::to_string(m_port));
    m_socket->open();
    return true;
}

bool TNetFB::IsNetworkReachable() {
    return ZQPlugin::IsNetworkReachable() && engine::device().reachability != engine::Reachability::None;
}

void TNetFB::Close(EnumClose how) {
    if (!m_socket) return;
    // DropSocket queues a Lost event, which leads to OnLost in a later step; a plain reset of the
    // socket tells nobody.
    how == EnumClose::WithReconnect ? DropSocket() : m_socket.reset();
}

void TNetFB::Reset(bool clearPostProcess) {
    Close(EnumClose::Silently);
    ClearQueuePackets(true);
    ClearActivatedBlock();
    if (clearPostProcess) m_postProcess.Clear();
    m_tryingCountOfConnect = 0;
    m_traffic.Reset();
    m_events.clear();
}

// Requests that were already sent are lost. Those still queued are kept for SendBackupQueue.
void TNetFB::DropSocket() {
    ClearPacketStatus();
    // The backup holds only what was queued at the latest loss.
    m_sendQueueBackup.Clear();
    m_sendQueueBackup.Add(m_sendQueue);
    // Needs a socket: its number is read before it is destroyed.
    m_events.push_back({m_socket->id(), EventType::Lost});
    m_socket.reset();
}

void TNetFB::OnSocketError() {
    // The count is zero once a socket has opened, so a positive one means that the attempt to
    // connect failed. It is repeated until three have been made. An error on an open connection
    // counts as a loss at once.
    if (m_tryingCountOfConnect > 0) {
        ClearPacketStatus();
        if (IsExceededAttempt()) {
            NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, proto::Error::E_CLIENT_FAIL_CONNECT_GAME);
            return;
        }
        if (Connect()) return;
    }
    DropSocket();
}

// Once a frame

void TNetFB::Update() {
    if (Pause) return;
    TakeSocketEvents();
    m_traffic.Update();
    // A phone that has slept for an hour may still get its answer: at most a second counts in each frame.
    if (IsOpen()) m_requests.PassTime(std::min(engine::frame().realDelta, 1.0));
    ProcessReceivePacket();
    ProcessSocketEvent();
    for (int sent = 0; sent < kSentPerFrame && SendQueue(); ++sent) {
    }
}

void TNetFB::TakeSocketEvents() {
    if (!m_socket) return;
    const int socketID = m_socket->id();
    for (engine::SocketEvent& event : m_socket->poll()) {
        switch (event.kind) {
            case engine::SocketEvent::Kind::Open:
                m_tryingCountOfConnect = 0;
                m_events.push_back({socketID, EventType::Open});
                break;
            case engine::SocketEvent::Kind::Binary:
            case engine::SocketEvent::Kind::Text:
                m_traffic.AddReceived(event.data.size());
                Receive(std::move(event.data));
                break;
            case engine::SocketEvent::Kind::Closed:
                // Leaves the loop, since the socket that was polled is gone. The same holds for an
                // error, which may also have put a new socket in its place.
                return DropSocket();
            case engine::SocketEvent::Kind::Error:
                return OnSocketError();
        }
    }
}

void TNetFB::ProcessReceivePacket() {
    for (const engine::Stopwatch watch; !m_messages.empty() && watch.seconds() < kPumpSeconds;) {
        // Moved out and removed before delivery, because a receiver may reset the connection or
        // deliver further frames, which changes m_messages. The local copy keeps the bytes alive
        // for the spans below.
        const std::vector<std::uint8_t> frame = std::move(m_messages.front());
        m_messages.pop_front();
        if (frame.size() < sizeof(std::uint32_t)) {
            ZQLogger::Error("Too short packet received!! " + std::to_string(frame.size()) + " byte(s).",
                            {{"UserID", std::to_string(LocalData::UserID)}});
            continue;
        }
        const auto protocol = static_cast<ePACKET_ID>(proto::ReadNumber<std::uint32_t>(frame.data()));
        // Ended before delivery, so that a receiver can already send the same request again. Until
        // EndDelivery, it can still ask which request was answered.
        EndRequest(protocol);
        // A frame of 6 bytes has a protocol but no full header; the minimum then gives an empty
        // message instead of a span out of range.
        ProcessGamePacket(protocol, std::span(frame).subspan(std::min(frame.size(), PACKET_ID_SIZE)));
        m_requests.EndDelivery();
        m_postProcess.Process(protocol);
    }
}

void TNetFB::ProcessSocketEvent() {
    while (!m_events.empty()) {
        // Copied and removed first, since OnOpen and OnLost may close or reset the connection and
        // so change the queue.
        const SocketEvent event = m_events.front();
        m_events.pop_front();
        if (event.type == EventType::Lost) m_requests.Clear();       // what came before the loss has been delivered
        if (m_socket && m_socket->id() != event.socketID) continue;  // a newer socket has taken its place
        event.type == EventType::Open ? OnOpen() : OnLost();
    }
}

bool TNetFB::DispatchGamePacketDirectly(ePACKET_ID protocol, std::span<const std::uint8_t> frame, std::size_t offset) {
    if (frame.empty()) return false;
    // The former value is put back afterwards, so a direct dispatch within another leaves the flag
    // set for the outer one.
    const bool before = std::exchange(m_directDispatching, true);
    const bool delivered = ProcessGamePacket(protocol, frame.subspan(std::min(frame.size(), offset)));
    m_directDispatching = before;
    return delivered;
}

// Sending

bool TNetFB::SendMessage(Ptr<PacketQueue::Message> message) {
    const ePACKET_ID protocol = message->Protocol();
    // The order matters: Add comes last because it lists the request as waiting. A message refused
    // by an earlier test must not be listed, or it would hold back the next of its kind.
    const bool refused = !IsOpen() || protocol == ePACKET_ID::ID_HTTP || RunProtocolWhenBlocked(protocol) ||
                         !m_requests.Add(protocol, message->bytes);
    if (refused) {
        PacketQueue::Release(std::move(message));
        return false;
    }
    const bool isMeasured = SendRuleOf(protocol) != SendRule::Always && GameFlow::IsInGame();
    if (isMeasured && S3URL::IsWatchNetDelay()) m_packetStatus.Begin(protocol);
    m_sendQueue.Enqueue(std::move(message));
    // Tries at once instead of waiting for Update, but sends the oldest message, which needn't be
    // this one.
    SendQueue();
    return true;
}

bool TNetFB::SendQueue() {
    const PacketQueue::Message* const message = m_sendQueue.Peek();
    if (!message || !IsOpen()) return false;
    m_traffic.AddSended(message->bytes.size());
    // Removed only after a successful send; otherwise it stays at the front for the next try.
    return m_socket->send(message->bytes) && m_sendQueue.Dequeue();
}

void TNetFB::SendBackupQueue() {
    // They go behind whatever is already queued, and don't pass through the checks of SendMessage
    // again.
    m_sendQueue.Add(m_sendQueueBackup);
}
void TNetFB::ClearQueuePackets(bool clearBackupQueue) {
    m_messages.clear();
    m_sendQueue.Clear();
    if (clearBackupQueue) m_sendQueueBackup.Clear();
    m_requests.Clear();
}

void TNetFB::EndRequest(ePACKET_ID answer) {
    if (S3URL::IsWatchNetDelay()) m_packetStatus.End(answer);
    m_requests.End(answer);
}

}  // namespace game

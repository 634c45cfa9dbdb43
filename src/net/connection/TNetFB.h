// The connection to the game server. Each message is sent in a frame of its own. Once per frame of the game, Update
// delivers what was received (PacketDispatcher.h), reports an opened or lost connection, and sends what is queued.
//     in:  protocol (4 bytes), 4 bytes without meaning, message
//     out: protocol (8 bytes), player (8 bytes), message
#pragma once
#include <deque>
#include <memory>
#include <string>

#include "engine/WebSocket.h"
#include "net/PacketDispatcher.h"
#include "net/connection/BlockGroup.h"
#include "net/connection/OpenRequests.h"
#include "net/connection/PacketPostProcess.h"
#include "net/connection/PacketQueue.h"
#include "net/connection/PacketStatus.h"
#include "net/connection/Traffic.h"

namespace game {

class TNetFB : public BlockGroups, public PacketDispatcher {
public:
    static constexpr std::size_t PACKET_ID_SIZE = 8;  // in a received frame

    bool Pause = false;  // true: Update does nothing

    // A failed attempt is repeated, three attempts in all. Returns false without an address or after too many attempts.
    bool ConnectServer(const std::string& host, int port);
    bool Connect();  // to the same server again
    bool IsExceededAttempt() const { return m_tryingCountOfConnect >= LimitedCountOfConnect; }
    bool IsConnected() const { return IsOpen() && IsNetworkReachable(); }
    static bool IsNetworkReachable();
    bool IsOpen() const { return State() == engine::SocketState::Open; }
    bool IsConnecting() const { return State() == engine::SocketState::Connecting; }
    engine::SocketState State() const { return m_socket ? m_socket->state() : engine::SocketState::Unknown; }

    enum class EnumClose { Silently, WithReconnect };
    void Close(EnumClose how);  // WithReconnect: as if the server had closed the connection
    virtual void Reset(bool clearPostProcess);

    void Update();
    void ProcessReceivePacket();  // delivers everything received so far
    void Receive(std::vector<std::uint8_t> frame) { m_messages.push_back(std::move(frame)); }

    // Delivers a message like a received one, but not as the answer to a request.
    bool DispatchGamePacketDirectly(ePACKET_ID protocol, std::span<const std::uint8_t> frame, std::size_t offset);
    bool DirectDispatching() const { return m_directDispatching; }

    void AddOneTimePostProcess(ePACKET_ID protocol, PacketPostProcess::Step step) {
        m_postProcess.Add(protocol, std::move(step));
    }
    void RemoveOneTimePostProcess(ePACKET_ID protocol) { m_postProcess.Remove(protocol); }

    // Requests still queued when the connection was lost are kept apart. After `Connect`, SendBackupQueue queues them
    // again; ConnectServer forgets them.
    void SendBackupQueue();
    std::size_t BackupQueueCount() const { return m_sendQueueBackup.Count(); }
    void ClearBackupQueue() { m_sendQueueBackup.Clear(); }
    bool HasQueue() const { return !m_sendQueue.Empty(); }
    bool HasSendQueue(ePACKET_ID protocol) const { return m_sendQueue.Contains(protocol); }
    void ClearQueuePackets(bool clearBackupQueue);

    const game::Traffic& Traffic() const { return m_traffic; }

    const OpenRequests& Requests() const { return m_requests; }
    void RemindOfRequest(int number) { m_requests.Remind(number); }
    void EndRequest(ePACKET_ID answer);  // the request with this answer, or with this error, waits no longer
    void ClearPacketStatus() { m_packetStatus.Clear(); }

protected:
    explicit TNetFB(PacketStatus::TimeOverDelegate onDelay) : m_packetStatus(kMaxDelayMS, std::move(onDelay)) {}
    ~TNetFB() = default;

    // False when the message is refused: no connection, a blocked account, or a request that leaves only once while it
    // waits (OpenRequests.h).
    bool SendMessage(Ptr<PacketQueue::Message> message);
    virtual bool SendQueue();  // sends the oldest message; false: nothing was sent

    virtual void OnOpen() = 0;
    virtual void OnLost() = 0;

private:
    static constexpr std::int64_t kMaxDelayMS = 10'000;
    static constexpr int LimitedCountOfConnect = 3;
    enum class EventType { Open, Lost };
    struct SocketEvent {
        int socketID;
        EventType type;
    };

    void TakeSocketEvents();
    void ProcessSocketEvent();
    void OnSocketError();
    void DropSocket();

    std::unique_ptr<engine::WebSocket> m_socket;
    std::string m_host;
    int m_port = 0;
    int m_tryingCountOfConnect = 0;  // attempts since the connection was last open
    std::deque<std::vector<std::uint8_t>> m_messages;
    std::deque<SocketEvent> m_events;
    PacketQueue m_sendQueue, m_sendQueueBackup;
    PacketPostProcess m_postProcess;
    OpenRequests m_requests;
    PacketStatus m_packetStatus;
    game::Traffic m_traffic;
    bool m_directDispatching = false;
};

}  // namespace game

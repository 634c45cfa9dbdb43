// The session with the game server:
//     Send(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = id});  // requests/ has one function for each
// Each answer goes to its handler (handlers/Handlers.def), and then to the open windows that wait for it.
#pragma once
#include "core/TSingleton.h"
#include "net/connection/NetPingChecker.h"
#include "net/connection/TNetFB.h"
#include "net/messages/Request.h"

namespace game {

class NetGame final : public TSingleton<NetGame>, public TNetFB {
public:
    enum class ePacketReceiverPriority { DataContainerLevel, ManagerLevel, StageLevel, UILevel };
    // Receives every message after the message's own receivers. For an error, `message` is null.
    using OnReceivePacketDelegate =
        engine::Callable<void(ePACKET_ID protocol, const void* message, const IPACKET_ERROR* error)>;

    void Regist();  // called at every start of the game

    void Reset(bool clearPostProcess) override;

    // Whether the player is in the game on this connection, and can send requests. After a lost connection, this is so
    // again once the next login is complete and the player's data has come.
    bool IsServerThere() const;

    // False when the request can't be sent now; it is dropped. At most one request of a kind waits in the queue.
    bool SendBytes(ePACKET_ID protocol, const void* request,
                   request::Offset (*write)(const void* request, request::Writer& writer));

    void AddPostPacketReceiver(const OnReceivePacketDelegate& receiver, ePacketReceiverPriority priority);
    void RemovePostPacketReceiver(const OnReceivePacketDelegate& receiver);

    NetPingChecker& PingChecker() { return m_pingChecker; }
    bool IsWeakPingState() const { return !IsConnected() || m_pingChecker.PingState() != EnumPingState::Normal; }
    TimeSpan LastSentGameTime() const { return m_lastSentGameTime; }

private:
    friend TSingleton;
    struct PostPacketReceiver {
        OnReceivePacketDelegate callback;
        ePacketReceiverPriority priority;
    };

    NetGame();
    void OnDestroySingleton() override;
    void OnOpen() override;
    void OnLost() override;
    bool SendQueue() override;
    void OnPostPacket(ePACKET_ID protocol, const void* message, const IPACKET_ERROR* error);
    void RegistBlockPacket();

    MessageBuilder m_builder;
    std::vector<PostPacketReceiver> m_postReceivers;
    bool m_dirtyPostReceivers = false;
    NetPingChecker m_pingChecker;
    TimeSpan m_lastSentGameTime{};
};

template <class Request>
bool Send(const Request& request) {
    return NetGame::Instance().SendBytes(Request::kProtocol, &request, [](const void* it, request::Writer& writer) {
        return static_cast<const Request*>(it)->Write(writer);
    });
}

}  // namespace game

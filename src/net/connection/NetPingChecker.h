// Keeps the connection alive once the player is in the game. It pings the server every eight seconds, rates the
// server's silence for the player, and gives up the connection when two checks in a row find the silence too long.
#pragma once
#include <functional>

#include "core/time/RealtimeTimer.h"
#include "net/NetworkStates.h"

namespace game {

class NetPingChecker {
public:
    struct Connection {  // the connection that is checked
        std::function<bool()> isConnected;
        std::function<void()> sendPing;
        std::function<void()> onOvertime;
    };

    NetPingChecker() = default;
    ~NetPingChecker() { ReleaseTimers(); }
    NetPingChecker(const NetPingChecker&) = delete;

    void StartAlivePacket(Connection connection);
    void StopAlivePacket();
    void Reset();
    void SetRecvPingTime();  // the server has answered a ping

    EnumPingState PingState() const { return m_pingState; }
    double PingTime() const { return m_pingTimeMS; }  // of the last round trip, in milliseconds

private:
    void OnPing(RealtimeTimer& timer, bool timed);
    void OnPingState(RealtimeTimer& timer, bool timed);
    void OnConnectionCheck(RealtimeTimer& timer, bool timed);
    void RefreshPingState();
    void SetPingState(EnumPingState state);
    void ReleaseTimers();

    Connection m_connection;
    Ptr<RealtimeTimer> m_alivePacketTimer, m_packetStateTimer, m_connectionCheckTimer;
    double m_sendPingTime = 0, m_recvPingTime = 0;  // seconds on the steady clock, which players can't set
    double m_pingTimeMS = 0;
    int m_pingTimeOutCount = 0;
    int m_countSent = 0;  // ticks since the start
    EnumPingState m_pingState = EnumPingState::Normal;
};

}  // namespace game

/*
 * Three repeating timers share the time of the server's last answer. OnPing sends the pings and
 * counts the checks that find too long a silence, OnPingState turns the silence into a rating, and
 * OnConnectionCheck reports a lost connection. SetRecvPingTime, called for each answer, restarts
 * the silence and the timeout count. The socket is reached only through the callbacks given to
 * StartAlivePacket, which has to come first.
 */
#include "net/connection/NetPingChecker.h"

#include "core/events/Raise.h"
#include "engine/Clock.h"
#include "events/ClientEvents.h"
#include "net/RuntimeData.h"
#include "net/connection/TNetFB.h"

namespace game {

static constexpr TimeSpan INTERVAL_PING = 8000ms, INTERVAL_PING_STATE = 4000ms, INTERVAL_CONNECTION_CHECK = 4000ms;
static constexpr double kWaitSeconds = 16;  // a check that finds a longer silence counts as a timeout
static constexpr int kOverLimitCount = 2;
// With a ping every 8 seconds, a silence of up to 8.8 seconds is Normal, up to 12 Worse, and a
// longer one Worst.
static constexpr double kWorseSilence = 8 * 1.1, kWorstSilence = 8 * 1.5;  // seconds

static Ptr<RealtimeTimer> StartTimer(TimeSpan interval, engine::Callable<void(RealtimeTimer&, bool)> onUpdate) {
    const auto timer = RealtimeTimer::Create(interval, RealtimeTimer::Mode::Repeat);
    timer->OnUpdate.add(std::move(onUpdate));
    timer->Start();
    return timer;
}
// Can be called repeatedly, since released timers are set to null. A restart needs this, or the
// old timers would go on ticking beside the new ones.
void NetPingChecker::ReleaseTimers() {
    for (Ptr<RealtimeTimer>* timer : {&m_alivePacketTimer, &m_packetStateTimer, &m_connectionCheckTimer}) {
        if (*timer) (*timer)->Release();
        *timer = nullptr;
    }
    m_pingTimeOutCount = 0;
}

void NetPingChecker::StartAlivePacket(Connection connection) {
    ReleaseTimers();
    m_connection = std::move(connection);
    m_countSent = 0;
    m_sendPingTime = engine::steadyClock();
    SetRecvPingTime();
    SetPingState(EnumPingState::Normal);
    m_alivePacketTimer = StartTimer(INTERVAL_PING, {this, &NetPingChecker::OnPing});
    m_packetStateTimer = StartTimer(INTERVAL_PING_STATE, {this, &NetPingChecker::OnPingState});
    m_connectionCheckTimer = StartTimer(INTERVAL_CONNECTION_CHECK, {this, &NetPingChecker::OnConnectionCheck});
}
void NetPingChecker::StopAlivePacket() {
    ReleaseTimers();
    // Set without an event. RefreshPingState compares with this value, so a silence above 8.8
    // seconds is raised again even if it was reported before, and a shorter one raises nothing.
    m_pingState = EnumPingState::Normal;
    RefreshPingState();  // still reports the silence for which the connection was closed
}
void NetPingChecker::Reset() {
    ReleaseTimers();
    m_sendPingTime = m_recvPingTime = engine::steadyClock();
    m_pingTimeMS = 0;
    m_countSent = 0;
    SetPingState(EnumPingState::Normal);
}

void NetPingChecker::SetRecvPingTime() {
    m_recvPingTime = engine::steadyClock();
    // An answer 0.25 seconds after the ping gives 250.
    m_pingTimeMS = (m_recvPingTime - m_sendPingTime) * 1000;
    m_pingTimeOutCount = 0;
}

void NetPingChecker::OnPing(RealtimeTimer&, bool timed) {
    if (!timed) return;
    if (m_countSent++ == 0) SetRecvPingTime();  // the silence is measured from the first tick
    if (!m_connection.isConnected() || !RuntimeData::NetDataStateInfo.GameStarted) {
        m_recvPingTime = engine::steadyClock();  // no ping was sent, so no answer is missing
        m_pingState = EnumPingState::Normal;
        return;
    }
    // Suppose the ticks come at 8, 16, 24 seconds and so on, and the last answer at 8.1. The tick
    // at 24 finds 15.9 seconds, the one at 32 finds 23.9 and counts 1, and the one at 40 counts 2
    // and gives up. An answer in between sets the count back to 0.
    if (engine::steadyClock() - m_recvPingTime > kWaitSeconds && ++m_pingTimeOutCount >= kOverLimitCount) {
        return m_connection.onOvertime();
    }
    m_sendPingTime = engine::steadyClock();
    m_connection.sendPing();
}

void NetPingChecker::OnPingState(RealtimeTimer&, bool timed) {
    if (timed) RefreshPingState();
}
void NetPingChecker::RefreshPingState() {
    // Before the first tick of OnPing no silence is measured, so there is nothing to rate.
    if (m_countSent < 1) return;
    const double silence = engine::steadyClock() - m_recvPingTime;
    const EnumPingState state = silence <= kWorseSilence   ? EnumPingState::Normal
                                : silence <= kWorstSilence ? EnumPingState::Worse
                                                           : EnumPingState::Worst;
    if (state != m_pingState) SetPingState(state);
}
void NetPingChecker::SetPingState(EnumPingState state) {
    m_pingState = state;
    Raise(REFRESH_NETWORK_STATE{state});
}

void NetPingChecker::OnConnectionCheck(RealtimeTimer&, bool timed) {
    if (!timed || !RuntimeData::NetDataStateInfo.GameStarted) return;
    // Nothing remembers an earlier report, so the event is raised again every four seconds while
    // the connection stays lost.
    if (m_connection.isConnected() && TNetFB::IsNetworkReachable()) return;
    Raise(NET_CONNECTION_STATE{WebSocketStates::Closed});
}

}  // namespace game

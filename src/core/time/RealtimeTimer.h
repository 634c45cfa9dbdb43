// A timer on real time, whatever the game's clock does. It keeps the connection alive.
//     m_ping = RealtimeTimer::Create(8000ms, RealtimeTimer::Mode::Repeat);
//     m_ping->OnUpdate.add({this, &NetPingChecker::OnPing});  // called every frame; timed: the interval is over
//     m_ping->Start();
#pragma once
#include "core/Ptr.h"
#include "core/time/Time.h"
#include "engine/Callable.h"

namespace game {

class RealtimeTimer {
public:
    enum class Mode { Once, Repeat };

    static Ptr<RealtimeTimer> Create(TimeSpan interval, Mode mode);  // registered with the manager, but not started
    RealtimeTimer(TimeSpan interval, Mode mode) : m_interval(interval), m_mode(mode) {}

    engine::Event<void(RealtimeTimer& timer, bool timed)> OnUpdate;

    void Start();  // restarts a running timer
    void Stop() { m_active = false; }
    void Release();  // stops the timer for good
    bool Released() const { return m_released; }
    void Update();

private:
    bool IsTimed();

    TimeSpan m_interval;
    Mode m_mode;
    double m_beginTime = 0;  // seconds
    bool m_active = false;
    bool m_released = false;
};

}  // namespace game

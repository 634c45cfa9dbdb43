// Timers for periodic work, time-outs and measuring time. Their clock is the phone's steady one, which nobody sets.
//     m_timer = IntervalTimer::CreateTimer("notices", 333ms);
//     m_timer->callback.add({this, &NoticeBoard::OnTimer});  // void OnTimer(TimerBase& timer, bool invoked)
//     m_timer->Start();
// The updater keeps a timer until ReleaseTimer. After that it never fires again, even if other code still holds it.
#pragma once
#include <any>
#include <map>
#include <string>
#include <string_view>

#include "core/Ptr.h"
#include "core/TSingleton.h"
#include "core/time/Time.h"
#include "engine/Callable.h"

namespace game {

class TimerBase {
public:
    class Updater;
    virtual ~TimerBase() = default;

    engine::Event<void(TimerBase& timer, bool invoked)> callback;  // in every update; invoked: the timer fires
    std::any parameter;                                            // for the owner's use
    TimeSpan firstInvokedDelay{};                                  // time from the start to the first callback

    void Start();
    void Stop();
    void Pause();
    void Resume();
    void ReleaseTimer();
    static void RemoveTimer(std::string_view timerID);

    const std::string& TimerID() const { return m_timerID; }  // empty once released
    bool Started() const { return m_started; }
    bool Paused() const { return m_started && m_paused; }
    int InvokedCount() const { return m_invokedCount; }  // how often it fired in the last update
    double Speed() const { return m_speed; }
    void SetSpeed(double speed) {  // at 2, its time passes twice as fast
        if (speed > 0) m_speed = speed;
    }

    // Measured at the timer's own speed; zero while it isn't running.
    TimeSpan DeltaTime() const { return Expanded(m_deltaTime); }
    TimeSpan ElapsedTime() const { return Expanded(m_updatedTime - m_startedTime); }  // without pauses
    double ElapsedTimeSec() const { return std::chrono::duration<double>(ElapsedTime()).count(); }
    TimeSpan ElapsedInvokedTime() const { return Expanded(m_updatedTime - m_invokedTime); }
    TimeSpan ElapsedPauseTime() const { return Paused() ? Expanded(m_updatedTime - m_pausedTime) : TimeSpan(); }

protected:
    static constexpr TimeSpan kShortest = 10ms;  // for intervals and time limits

    virtual void OnStart() {}
    virtual bool IsInvoked() = 0;  // whether the timer fires; asked again until it returns false

    TimeSpan Reduced(TimeSpan own) const;  // converts from the timer's own speed to the clock's

    // At the clock's speed, not at the timer's own.
    TimeSpan m_updatedTime{};
    TimeSpan m_invokedTime{};  // moves on during pauses, which don't count
    TimeSpan m_deltaTime{};

private:
    TimeSpan Expanded(TimeSpan clockTime) const;
    void Advance(TimeSpan time);

    std::string m_timerID;
    TimeSpan m_startedTime{};  // moves on during pauses, which don't count
    TimeSpan m_pausedTime{};
    double m_speed = 1;
    int m_invokedCount = 0;
    bool m_started = false;
    bool m_paused = false;
    bool m_updated = false;  // whether there was an update since the start
};

class TimerBase::Updater : public TSingleton<TimerBase::Updater> {
public:
    // Returns the timer of this name if there is one, or null if it is of another class. Otherwise creates a timer;
    // without a name, it gets a number.
    template <class T>
    Ptr<T> Create(std::string_view name = {}) {
        if (!name.empty() && Contains(name)) return std::dynamic_pointer_cast<T>(Get(name));
        const auto timer = std::make_shared<T>();
        Register(timer, name);
        return timer;
    }
    Ptr<TimerBase> Get(std::string_view timerID) const;
    bool Contains(std::string_view timerID) const { return m_timers.contains(timerID); }
    std::size_t Count() const { return m_timers.size(); }
    void Remove(std::string_view timerID);
    void Update(TimeSpan time);  // once a frame, with the steady clock's time

private:
    friend TSingleton;
    Updater() = default;
    void Register(const Ptr<TimerBase>& timer, std::string_view name);

    std::map<std::string, Ptr<TimerBase>, std::less<>> m_timers;
    int m_accumNo = 0;
};

}  // namespace game

/*
 * Keeps all timers in one list and makes the calls that are due whenever updateTimers runs. A
 * timer's state is shared with the Subscription given to the caller, which ends it by setting a
 * flag. The list drops ended timers only after the calls are made. Component's own versions bind
 * the call to the component first.
 */
#include "engine/Timer.h"

#include <algorithm>

#include "engine/Component.h"
#include "engine/Frame.h"
#include "engine/FrameSteps.h"

namespace engine {

struct TimerState : Subscription::State {
    Callable<void()> call;
    double at = 0;
    double period = 0;
    bool repeats = false;
    TimeKind kind = TimeKind::Scaled;
};
static std::vector<std::shared_ptr<TimerState>> s_timers;

static double Now(TimeKind kind) {
    return kind == TimeKind::Real ? frame().realTime : frame().time;
}

static Subscription Start(double seconds, bool repeats, Callable<void()> call, TimeKind kind) {
    auto timer = std::make_shared<TimerState>();
    timer->call = std::move(call);
    timer->at = Now(kind) + seconds;
    timer->period = std::max(seconds, 0.0);
    timer->repeats = repeats;
    timer->kind = kind;
    s_timers.push_back(timer);
    return Subscription(timer);
}
Subscription after(double seconds, Callable<void()> call, TimeKind kind) {
    return Start(seconds, false, std::move(call), kind);
}
Subscription every(double seconds, Callable<void()> call, TimeKind kind) {
    return Start(seconds, true, std::move(call), kind);
}

Subscription Component::after(double seconds, Callable<void()> call, TimeKind kind) {
    return engine::after(seconds, call.ownedBy(*this), kind);
}
Subscription Component::every(double seconds, Callable<void()> call, TimeKind kind) {
    return engine::every(seconds, call.ownedBy(*this), kind);
}

void updateTimers() {
    // Summed frame times may fall a hair short of the due time.
    constexpr double kRounding = 1e-9;
    const std::size_t count = s_timers.size();  // timers that are started meanwhile begin in the next frame
    for (std::size_t i = 0; i < count; ++i) {
        // A copy of the pointer, because the call may start timers and so move the list's
        // contents.
        const auto timer = s_timers[i];
        const double now = Now(timer->kind);
        if (timer->ended || timer->at > now + kRounding) continue;
        if (!timer->repeats || !timer->call) timer->ended = true;  // a false `call` means that its owner is destroyed
        // Keeps the rhythm: with period 1, due at 5 and called at 5.2, the next call is at 6.
        // Called at 8.3, 6 has passed too, so the next is at 9.3.
        timer->at += timer->period;
        if (timer->at <= now + kRounding) timer->at = now + timer->period;
        guarded([&] { return "a timer" + timer->call.ofWhom(); }, [&] { timer->call(); });
    }
    std::erase_if(s_timers, [](const auto& timer) { return timer->ended; });
}

std::size_t countTimers() {
    // A timer whose owner is gone may still be in the list, but doesn't count.
    return static_cast<std::size_t>(
        std::ranges::count_if(s_timers, [](const auto& timer) { return !timer->ended && timer->call; }));
}

void resetTimers() {
    s_timers.clear();
}

}  // namespace engine

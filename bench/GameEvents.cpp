// Raising one of 500 events that eight listeners hear: our event hub, against a map of Boost signals.
#include <benchmark/benchmark.h>

#include <boost/signals2/dummy_mutex.hpp>
#include <boost/signals2/signal_type.hpp>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/events/GameEventHandler.h"

namespace {
using namespace game;

struct Changed {
    int value;
};

// Adds up what it hears, so that each call has to read the parameter. It uses the result of As
// without a check, so the event must carry a Changed.
struct Listener {
    long sum = 0;
    void OnEvent(std::string_view, const EventParam& param) { sum += param.As<Changed>()->value; }
};

// The names have their first 26 characters in common and differ only in the number at the end, so
// comparing two of them has to go almost to the end.
std::vector<std::string> EventNames() {
    std::vector<std::string> names;
    for (int i = 0; i < 500; ++i) names.push_back("BOTH.DATA_BASE_INFO_EVENT_" + std::to_string(i));
    return names;
}

template <class Raise>
void RaiseAll(benchmark::State& state, const std::vector<std::string>& names, const Raise& raise) {
    std::size_t next = 0;  // jumps through the names, so that a cache doesn't help
    for (auto _ : state) {
        raise(names[next], EventParam(Changed{1}));
        // The same as (next + 7) % 500 without a division: 490 leads to 497, and 497 to 4. As 7
        // and 500 have no common divisor, all 500 names come up before one repeats.
        next = next < 493 ? next + 7 : next - 493;
    }
}

void Hub(benchmark::State& state) {
    const auto names = EventNames();
    EventDispatchHandler dispatcher;
    std::vector<Listener> listeners(8);
    for (Listener& listener : listeners) {
        // Each listener is attached once, for all names together. The dispatcher gets a pointer to
        // it, so the vector must not grow after this loop.
        dispatcher.AttachListener({&listener, &Listener::OnEvent}, eEventPriority::Normal,
                                  {names.begin(), names.end()});
    }
    RaiseAll(state, names, [&](const std::string& id, const EventParam& param) { dispatcher.InvokeEvent(id, param); });
}
BENCHMARK(Hub)->Name("Event/hub");

// Boost's signals lock a mutex at each call. The dummy mutex does nothing, so the second variant
// shows the signals without the cost of locking.
template <class Mutex>
void Signals(benchmark::State& state) {
    using namespace boost::signals2;
    using Signal = typename signal_type<void(std::string_view, const EventParam&), keywords::mutex_type<Mutex>>::type;
    const auto names = EventNames();
    std::unordered_map<std::string, Signal> signals;
    std::vector<Listener> listeners(8);
    for (const std::string& name : names) {
        for (Listener& listener : listeners) {
            // Makes 4,000 connections, eight for each name. `listener` is captured by reference
            // and stands for the element of the vector, not for the loop's variable, so it stays
            // valid after the loop.
            signals[name].connect([&](std::string_view id, const EventParam& param) { listener.OnEvent(id, param); });
        }
    }
    // Uses find rather than [], which could add a signal. All names were connected above, so the
    // result needs no check.
    RaiseAll(state, names,
             [&](const std::string& id, const EventParam& param) { signals.find(id)->second(id, param); });
}
BENCHMARK(Signals<boost::signals2::mutex>)->Name("Event/signals2");
BENCHMARK(Signals<boost::signals2::dummy_mutex>)->Name("Event/signals2 without a mutex");

}  // namespace

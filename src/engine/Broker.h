// Passes messages from publishers to subscribers by the type of the message, so that neither side knows the other.
#pragma once
#include "engine/Timer.h"

namespace engine {

template <class T>
struct BrokerListeners {
    static inline std::vector<std::pair<std::shared_ptr<Subscription::State>, Callable<void(const T&)>>> list;
};

// The subscription lasts until it is ended, or until the component that the listener belongs to is destroyed.
template <class T>
Subscription subscribe(Callable<void(const T&)> listener) {
    auto state = std::make_shared<Subscription::State>();
    BrokerListeners<T>::list.emplace_back(state, std::move(listener));
    return Subscription(state);
}

template <class T>
void publish(const T& value) {
    auto& list = BrokerListeners<T>::list;
    std::erase_if(list, [](const auto& each) { return each.first->ended || !each.second; });
    for (const auto& [state, listener] : std::vector(list)) {
        if (!state->ended) guarded([&] { return "a subscriber" + listener.ofWhom(); }, [&] { listener(value); });
    }
}

}  // namespace engine

// Calls that come later or again and again, until they are ended or their owner is destroyed.
#pragma once
#include <memory>

#include "engine/Callable.h"

namespace engine {

enum class TimeKind { Scaled, Real };

class Subscription {
public:
    struct State {
        virtual ~State() = default;
        bool ended = false;
    };
    Subscription() = default;
    explicit Subscription(std::shared_ptr<State> state) : m_state(std::move(state)) {}
    explicit operator bool() const { return m_state && !m_state->ended; }
    void end() {
        if (m_state) m_state->ended = true;
        m_state = nullptr;
    }

private:
    std::shared_ptr<State> m_state;
};

// A callable on a component ends with it, and so does every call that a component starts: after(2, [this] {…}).
// Elsewhere a lambda names its owner: after(2, {window, [&] {…}}).
Subscription after(double seconds, Callable<void()> call, TimeKind kind = TimeKind::Scaled);
// First after one period, and at most once a frame: what a sleeping phone missed isn't made up for. 0 is every frame.
Subscription every(double seconds, Callable<void()> call, TimeKind kind = TimeKind::Scaled);

}  // namespace engine

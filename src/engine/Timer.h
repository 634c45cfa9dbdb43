// Calls that come later, once or repeatedly, until they are ended or their owner is destroyed.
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

// Calls of a component's method end with the component, and so do all calls that a component starts by its own `after`
// and `every`: after(2, [this] {…}). Elsewhere, name the owner of a lambda: after(2, {window, [&] {…}}).
Subscription after(double seconds, Callable<void()> call, TimeKind kind = TimeKind::Scaled);
// The first call comes after one period. There is at most one call in a frame: calls that a sleeping phone missed
// aren't made up for. 0 seconds: every frame.
Subscription every(double seconds, Callable<void()> call, TimeKind kind = TimeKind::Scaled);

}  // namespace engine

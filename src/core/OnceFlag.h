// Runs an action the first time only, even when the action fails or asks again.
#pragma once
#include <utility>

namespace game {

class OnceFlag {
public:
    bool Called() const { return m_called; }

    template <class Action>
    bool RunOnce(Action&& action) {
        if (std::exchange(m_called, true)) return false;
        std::forward<Action>(action)();
        return true;
    }

private:
    bool m_called = false;
};

}  // namespace game

// Runs an action at most once, even if the action fails or calls RunOnce again.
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

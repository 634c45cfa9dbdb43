// The base of what raises events about itself, and may be told to keep quiet.
#pragma once
#include <utility>

namespace game {

class GameEventLock {
public:
    // Listeners don't hear at once of what `change` does, only with the next update.
    template <class Change>
    void LockGameEvent(const Change& change) {
        const struct Lock {
            bool& locked;
            const bool before = std::exchange(locked, true);
            ~Lock() { locked = before; }
        } lock{m_lockedDispatchEvent};
        change();
    }
    bool LockedDispatchEvent() const { return m_lockedDispatchEvent; }

private:
    bool m_lockedDispatchEvent = false;
};

}  // namespace game

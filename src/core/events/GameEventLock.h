// The base of classes that raise events about their changes, and sometimes have to hold these events back.
#pragma once
#include <utility>

namespace game {

class GameEventLock {
public:
    // Runs `change` without raising events at once. Listeners learn of it only with the next update.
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

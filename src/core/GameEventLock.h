// The base of what raises events about itself, and may be told to keep quiet.
#pragma once

namespace game {

class GameEventLock {
public:
    // Listeners don't hear at once of what `change` does, only with the next update.
    template <class Change>
    void LockGameEvent(const Change& change) {
        const struct Lock {
            bool& locked;
            ~Lock() { locked = false; }
        } lock{m_lockedDispatchEvent = true};
        change();
    }
    bool LockedDispatchEvent() const { return m_lockedDispatchEvent; }

private:
    bool m_lockedDispatchEvent = false;
};

}  // namespace game

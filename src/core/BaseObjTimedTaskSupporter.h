// What the player's timed tasks work on: a building that is being raised, a hero who is healing.
#pragma once
#include <cstdint>

#include "core/HashSet.h"

namespace game {

class BaseObjTimedTaskSupporter {
public:
    virtual ~BaseObjTimedTaskSupporter() = default;

    const HashSet<std::int64_t>& TimedTaskIDs() const { return m_timedTaskIDs; }
    bool TimedTaskActivated() const { return !m_timedTaskIDs.empty(); }
    bool ContainsTimedTaskID(std::int64_t taskID) const { return m_timedTaskIDs.contains(taskID); }

    // For its container only, which has to find it by these ids.
    void AddTimedTaskID(std::int64_t taskID) {
        if (taskID != 0) m_timedTaskIDs.insert(taskID);
    }
    void RemoveTimedTaskID(std::int64_t taskID) { m_timedTaskIDs.erase(taskID); }
    void ClearTimedTaskIDs() { m_timedTaskIDs.clear(); }

private:
    HashSet<std::int64_t> m_timedTaskIDs;
};

}  // namespace game

// The server's chronicle: the steps of COMMON_CHRONICLE_INFO, with the missions of COMMON_WORLD_MISSION_INFO. All
// players beat monsters for them together, and each gets a reward after the step. The first takes 40 minutes.
//     for (const ObjID& reward : chronicle.Reward(step, now)) Give(me, reward);
#pragma once
#include <cstdint>
#include <map>
#include <set>
#include <vector>

#include "net/answer/INFO_CHRONICLE.h"
#include "net/answer/INFO_WORLD.h"

namespace peer {

class Chronicle {  // times are seconds since 1970
public:
    void Begin(std::int64_t serverStart, std::int64_t firstTime) { m_start = serverStart, m_joined = firstTime; }
    game::answer::INFO_CHRONICLE Info() const;
    static std::vector<game::answer::INFO_CHRONICLE_STEP> Steps();
    std::vector<game::answer::INFO_WORLD_MISSION> Missions(std::int64_t now) const;
    std::vector<game::answer::INFO_WORLD_MISSION_HISTORY> Taken() const;
    void Beat(int monsters, std::int64_t now);                             // counts monsters that the player has beaten
    bool GoOn(std::int64_t now);                                           // true: another mission is done
    std::vector<game::ObjID> Reward(std::int64_t step, std::int64_t now);  // empty when there is none

private:
    std::int64_t m_start = 0, m_joined = 0;
    std::map<std::int64_t, int> m_beaten;  // monsters that the player has beaten, by step
    std::set<std::int64_t> m_taken;
    std::ptrdiff_t m_done = 0;  // completed missions that the player knows of
};

}  // namespace peer

// The stories that heroes tell a player as his headquarters grow, and their rewards, as in COMMON_TRIGGEREVENT_INFO. A
// story that he hasn't heard to its end is told again when he comes back.
//     for (const ObjID& reward : stories.Hear(trigger, level)) Give(me, reward);
#pragma once
#include <cstdint>
#include <set>
#include <vector>

#include "net/answer/INFO_TRIGGEREVENT.h"

namespace peer {

class StoryTeller {
public:
    std::vector<game::answer::INFO_TRIGGEREVENT> All(int level) const;   // level: of the headquarters
    std::vector<game::answer::INFO_TRIGGEREVENT> GoOn(int level);        // empty: the level is no higher than last time
    std::vector<game::ObjID> Hear(const game::ObjID& story, int level);  // its reward; empty: unknown, or heard before

private:
    std::set<std::int64_t> m_heard;
    int m_toldLevel = 0;
};

}  // namespace peer

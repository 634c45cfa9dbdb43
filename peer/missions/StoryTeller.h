// The stories that heroes tell a player once his headquarters have grown, and what each brings:
// COMMON_TRIGGEREVENT_INFO says. One that he hasn't heard to its end is told again when he comes back.
//     for (const ObjID& reward : stories.Hear(trigger, level)) Give(reward);
#pragma once
#include <cstdint>
#include <set>
#include <vector>

#include "net/answer/INFO_TRIGGEREVENT.h"

namespace peer {

class StoryTeller {
public:
    std::vector<game::answer::INFO_TRIGGEREVENT> All(int level) const;   // of the headquarters
    std::vector<game::answer::INFO_TRIGGEREVENT> GoOn(int level);        // those that he hasn't been told of
    std::vector<game::ObjID> Hear(const game::ObjID& story, int level);  // its reward; empty for none of these

private:
    std::set<std::int64_t> m_heard;
    int m_toldLevel = 0;
};

}  // namespace peer

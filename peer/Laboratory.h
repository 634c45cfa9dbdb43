// A player's laboratory: one research at a time, each for a moment and nothing else.
//     answers.push_back(Make(laboratory.Learn(request, now)));
#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "net/answer/GS_BUILDING.h"
#include "net/answer/INFO_LAB.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_BUILDING.h"

namespace peer {

class Laboratory {
public:
    // Times are game time in milliseconds.
    game::answer::GS_BUILDING_LEARN_ACK Learn(const game::proto::GS_BUILDING_LEARN_REQ& asked, std::int64_t now);
    std::vector<game::answer::INFO_LAB> Levels(std::int64_t now) const;

private:
    std::map<std::int32_t, std::int32_t> m_levels{{1, 1}};  // by kind, with what is being learned
    std::int32_t m_kind = 0;                                // that is learned until then
    std::int64_t m_end = 0;
    int m_tasks = 100;  // apart from those of other buildings
};

}  // namespace peer

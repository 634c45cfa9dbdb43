// The timing of one animation of a unit, as the tables of units list them.
#pragma once
#include <cstdint>
#include <vector>

#include "core/text/JsonRecord.h"

namespace game {

struct AnimationData {
    std::int32_t KIND = 0;
    std::int64_t Period = 300;  // all times in milliseconds
    std::int64_t Link = 200;
    std::vector<std::int64_t> Actions;  // hits and shots, from the start of the animation

    std::int64_t GetActionStartTime() const { return Actions.empty() ? 100 : Actions[0]; }
    bool operator==(const AnimationData&) const = default;
    JSON_RECORD(KIND, Period, Link, Actions)
};

}  // namespace game

// Cells of the field map. Marches lead from the middle of one cell to the middle of another.
#pragma once
#include <cmath>
#include <cstdint>

#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_PATH.h"

namespace peer {

inline game::answer::INFO_FLOAT_POINT Middle(int x, int y) {
    return {static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
}
struct Cell {
    int x = 0, y = 0;
};
// Sets the march's way. Returns how long squads take for it, in milliseconds.
inline std::int64_t SendAlong(game::answer::INFO_FIELD_TASK& march, Cell from, Cell to) {
    constexpr double kMSPerCell = 500;
    march.Path = game::answer::INFO_PATH{.PathBegin = Middle(from.x, from.y), .PathEnd = Middle(to.x, to.y)};
    march.PosBegin = game::answer::INFO_POINT{from.x, from.y};
    march.PosTarget = game::answer::INFO_POINT{to.x, to.y};
    return static_cast<std::int64_t>(std::hypot(to.x - from.x, to.y - from.y) * kMSPerCell);
}

}  // namespace peer

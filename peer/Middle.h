// Marches on the field map lead from the middle of one cell to that of another.
#pragma once
#include "net/answer/INFO_PATH.h"

namespace peer {

inline game::answer::INFO_FLOAT_POINT Middle(int x, int y) {
    return {static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
}

}  // namespace peer

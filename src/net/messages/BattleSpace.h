// Converts vectors to the axis order of the battle library: height comes last, and sizes begin with the depth.
#pragma once
#include "engine/Math.h"
#include "net/request/INFO_VECTOR.h"

namespace game {

inline request::INFO_VECTOR ToBattlePosition(const engine::Vec3& position) {
    return {.X = position.x, .Y = position.z, .Z = position.y};
}
inline request::INFO_VECTOR ToBattleSize(const engine::Vec3& size) {
    return {.X = size.z, .Y = size.x, .Z = size.y};
}

}  // namespace game

// What a projectile does when it hits each kind of target, as codes of the battle library.
#pragma once
#include <cstdint>

#include "core/text/JsonRecord.h"

namespace game {

struct CollisionResult {
    std::int32_t Unit = 0, Object = 0, Terrain = 0, Building = 0, Deflected = 0;

    bool operator==(const CollisionResult&) const = default;
    JSON_RECORD(Unit, Object, Terrain, Building, Deflected)
};

}  // namespace game

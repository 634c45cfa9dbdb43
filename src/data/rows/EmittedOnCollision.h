// What a projectile emits or creates when it hits something.
#pragma once
#include <cstdint>

#include "core/text/JsonRecord.h"

namespace game {

struct EmittedOnCollision {
    std::int32_t TYPE = 0, KIND = 0;  // category and kind of what is emitted; kind 0: nothing
    float Rate = 0;
    std::int32_t MinSpawn = 0, MaxSpawn = 0;
    std::int32_t MinSpeed = 0, MaxSpeed = 0;
    std::int32_t Cone = 0;
    std::int32_t UnitCount = 1;

    bool operator==(const EmittedOnCollision&) const = default;
    JSON_RECORD(TYPE, KIND, Rate, MinSpawn, MaxSpawn, MinSpeed, MaxSpeed, Cone, UnitCount)
};

struct MagicObjectCreateOnCollision {
    std::int32_t KIND = 0;  // the magic object
    JSON_RECORD(KIND)
};

}  // namespace game

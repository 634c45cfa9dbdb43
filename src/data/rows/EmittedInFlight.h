// What a projectile emits while it flies.
#pragma once
#include <cstdint>

#include "core/text/JsonRecord.h"

namespace game {

struct EmittedInFlight {
    std::int32_t TYPE = 0, KIND = 0;  // category and kind of what is emitted; kind 0: nothing
    std::int32_t Cone = 0;
    float Rate = 0;
    std::int32_t MaxSpawn = 0;
    float MinSpeed = 0, MaxSpeed = 0;
    std::int32_t UnitCount = 1;
    std::int32_t ReviseUnitCount = 0;  // above 0: the skill's factor changes UnitCount

    bool operator==(const EmittedInFlight&) const = default;
    JSON_RECORD(TYPE, KIND, Cone, Rate, MaxSpawn, MinSpeed, MaxSpeed, UnitCount, ReviseUnitCount)
};

}  // namespace game

// Settings that only some kinds of effects need, from the table of effects.
#pragma once
#include <cstdint>

#include "core/text/JsonRecord.h"
#include "engine/Math.h"

namespace game {

struct JsonVec3 : engine::Vec3 {
    using engine::Vec3::Vec3;
    JSON_RECORD(x, y, z)
};

struct EffectExtension {
    std::int32_t Repeat = 0;  // 0 and 1 both mean once
    float Interval = 0;       // seconds between two repetitions

    float Speed = 0;                                    // of a shot, in units per second
    float TargetWidthRange = 0, TargetHeightRange = 0;  // how far the shot may stray from its target
    float CreateDelay = 0;                              // seconds
    bool ScopeUI = false;                               // the effect faces where the camera looks

    // The area that an alert marks.
    std::int32_t EffectShape = 0;  // EnumAlertEffectType
    bool Attach = false;           // at the attacker, not at the target
    JsonVec3 Offset{0}, Scale{0};  // scale 0: the attack's radius
    std::int32_t AngleDegree = 0;  // below 1: the attack's own angle
    float LifeTime = 0;            // seconds; 0: the attack's own time

    bool ProjectileEmission = false;  // a trail that a projectile leaves
    bool HasController = false;       // the value of a buff controls the effect

    bool operator==(const EffectExtension&) const = default;
    JSON_RECORD(Repeat, Interval, Speed, TargetWidthRange, TargetHeightRange, CreateDelay, ScopeUI, EffectShape, Attach,
                Offset, Scale, AngleDegree, LifeTime, ProjectileEmission, HasController)
};

}  // namespace game

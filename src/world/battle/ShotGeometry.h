// Computes where a visible shot goes: to its target, beside it, or into the ground behind it. The functions take their
// random numbers, from 0 to 1, as arguments (`lot`).
#pragma once
#include <optional>

#include "core/Enums.h"
#include "data/rows/EffectExtension.h"
#include "engine/Math.h"

namespace game {

struct ShotTarget {
    engine::Vec3 position{0, 0, 0};
    std::optional<engine::Bounds> body;
    EnumCategory category{};
    EnumUnitPose pose{};

    bool IsBionic() const { return category == EnumCategory::Hero || category == EnumCategory::Soldier; }
    float Radius() const { return body ? engine::length(body->size) : 1; }
};
struct ShotSpread {  // where the shot is aimed, and how far from there it may go
    engine::Vec3 aim{0, 0, 0};
    float width = 1, height = 1;
};
struct ShotEnd {
    engine::Vec3 place{0, 0, 0}, normal{0, 1, 0};
    EnumCategory hit = EnumCategory::NoneCategory;  // the target's category, Ground, or nothing
};

namespace ShotGeometry {
using engine::Vec3;

ShotSpread SpreadOn(const ShotTarget& target, const EffectExtension& how);
Vec3 Scatter(Vec3 from, const ShotSpread& spread, bool isMissed, Vec3 lots);
// Turns a shot towards the straight line between the two units: fully at close range, not at all at the greatest range.
Vec3 Straighten(Vec3 from, Vec3 to, Vec3 betweenUnits, float minRange, float maxRange);
EnumCategory HitOf(const ShotTarget& target, Vec3 place, bool passesThrough);
Vec3 GlanceNormal(const engine::Bounds& body, Vec3 from, Vec3 place);  // of the surface that the shot glances off
ShotEnd IntoGround(Vec3 from, Vec3 to, float maxRange, float targetRadius, float lot);

struct Ricochet {
    Vec3 end;
    float width;
};
Ricochet Deflect(Vec3 way, const ShotEnd& end);  // long and thin, or short and wide

}  // namespace ShotGeometry
}  // namespace game

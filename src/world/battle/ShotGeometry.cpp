/*
 * Holds the arithmetic for visible shots and keeps no state. The ShotSpread from SpreadOn goes
 * into Scatter, which picks a place from it with the given random numbers. HitOf tells what a shot
 * strikes at a place, and IntoGround follows the shot's line to the ground instead. A ShotEnd,
 * such as IntoGround returns, goes into Deflect for the ricochet.
 */
#include "world/battle/ShotGeometry.h"

#include <algorithm>
#include <cmath>

#include "core/content/Defines.h"
#include "core/math/Geometry.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "engine/Collider.h"
#include "world/camera/Picking.h"

namespace game {
using namespace engine;

ShotSpread ShotGeometry::SpreadOn(const ShotTarget& target, const EffectExtension& how) {
    ShotSpread spread{target.position, how.TargetWidthRange, how.TargetHeightRange};
    if (!target.body) return spread;
    const Vec3 extent = target.body->size * 0.5f;
    const float across = length(Vec3(extent.x, 0, extent.z));
    struct Part {  // of the body: the share that is aimed at, and how far below its middle
        float width, height, down;
    };
    const Part part = !target.IsBionic()                        ? Part{0.8f, 0.8f, 0}
                      : target.pose == EnumUnitPose::POSE_STAND ? Part{1, 1, 0}
                      : target.pose == EnumUnitPose::POSE_SIT   ? Part{1, 0.5f, 0.5f}
                                                                : Part{1, 0.2f, 0.8f};
    // For a sitting body 2 high, extent.y is 1: the aim moves 0.5 below the centre, to the middle
    // of the lower half, and the height is scaled by 0.5.
    spread.aim = target.body->center - Vec3(0, extent.y * part.down, 0);
    spread.width *= across * part.width;
    spread.height *= extent.y * part.height;
    return spread;
}

Vec3 ShotGeometry::Scatter(Vec3 from, const ShotSpread& spread, bool isMissed, Vec3 lots) {
    const Vec3 way = spread.aim - from;
    const Vec3 flat = normalize(Vec3(way.x, 0, way.z));
    const Vec3 side = flat == Vec3(0) ? Vec3(1, 0, 0) : Vec3(flat.z, 0, -flat.x);
    float aside = lots.x / 2 - 0.25f, up = lots.y / 2 - 0.25f;
    if (isMissed) {  // beside the target and lower
        // lots.x sets how far the shot misses, lots.y divides that between aside and down, and
        // lots.z picks the side. With lots (0, 0.5, 0), away is 0.3 and part is 0.15: the shot
        // passes 0.15 widths aside and 0.15 heights low.
        const float away = lerp(0.3f, 0.6f, lots.x), part = away * lots.y;
        aside = lots.z < 0.5f ? part : -part;
        up = part - away;
    }
    return spread.aim + side * (aside * spread.width) + Vec3(0, up * spread.height, 0);
}

Vec3 ShotGeometry::Straighten(Vec3 from, Vec3 to, Vec3 betweenUnits, float minRange, float maxRange) {
    const Vec3 way = to - from;
    const Vec3 own = normalize(way), wanted = normalize(betweenUnits);
    const Vec3 axis = normalize(cross(own, wanted));
    if (axis == Vec3(0)) return to;
    // With ranges 5 to 25 and a shot 10 long, far is 0.25, so an angle of 20 degrees is corrected
    // by 15. The divisor is at least 1, so equal ranges don't divide by zero.
    const float far = clamp01(std::max(length(way) - minRange, 0.0f) / std::max(maxRange - minRange, 1.0f));
    const float angle = std::acos(std::clamp(dot(own, wanted), -1.0f, 1.0f)) / kDegrees;
    return from + rotate(angleAxis((1 - far) * angle, axis), way);
}

EnumCategory ShotGeometry::HitOf(const ShotTarget& target, Vec3 place, bool passesThrough) {
    const bool isHit = !passesThrough && (!target.body || target.body->contains(place));
    return isHit ? target.category : EnumCategory::NoneCategory;
}

Vec3 ShotGeometry::GlanceNormal(const Bounds& body, Vec3 from, Vec3 place) {
    Vec3 normal = normalize(place - body.center);
    normal.y = std::abs(normal.y) * (from.y < body.center.y ? -0.2f : 0.2f);
    return normalize(normal);
}

ShotEnd ShotGeometry::IntoGround(Vec3 from, Vec3 to, float maxRange, float targetRadius, float lot) {
    const float distance = length(to - from), farthest = 2 * maxRange;
    const Vec3 way = normalize(to - from);
    const RayHit ground = castRay({from, way}, farthest, 1u << Defines::LAYER_Ground);
    if (!ground) return {from + way * farthest, -way};  // the shot flies on past the target
    constexpr Vec3 kUp{0, 1, 0};
    const float above = CLIENT_EFFECT_INFO::BATTLE_GROUND_OFFSETY;
    // True for ground behind the target as well as for ground up to targetRadius in front of it.
    if (distance - ground.distance <= targetRadius) return {ground.point + kUp * above, kUp, EnumCategory::Ground};
    // The ground is in the way well before the target. The shot is shown near the target all the same.
    const Vec3 near = from + way * lerp(distance - targetRadius, distance, lot);
    return {Util::GetGroundPos(near, above).value_or(near), kUp, EnumCategory::Ground};
}

ShotGeometry::Ricochet ShotGeometry::Deflect(Vec3 way, const ShotEnd& end) {
    constexpr float kPower = 0.55f, kRange = 15, kWidth = 8, kMaxWidth = 3.5f;
    const Vec3 on = Util::DeflectRay(way, end.normal, kPower);
    // straight is 1 for an undeflected shot, which gives length 15 and width 0. A right angle
    // gives 0.5: length 7.5, and a width of 4 that is cut to 3.5. This needs a way of length 1.
    const float straight = (dot(way, on) + 1) / 2;
    return {end.place + on * (straight * kRange), std::min(kMaxWidth, (1 - straight) * kWidth)};
}

}  // namespace game

/*
 * Plain vector geometry for placing a camera by the ground point it looks at, and back.
 */
#include "world/camera/CameraMathHelper.h"

#include <cmath>

#include "engine/SceneObject.h"

namespace game::CameraMathHelper {

Vec3 CalcGroundPos(Vec3 direction, Vec3 point) {
    // From (0, 10, 0) along (0.6, -0.8, 0) this is 12.5, which meets the ground at x = 7.5. A
    // level direction never meets it, so the point is just dropped to height 0.
    const float along = direction.y == 0 ? 0 : -point.y / direction.y;
    return {point.x + direction.x * along, 0, point.z + direction.z * along};
}

Vec3 CalcRealPos(Vec3 direction, Vec3 ground, float distance) {
    // A place that already has a height is returned unchanged.
    if (ground.y != 0) return ground;
    // Reverses CalcGroundPos: for x = 7.5 and a distance of 12.5, the height is 10 and along is
    // -12.5, which leads back to x = 0.
    const float height = std::abs(direction.y * distance), along = direction.y == 0 ? 0 : height / direction.y;
    return {ground.x + direction.x * along, height, ground.z + direction.z * along};
}

Vec3 CalcAccumPos(const engine::SceneObject& object) {
    Vec3 place{0, 0, 0};
    for (const auto* above = object.parent(); above; above = above->parent()) place += above->localPosition;
    return place;
}

}  // namespace game::CameraMathHelper

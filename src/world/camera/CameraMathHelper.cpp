#include "world/camera/CameraMathHelper.h"

#include <cmath>

namespace game::CameraMathHelper {

Vec3 CalcGroundPos(Vec3 direction, Vec3 point) {
    const float along = direction.y == 0 ? 0 : -point.y / direction.y;
    return {point.x + direction.x * along, 0, point.z + direction.z * along};
}

Vec3 CalcRealPos(Vec3 direction, Vec3 ground, float distance) {
    if (ground.y != 0) return ground;
    const float height = std::abs(direction.y * distance), along = direction.y == 0 ? 0 : height / direction.y;
    return {ground.x + direction.x * along, height, ground.z + direction.z * along};
}

}  // namespace game::CameraMathHelper

// Converts between places on the ground, at height 0, and the camera that looks at them. `direction` is the camera's.
#pragma once
#include "engine/Math.h"

namespace engine {
class SceneObject;
}

namespace game::CameraMathHelper {
using engine::Vec3;

Vec3 CalcGroundPos(Vec3 direction, Vec3 point);                 // where the ray through the point meets the ground
Vec3 CalcRealPos(Vec3 direction, Vec3 ground, float distance);  // from the ground back along the ray
Vec3 CalcAccumPos(const engine::SceneObject& object);           // its parent's place, if no parent is turned

}  // namespace game::CameraMathHelper

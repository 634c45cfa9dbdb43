// Between the ground, at height 0, and what looks at it. Directions are those of the view.
#pragma once
#include "engine/Math.h"

namespace engine {
class SceneObject;
}

namespace game::CameraMathHelper {
using engine::Vec3;

Vec3 CalcGroundPos(Vec3 direction, Vec3 point);                 // where the ray through the point meets the ground
Vec3 CalcRealPos(Vec3 direction, Vec3 ground, float distance);  // back from there along the ray
Vec3 CalcAccumPos(const engine::SceneObject& object);           // where its parents stand, if none of them is turned

}  // namespace game::CameraMathHelper

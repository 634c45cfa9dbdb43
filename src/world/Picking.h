// What lies under a point of the screen, and how high the ground is.
#pragma once
#include <optional>
#include <span>

#include "core/content/Defines.h"
#include "engine/Math.h"

namespace engine {
class BoxCollider;
class Collider;
class SceneObject;
}  // namespace engine

namespace game::Util {
using engine::Vec2, engine::Vec3;

void MakeTouchable(engine::SceneObject& model, Vec3 size);             // a box at its corner, unless it has a collider
engine::SceneObject* GetPicking(unsigned layers);                      // under the pointer; null: nothing
std::optional<Vec3> GetPickingPos(Vec2 screenPoint, unsigned layers);  // the place that is met
std::optional<Vec3> GetGroundPos(Vec3 position, float offsetY = 0, unsigned layers = 1u << Defines::LAYER_Ground);
bool ContainPointXZ(std::span<const Vec3> outline, Vec3 point);  // seen from above

}  // namespace game::Util

// Finds what lies under a point of the screen, how high the ground is, and which ground a box covers.
#pragma once
#include <array>
#include <optional>
#include <span>
#include <vector>

#include "core/FieldCell.h"
#include "core/content/Defines.h"
#include "engine/Math.h"

namespace engine {
class BoxCollider;
class Collider;
class SceneObject;
}  // namespace engine

namespace game::Util {
using engine::Vec2, engine::Vec3;

// Adds a box that begins at the model's origin, unless the model has a collider already.
void MakeTouchable(engine::SceneObject& model, Vec3 size);
engine::SceneObject* GetPicking(unsigned layers);                      // under the pointer; null: nothing
std::optional<Vec3> GetPickingPos(Vec2 screenPoint, unsigned layers);  // the place that is hit
std::optional<Vec3> GetGroundPos(Vec3 position, float offsetY = 0, unsigned layers = 1u << Defines::LAYER_Ground);
bool IsOverlap_Field(FieldCell cell);  // something stands on this cell of the field map, or the map ends before it
bool ContainPointXZ(std::span<const Vec3> outline, Vec3 point);  // seen from above

std::array<Vec3, 8> GetColliderVertices(const engine::BoxCollider& box);  // lower and upper corners in turn, all around
bool IsIn(const engine::Collider& collider, Vec3 point);
// The points with whole x and z inside the box, at the height of its middle. Each x has a column, which may be empty.
std::vector<std::vector<Vec3>> GetInsideVerticesXZDim(const engine::BoxCollider& box);

// Bit maps, whose rows take whole bytes.
constexpr int CalcSquareBitWidth(int width) {
    return (width - 1) / 8 * 8 + 8;
}
std::vector<std::uint8_t> BitArrayToByteArray(const std::vector<bool>& bits);  // the first bit is a byte's lowest

}  // namespace game::Util

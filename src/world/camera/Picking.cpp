/*
 * Casts rays through the screen or straight down, and answers small questions of geometry about
 * boxes, outlines and field cells. Both picking functions go through one helper that chooses the
 * camera, while the ground search builds its own ray. A miss comes back as null or an empty
 * optional, so test the result before using it. Nothing here keeps state between calls.
 */
#include "world/camera/Picking.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/QDebug.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Touch.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldRoot.h"
#include "world/field/WFieldObjContainer.h"

namespace game {
using namespace engine;

static RayHit Pick(Vec2 screenPoint, unsigned layers) {
    const Camera* const world = GameCameraController::GetCamera(CameraLayerType::C1);
    // The C1 camera goes first; the main camera stands in while there is none.
    const Camera* const camera = world ? world : Camera::main();
    if (camera) return castRay(camera->screenPointToRay(screenPoint), std::numeric_limits<float>::max(), layers);
    QDebug::LogError("The main camera is null");
    return {};
}

void Util::MakeTouchable(SceneObject& model, Vec3 size) {
    // A second call finds the first call's box and leaves size and layer as they were.
    if (!model.getAll<Collider>(true).empty()) return;
    auto& box = model.add<BoxCollider>();
    box.size = size;
    // Half the size as centre puts the low corner on the origin: size 4 along x gives centre 2, so
    // the box runs from 0 to 4.
    box.center = box.size * 0.5f;
    model.layer = Defines::LAYER_C1;
}
SceneObject* Util::GetPicking(unsigned layers) {
    const RayHit hit = Pick(pointerPosition(), layers);
    return hit ? &hit.object() : nullptr;
}
std::optional<Vec3> Util::GetPickingPos(Vec2 screenPoint, unsigned layers) {
    const RayHit hit = Pick(screenPoint, layers);
    return hit ? std::optional(hit.point) : std::nullopt;
}
std::optional<Vec3> Util::GetGroundPos(Vec3 position, float offsetY, unsigned layers) {
    // Starting far above lets ground that is higher than the position count too. With a hit at y 3
    // and an offset of 1 the result has y 4, while x and z stay as given.
    constexpr float kAbove = 10000;
    const Ray down{{position.x, position.y + kAbove, position.z}, {0, -1, 0}};
    const RayHit hit = castRay(down, std::numeric_limits<float>::max(), layers);
    return hit ? std::optional(Vec3{position.x, hit.point.y + offsetY, position.z}) : std::nullopt;
}

bool Util::IsOverlap_Field(FieldCell cell) {
    const FieldRoot* const field = FieldRoot::Instance();
    // Negative coordinates are raised to 0, so (-3, 5) is tested as (0, 5). Without a field every
    // cell counts as overlapped, and that test must come first because the next one reads the map.
    const FieldCell inside{std::max(cell.x, 0), std::max(cell.y, 0)};
    return !field || field->Map->FieldMapData.GetFMCell(inside).IsObstacle() || WFieldObjContainer::OccupiedBy(inside);
}

bool Util::ContainPointXZ(std::span<const Vec3> outline, Vec3 point) {
    bool inside = false;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const Vec3 &a = outline[i], &b = outline[i ? i - 1 : outline.size() - 1];
        // An edge counts only if its ends lie on different sides of the point's z. This also drops
        // edges of constant z, so the division below never divides by 0.
        if ((a.z <= point.z) == (b.z <= point.z)) continue;
        // Each edge crossed on the way to larger x flips the answer. In a square from 0 to 4, a
        // point at x 1 crosses only the side at 4 and is inside; one at x -1 crosses two and is
        // outside.
        if (point.x < (b.x - a.x) * (point.z - a.z) / (b.z - a.z) + a.x) inside = !inside;
    }
    return inside;
}

std::array<Vec3, 8> Util::GetColliderVertices(const BoxCollider& box) {
    static constexpr Vec3 kCorners[] = {{-1, -1, -1}, {-1, 1, -1}, {1, -1, -1}, {1, 1, -1},
                                        {1, -1, 1},   {1, 1, 1},   {-1, -1, 1}, {-1, 1, 1}};
    std::array<Vec3, 8> vertices;
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        vertices[i] = box.object().toWorld(box.center + box.size * kCorners[i] * 0.5f);
    }
    return vertices;
}
bool Util::IsIn(const Collider& collider, Vec3 point) {
    return collider.hit({point, {0, 1, 0}}) == 0;  // a ray that begins inside hits the collider at once
}
std::vector<std::vector<Vec3>> Util::GetInsideVerticesXZDim(const BoxCollider& box) {
    const Bounds around = box.bounds();
    const float y = box.object().toWorld(box.center).y;
    std::vector<std::vector<Vec3>> columns;
    // Rounding outwards covers the whole bounds: from 0.3 to 2.5 the columns are 0, 1, 2 and 3,
    // and IsIn then drops the points outside a rotated box.
    for (float x = std::floor(around.min().x); x <= std::ceil(around.max().x); ++x) {
        auto& column = columns.emplace_back();
        for (float z = std::floor(around.min().z); z <= std::ceil(around.max().z); ++z) {
            if (IsIn(box, {x, y, z})) column.push_back({x, y, z});
        }
    }
    return columns;
}

std::vector<std::uint8_t> Util::BitArrayToByteArray(const std::vector<bool>& bits) {
    // Rounds up to whole bytes, so 9 bits take 2, and no bits still give one zero byte. Bit 10
    // lands in byte 1 with the value 4.
    std::vector<std::uint8_t> bytes(std::max<std::size_t>(1, (bits.size() + 7) / 8));
    for (std::size_t i = 0; i < bits.size(); ++i) bytes[i / 8] |= static_cast<std::uint8_t>(bits[i] << i % 8);
    return bytes;
}

}  // namespace game

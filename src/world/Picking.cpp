/*
 * Finds what a ray from the camera or from the sky meets, and tests points against outlines on the
 * ground. Screen points go through one helper that chooses the camera; without any camera it logs
 * an error and returns an empty hit, which callers get as null or no value.
 */
#include "world/Picking.h"

#include <limits>

#include "core/QDebug.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Touch.h"
#include "world/GameCameraController.h"

namespace game {
using namespace engine;

static RayHit Pick(Vec2 screenPoint, unsigned layers) {
    const Camera* const world = GameCameraController::GetCamera(CameraLayerType::C1);
    const Camera* const camera = world ? world : Camera::main();
    if (camera) return castRay(camera->screenPointToRay(screenPoint), std::numeric_limits<float>::max(), layers);
    QDebug::LogError("The main camera is null");
    return {};
}

void Util::MakeTouchable(SceneObject& model, Vec3 size) {
    if (!model.getAll<Collider>(true).empty()) return;
    auto& box = model.add<BoxCollider>();
    box.size = size;
    // The centre lies half the size from the origin: a size of 4, 2, 4 puts it at 2, 1, 2, so the
    // box spans 0 to 4 in x.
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
    constexpr float kAbove = 10000;
    // Starting far above finds ground that is higher than the position, too.
    const Ray down{{position.x, position.y + kAbove, position.z}, {0, -1, 0}};
    const RayHit hit = castRay(down, std::numeric_limits<float>::max(), layers);
    return hit ? std::optional(Vec3{position.x, hit.point.y + offsetY, position.z}) : std::nullopt;
}

bool Util::ContainPointXZ(std::span<const Vec3> outline, Vec3 point) {
    bool inside = false;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const Vec3 &a = outline[i], &b = outline[i ? i - 1 : outline.size() - 1];
        // Skips edges that don't cross the point's z, which also keeps the division below from
        // meeting zero. For a square from 0 to 4 and the point 1, 2, only the edge at x = 4 lies
        // beyond it: one flip, so inside.
        if ((a.z <= point.z) == (b.z <= point.z)) continue;
        if (point.x < (b.x - a.x) * (point.z - a.z) / (b.z - a.z) + a.x) inside = !inside;
    }
    return inside;
}

}  // namespace game

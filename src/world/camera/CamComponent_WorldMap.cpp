/*
 * Shows a flat map through orthographic cameras, where zooming changes the visible height and not
 * the distance. The orthographicSize of C0 is half that height, and the other steps depend on it:
 * MoveCamera turns pixels into map units with it, ScrollDownMap takes its shift from it, and
 * Inside uses it to keep the edges on the map.
 */
#include "world/camera/CamComponent_WorldMap.h"

#include "engine/Frame.h"
#include "world/camera/GameCameraController.h"

namespace game {

static constexpr float kScrollDownRate = 0.4785f;  // as a part of half the visible height

void CamComponent_WorldMap::awake() {
    CamComponent::awake();
    for (Camera* const camera : Layers()) {
        if (camera) camera->orthographic = true;
    }
}
void CamComponent_WorldMap::OnEnter() {
    object().localPosition = {0, 0, -10};
    m_isScrolledDown = false;
}
void CamComponent_WorldMap::ScrollDownMap(bool down) {
    // Without this return, repeated calls would add up their shifts. The flag is already changed
    // when the new target is set, so Inside works with the matching limit.
    if (std::exchange(m_isScrolledDown, down) == down) return;
    const float shift = C0->orthographicSize * kScrollDownRate;
    GameCameraController::SetTargetPos(GameCameraController::CamGroundPosition() + Vec3(0, down ? shift : -shift, 0),
                                       {.height = HeightCorrection::NONE});
}

bool CamComponent_WorldMap::OnClick(const Ray& ray, unsigned layers) {
    for (const RayHit& hit : castRayAll(ray, 10000, layers)) {
        // Other colliders may lie in front of the map, so the ray collects all hits and looks for
        // the map's own.
        if (hit.object().name != "mapCollider") continue;
        onChoose(hit.point);
        return true;
    }
    return false;
}

void CamComponent_WorldMap::UpdateZoom(float zoom) {
    float speed = 0;
    C0->orthographicSize = smoothDamp(C0->orthographicSize, zoom, speed, Tuning.zoomSmoothTime, Tuning.zoomMaxSpeed,
                                      static_cast<float>(frame().delta));
}
Vec3 CamComponent_WorldMap::MoveCamera(Vec2 pixels) const {
    // With a size of 100 and a screen 1000 pixels high, a pixel is 0.2 units, and 50 pixels are
    // 10.
    const Vec2 moved = pixels * (2 * C0->orthographicSize / screenSize().y);
    return {moved.x, moved.y, 0};
}

// Keeps the visible area on the map. An area that is larger than the map ends at the map's upper edge.
Vec3 CamComponent_WorldMap::Inside(Vec3 position) const {
    const float up = C0->orthographicSize, aside = up * screenSize().x / screenSize().y;
    const Vec3 min = BasePos + BoundMin;
    Vec3 max = BasePos + BoundMax;
    if (m_isScrolledDown) max.y += up * kScrollDownRate;
    // The upper limit wins if the limits cross. On a map from 0 to 100 with up at 60 they are 60
    // and 40: the result is 40, and the view shows -20 to 100.
    const auto keep = [](float value, float low, float high) { return std::min(std::max(value, low), high); };
    return {keep(position.x, min.x + aside, max.x - aside), keep(position.y, min.y + up, max.y - up),
            keep(position.z, min.z, max.z)};
}

}  // namespace game

/*
 * Sets up a view's cameras, passes touches on to the objects under them, and moves the view in the
 * world. Two motions are kept apart: UpdateCamera moves the root over the ground towards
 * TargetPos, while UpdateZoom moves this object to its distance from it. Both are smoothed with
 * speeds kept between calls, so they are meant to run frame by frame. Fling and StopMoveForce
 * change the target and the drag speed that UpdateCamera works with.
 */
#include "world/camera/CamComponent.h"

#include <algorithm>

#include "core/math/UMath3d.h"
#include "engine/Frame.h"
#include "engine/Layers.h"
#include "engine/Touch.h"

namespace game {

static constexpr float kArrived = 0.003f, kBoundMargin = 10, kRayLength = 2000;

void CamComponent::awake() {
    SetSmoothTime(Tuning.moveSmoothTime, Tuning.zoomSmoothTime);
    float depth = -10;  // below all windows
    for (Camera* const camera : Layers()) {
        if (!camera) continue;
        // The order of Layers() decides what is drawn on top: with the default list C0 gets -10,
        // C1 -9 and C4 -8. Empty places use up no depth.
        camera->depth = depth++;
        camera->object().layer = layerNumber(camera->object().name);
        camera->cullingMask = 1u << camera->object().layer;
        camera->setEnabled(false);
    }
    C1->cullingMask |= layerMask({"Default", "Water", "Ground", "GridMesh", "BattleMapObject", "Unit"});
    // Has to follow the loop, which sets the cullingMask that is copied here.
    C4->object().getOrAdd<UiCamera>().eventMask = C4->cullingMask;
    Light->setEnabled(false);
}

// Touches

RayHit CamComponent::Tell(std::string_view message, const Ray& ray, unsigned layers) {
    const RayHit hit = castRay(ray, kRayLength, layers);
    if (hit) hit.object().send(message, hit);
    return hit;
}
bool CamComponent::OnClick(const Ray& ray, unsigned layers) {
    return static_cast<bool>(Tell("OnClick", ray, layers));
}
bool CamComponent::OnPress(bool isPressed, const Ray& ray, unsigned layers) {
    // Casts its own ray because the message carries isPressed, where Tell would send the hit.
    const RayHit hit = castRay(ray, kRayLength, layers);
    if (hit) hit.object().send("OnPress", isPressed);
    return static_cast<bool>(hit);
}

Vec3 CamComponent::MoveCamera(Vec2 pixels) const {
    const UMath3d::Plane ground{{0, 1, 0}, {0, 0, 0}};
    const auto under = [&](Vec2 pixel) {
        const Ray ray = C0->screenPointToRay(pixel);
        return UMath3d::LinePlaneIntersection({ray.origin, ray.direction}, ground);
    };
    // Compares the ground under the pointer now with that under an earlier pixel. With a
    // dragFactor of 0.33, a drag of 30 pixels looks 9.9 pixels back. If either ray misses the
    // ground, the result is no movement.
    const auto now = under(pointerPosition()), before = under(pointerPosition() - pixels * Tuning.dragFactor);
    return now && before ? Vec3{now->x - before->x, 0, now->z - before->z} : Vec3(0);
}

// Zoom

void CamComponent::PlaceAt(float zoom) {
    object().localPosition = CameraPlace(zoom);
    // Otherwise the next smoothDamp would carry on with the speed of the earlier zoom.
    m_zoomSpeed = {0, 0, 0};
}
void CamComponent::StartZoom(float fromZoom) {
    m_startZoom = fromZoom;
    m_startZoomEnd = frame().time + Tuning.stageStartZoomTime;
    PlaceAt(fromZoom);
}
void CamComponent::UpdateZoom(float zoom) {
    // While the start zoom runs, the way is linear: from 80 to 60 in 1 second, with 0.25 seconds
    // left, part is 0.75 and the zoom 65. Afterwards, or once SkipStartZoom has set the end to 0,
    // smoothDamp takes over.
    const double left = m_startZoomEnd - frame().time;
    if (left > 0) {
        const float part = 1 - static_cast<float>(left) / Tuning.stageStartZoomTime;
        object().localPosition = CameraPlace(lerp(m_startZoom, zoom, part));
        return;
    }
    object().localPosition = smoothDamp(object().localPosition, CameraPlace(zoom), m_zoomSpeed, m_zoomSmoothTime,
                                        Tuning.zoomMaxSpeed, static_cast<float>(frame().delta));
}

// Moves

// Moves a position outside of the box to the nearest point of each edge that it lies beyond.
static Vec3 InsideBox(Vec3 position, const std::array<Vec3, 4>& corners) {
    for (const std::size_t i : {0, 3, 2, 1}) {
        const Vec3 from = corners[i], edge = corners[(i + 1) % corners.size()] - from, way = position - from;
        // A positive value means outside, which fixes the order of the corners. With (0, 0), (10,
        // 0), (10, 10), (0, 10) as x and z, the position (5, -3) gives 30 at the first edge and
        // moves to (5, 0). In the reverse order the inside would count as outside.
        if (edge.z * way.x - edge.x * way.z <= 0) continue;
        const Vec3 nearest = UMath3d::ProjectPointOnLine({from, normalize(edge)}, position);
        position = {nearest.x, position.y, nearest.z};
    }
    return position;
}
Vec3 CamComponent::Inside(Vec3 position) const {
    if (UseBoundBox) {
        std::array<Vec3, 4> corners = BoundBox;
        for (Vec3& corner : corners) corner += BasePos;
        return InsideBox(position, corners);
    }
    const Vec3 min = BasePos + BoundMin, max = BasePos + BoundMax;
    const auto keep = [](float value, float low, float high) {
        // The view stays a margin away from the bounds: 0 to 1024 allows 10 to 1014.
        return value < low + kBoundMargin ? low + kBoundMargin : std::min(value, high - kBoundMargin);
    };
    return {keep(position.x, min.x, max.x), position.y, keep(position.z, min.z, max.z)};
}

void CamComponent::Fling(Vec3 direction, float speed) {
    m_flingDirection = normalize(direction);
    m_dragSpeed = speed;
    // Puts the target ahead at once; if it still lay at the view, UpdateCamera would take the view
    // as arrived and end the fling.
    TargetPos += m_flingDirection * speed;
}
void CamComponent::StopMoveForce(const SceneObject& root) {
    TargetPos = root.position();
    m_dragSpeed = 0;
    m_moveSpeed = {0, 0, 0};
}

void CamComponent::UpdateCamera(SceneObject& root) {
    if (length(TargetPos - root.position()) < kArrived) {
        root.setPosition(TargetPos);
        // Also ends a fling whose remaining lead has shrunk below kArrived.
        if (ForceMove()) StopMoveForce(root);
        return;
    }
    const auto delta = static_cast<float>(frame().delta);
    float maxSpeed = Tuning.moveMaxSpeed;
    if (ForceMove()) {
        // With a ratio of 4 and a frame of 0.02 seconds the speed loses 8 percent, from 100 to 92.
        // A frame of 0.25 seconds or more brings it to 0 or below, which ends the fling.
        m_dragSpeed -= m_dragSpeed * Tuning.forceTimeRatio * delta;
        if (m_dragSpeed <= 0 || m_dragSpeed > Tuning.maxDragSpeed) return StopMoveForce(root);
        // The target is set anew from where the view is now, so its lead shrinks along with the
        // drag speed.
        TargetPos = root.position() + m_flingDirection * m_dragSpeed;
        maxSpeed = std::min(m_dragSpeed, maxSpeed);
    }
    root.setPosition(smoothDamp(root.position(), TargetPos, m_moveSpeed, m_moveSmoothTime, maxSpeed, delta));
}

}  // namespace game

/*
 * Converts points between the world and the screen, and keeps the list of enabled cameras.
 * CameraView does the forward way: it turns a point into the camera's space and divides by half
 * the picture's size. Camera's own methods build such a view for a single point, and screenToWorld
 * goes back using the same ReachOf. A view computes its reach once, so it must be made anew after
 * the screen size, field of view or viewport changes.
 */
#include "engine/Camera.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "engine/CameraView.h"
#include "engine/Layers.h"

namespace engine {

static Vec2 s_screen{1280, 720};

Vec2 screenSize() {
    return s_screen;
}
void setScreenSize(Vec2 pixels) {
    s_screen = pixels;
}

// Sets the mask only if all names are known; otherwise the old one stays. Spaces are skipped
// before a name but not after it. An empty text gives an empty mask.
bool Camera::ReadLayers(Component& camera, std::string_view names) {
    unsigned mask = 0;
    while (!names.empty()) {
        const std::string_view name = names.substr(0, names.find(','));
        const int layer = layerNumber(name.substr(std::min(name.find_first_not_of(' '), name.size())));
        if (layer < 0) return false;
        mask |= 1u << layer;
        // Steps over the comma as well; the last name has none, hence the limit.
        names.remove_prefix(std::min(name.size() + 1, names.size()));
    }
    static_cast<Camera&>(camera).cullingMask = mask;
    return true;
}

static float SlopeOf(const Camera& camera) {
    // Half the picture's height at distance 1: for 60 degrees, tan 30° or about 0.58.
    return std::tan(camera.fieldOfView * kDegrees / 2);
}
// Half the width and half the height of the picture, at a distance in front of the camera.
static Vec2 ReachOf(const Camera& camera, float slope, float distance) {
    const float high = camera.orthographic ? camera.orthographicSize : distance * slope;
    // On a screen of 1280 by 720 with a full viewport, a half height of 5 gives a half width of
    // about 8.9.
    return {high * s_screen.x * camera.viewport.width / (s_screen.y * camera.viewport.height), high};
}

CameraView::CameraView(const Camera& camera)
    : m_camera(camera),
      m_place(camera.object().position()),
      m_rotation(camera.object().rotation()),
      m_back(glm::mat3_cast(inverse(m_rotation))),
      m_reach(ReachOf(camera, SlopeOf(camera), 1)) {}
Vec3 CameraView::toViewport(Vec3 point) const {
    const Vec3 seen = m_back * (point - m_place);
    const Vec2 half = m_camera.orthographic ? m_reach : m_reach * seen.z;
    // A point level with the camera has no reach to divide by and is put in the middle. Behind the
    // camera the reach is negative, so x and y are mirrored and callers must check z.
    return {half.x == 0 ? 0.5f : 0.5f + seen.x / half.x / 2, half.y == 0 ? 0.5f : 0.5f + seen.y / half.y / 2, seen.z};
}
Vec3 CameraView::toScreen(Vec3 point) const {
    const Vec3 seen = toViewport(point);
    const Rect& part = m_camera.viewport;
    return {(part.x + seen.x * part.width) * s_screen.x, (part.y + seen.y * part.height) * s_screen.y, seen.z};
}

Vec3 Camera::worldToViewport(Vec3 point) const {
    return CameraView(*this).toViewport(point);
}
Vec3 Camera::worldToScreen(Vec3 point) const {
    return CameraView(*this).toScreen(point);
}
Vec3 Camera::screenToWorld(Vec3 pixel) const {
    const Vec2 half = ReachOf(*this, SlopeOf(*this), pixel.z);
    // Maps the viewport to -1 to 1: with a full viewport, pixel 960 of 1280 gives 0.5.
    const float x = (pixel.x / s_screen.x - viewport.x) / viewport.width * 2 - 1;
    const float y = (pixel.y / s_screen.y - viewport.y) / viewport.height * 2 - 1;
    return object().position() + rotate(object().rotation(), {x * half.x, y * half.y, pixel.z});
}
Ray Camera::screenPointToRay(Vec2 pixel) const {
    // Taking two points suits both projections. The ray starts on the near plane, so distances
    // along it count from there.
    const Vec3 near = screenToWorld({pixel.x, pixel.y, nearPlane}), far = screenToWorld({pixel.x, pixel.y, farPlane});
    return {near, normalize(far - near)};
}
bool Camera::sees(Vec3 point) const {
    const Vec3 seen = worldToViewport(point);
    return seen.z >= nearPlane && seen.z <= farPlane && seen.x >= 0 && seen.x <= 1 && seen.y >= 0 && seen.y <= 1;
}

static std::vector<Camera*> s_active;

void Camera::onEnable() {
    s_active.push_back(this);
}
void Camera::onDisable() {
    std::erase(s_active, this);
}

std::vector<Camera*> activeCameras() {
    std::vector<Camera*> cameras = s_active;
    // Stable, so cameras of equal depth stay in the order in which they were enabled.
    std::stable_sort(cameras.begin(), cameras.end(), [](auto* a, auto* b) { return a->depth < b->depth; });
    return cameras;
}

Camera* Camera::main() {
    const auto cameras = activeCameras();
    const auto named = std::find_if(cameras.begin(), cameras.end(),
                                    [](const Camera* camera) { return camera->object().name == "Main Camera"; });
    return named != cameras.end() ? *named : cameras.empty() ? nullptr : cameras.front();
}

}  // namespace engine

/*
 * Reports taps, drags and zoom changes on the guild-alliance map through events, and takes its
 * speeds from COMMON_GUILD_INFO. OnEnter sets the upper speeds, while SetDragPower and
 * SetZoomPower pick a value by depth. OnExit removes the listeners, so they must be added again
 * for the next visit.
 */
#include "world/camera/CameraComponent_GuildAlliance.h"

#include "data/tables/COMMON_GUILD_INFO.h"

namespace game {

void CameraComponent_GuildAlliance::SetDragPower(int depth) {
    const int powers[] = {COMMON_GUILD_INFO::CAMERA_DRAG_POWER_1, COMMON_GUILD_INFO::CAMERA_DRAG_POWER_2,
                          COMMON_GUILD_INFO::CAMERA_DRAG_POWER_3};
    // Depth counts from 1, so depth 2 takes powers[1]. Outside 1 to 3 the old value stays.
    if (depth >= 1 && depth <= 3) Tuning.moveMaxSpeed = static_cast<float>(powers[depth - 1]);
}
void CameraComponent_GuildAlliance::SetZoomPower(int depth) {
    const int powers[] = {COMMON_GUILD_INFO::CAMERA_ZOOM_POWER_1, COMMON_GUILD_INFO::CAMERA_ZOOM_POWER_2,
                          COMMON_GUILD_INFO::CAMERA_ZOOM_POWER_3};
    if (depth >= 1 && depth <= 3) Tuning.zoomAmount = static_cast<float>(powers[depth - 1]);
}

void CameraComponent_GuildAlliance::OnEnter() {
    Tuning.zoomMaxSpeed = static_cast<float>(COMMON_GUILD_INFO::CAMERA_ZOOM_MAX_SPEED);
    Tuning.maxDragSpeed = static_cast<float>(COMMON_GUILD_INFO::CAMERA_DRAG_MAX_SPEED);
}
void CameraComponent_GuildAlliance::OnExit() {
    OnZoomCB.clear();
    OnDragCB.clear();
    OnDragEndCB.clear();
    OnClickCB.clear();
    m_reportedZoom = 0;  // so that the zoom is reported on the next visit, too
}
bool CameraComponent_GuildAlliance::OnClick(const Ray& ray, unsigned layers) {
    const RayHit hit = castRay(ray, 2000, layers);
    if (!hit) return false;
    // The listeners of OnClickCB run before the message and may destroy the object, hence the Ref
    // and the check.
    const Ref<SceneObject> clicked = hit.object();
    OnClickCB();
    if (clicked) clicked->send("OnClick", hit);
    return true;
}
void CameraComponent_GuildAlliance::UpdateZoom(float zoom) {
    CamComponent::UpdateZoom(zoom);
    // Runs after the base class has moved the zoom, and stays silent while the value is the same.
    if (std::exchange(m_reportedZoom, CurZoom()) != CurZoom()) OnZoomCB(CurZoom());
}

}  // namespace game

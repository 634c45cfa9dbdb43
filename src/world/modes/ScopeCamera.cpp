/*
 * Two pairs of angles do the work: drags move the aim, within limits that a derived class sets,
 * and TurnToAim lets the weapon's angle follow by one smoothed step. LookAlong then turns the
 * object. Locks are numbered, so that only the latest one can end itself.
 */
#include "world/modes/ScopeCamera.h"

#include <cmath>

#include "engine/Frame.h"
#include "engine/PostEffects.h"
#include "world/camera/GameCameraController.h"

namespace game {

// Corrects by one turn at most: -10 becomes 350 and 365 becomes 5.
static float Wrapped(float degrees) {
    return degrees >= 360 ? degrees - 360 : degrees < 0 ? degrees + 360 : degrees;
}

ScopeCamera::ScopeCamera() {
    BasePos = {-1024, 30, -100};  // above the ways of the targets
    CamRotation = {0, 0, 0};
}
void ScopeCamera::awake() {
    CamComponent::awake();
    ModelRoot->setActive(false);
}
void ScopeCamera::OnEnter() {
    object().localPosition = {0, 0, 0};
    const Vec3 rotation = toEuler(object().localRotation);
    m_aim = m_angle = {rotation.x, rotation.y};
    m_isZoomIn = m_isAiming = false;
    SetLocked(false);
    // Outdates a LockWhile that is still pending, so that its late end does nothing.
    ++m_lock;
    SetFOV(MaxFOV);
    ShowVideo(false);
    ModelRoot->setActive(false);
}

// Aiming

bool ScopeCamera::OnPress(bool, const Ray&, unsigned) {
    // Only the first press since the last drag ended takes the aim from the weapon, which drops
    // the rest of an unfinished turn.
    if (!std::exchange(m_isAiming, true)) m_aim = m_angle;
    return false;
}
void ScopeCamera::OnDrag(bool, Vec2 pixels) {
    const Vec2 aim{std::remainder(m_aim.x, 360.0f), m_aim.y};  // slightly upwards is -1, not 359
    // At the default values, 10 pixels turn the aim by 3 degrees at 60 degrees of view, but by 1
    // at 20.
    SetAim(Limited(aim + Vec2{-pixels.y, pixels.x} * (rotSpeed * m_fov / MaxFOV)));
}
void ScopeCamera::SetAim(Vec2 aim) {
    m_aim = {Wrapped(aim.x), Wrapped(aim.y)};
}
float ScopeCamera::OffAim() const {
    const auto apart = [](float a, float b) { return std::abs(std::remainder(a - b, 360.0f)); };  // 359 is near 0
    return length(Vec2{apart(m_angle.x, m_aim.x), apart(m_angle.y, m_aim.y)});
}
void ScopeCamera::TurnToAim(float seconds) {
    if (OffAim() <= kArrived) return;
    for (int axis = 0; axis < 2; ++axis) {
        m_angle[axis] = Wrapped(smoothDampAngle(m_angle[axis], m_aim[axis], m_turnSpeed[axis], seconds,
                                                Tuning.maxDragSpeed, static_cast<float>(frame().delta)));
    }
}
void ScopeCamera::LookAlong(Vec2 angle) {
    object().localRotation = fromEuler({angle.x, angle.y, 0});
}

// Picture

void ScopeCamera::SetFOV(float degrees) {
    m_fov = degrees;
    for (Camera* const camera : Layers()) {
        if (camera) camera->fieldOfView = degrees;
    }
}
void ScopeCamera::ShowVideo(bool shown) const {
    auto& screen = C1->object().getOrAdd<PostEffects>().profile.colorGrading.videoScreen;
    screen.on = screen.infrared = shown;
}

void ScopeCamera::LockWhile(std::string_view state, float blendSeconds, const std::function<void()>& then) {
    SetLocked(true);
    const auto end = [this, then, lock = ++m_lock](bool) {
        if (lock != m_lock) return;
        SetLocked(false);
        then();
    };
    // If the state can't be played, the lock ends at once; otherwise the weapon would stay locked.
    if (!ModelAnimator->Play(state, blendSeconds, 0, {*this, end})) end(false);
}

}  // namespace game

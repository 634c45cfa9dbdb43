/*
 * Steers a scope whose line of sight is the smoothed angle towards the aim plus a small wandering
 * breath offset. UpdateCamera moves the breath on, turns towards the aim, applies the sum of both
 * and then eases the field of view towards its target. A shot marks the view as shaken and
 * unsettled, and clicks are refused until UpdateCamera finds it near its aim again. Zooming and
 * reloading run under LockWhile, and while the lock holds, clicks and zoom requests are ignored.
 */
#include "world/modes/CameraComponent_SniperView.h"

#include <algorithm>

#include "core/math/Random.h"
#include "engine/Frame.h"
#include "world/modes/MeshColliderApplyer.h"
#include "world/modes/SniperViewManager.h"
#include "world/sound/SoundManager.h"

namespace game {

enum ScopeSound : std::int64_t { ScopeLoop = 25001, ZoomIn = 25003, Reload = 25004, Shot = 25005 };

void CameraComponent_SniperView::OnEnter() {
    ScopeCamera::OnEnter();
    m_targetFOV = MaxFOV;
    m_isShaken = false;
    m_isSettled = true;
    // With a BreathSize of 0.3 and a buff of 0.25, the sway reaches 0.225 degrees.
    m_breath = BreathSize * (1 - SniperViewManager::BreathBuff());
    m_breathTarget = {RandomBetween(-m_breath, m_breath), m_breath, 0};
}

void CameraComponent_SniperView::OnExit() {
    SoundManager::Stop_SFX(ScopeLoop);
}

// Aiming

Vec2 CameraComponent_SniperView::Limited(Vec2 aim) const {
    return {std::clamp(aim.x, 0.1f, 45.0f), aim.y};
}
void CameraComponent_SniperView::SetFocusTarget(const SceneObject* target) {
    if (!target) return;
    const Vec3 direction = target->position() - object().position();
    // Standing exactly on the target leaves no direction to turn to, so the angles fall back to
    // zero.
    const Vec3 angles = length(direction) > 0 ? toEuler(lookRotation(direction)) : Vec3(0);
    SetAim({angles.x, angles.y});
}

void CameraComponent_SniperView::Breathe() {
    constexpr float kSeconds = 2, kMaxSpeed = 1;
    if (length(m_breathTarget - m_breathAngle) > kArrived) {
        // Holding the breath freezes the sway where it is, and it goes on from there afterwards.
        if (SniperViewManager::BREATH_HOLDING) return;
        m_breathAngle = smoothDamp(m_breathAngle, m_breathTarget, m_breathSpeed, kSeconds, kMaxSpeed,
                                   static_cast<float>(frame().delta));
        return;
    }
    const float pitch = RandomBetween(0.0f, m_breath);
    // The pitch changes sides each time: with m_breath 0.3, a target at pitch 0.2 is followed by
    // one between -0.3 and 0, with a yaw between -0.15 and 0.15.
    m_breathTarget = {m_breathTarget.x > 0 ? -pitch : pitch, RandomBetween(-m_breath, m_breath) / 2, 0};
}
void CameraComponent_SniperView::UpdateCamera(SceneObject&) {
    constexpr float kSettled = 0.5f;
    Breathe();
    TurnToAim(Tuning.moveSmoothTime * (m_isShaken ? 4 : 1));
    if (OffAim() <= kArrived) m_isShaken = false;
    // This limit is separate from the one that ends the slower, shaken turning.
    if (OffAim() < kSettled) m_isSettled = true;
    LookAlong(Angle() + Vec2{m_breathAngle.x, m_breathAngle.y});
    if (m_targetFOV == FOV()) return;
    SetFOV(smoothDamp(FOV(), m_targetFOV, m_zoomSpeed, Tuning.zoomSmoothTime, Tuning.zoomMaxSpeed,
                      static_cast<float>(frame().delta)));
}

// Shooting

bool CameraComponent_SniperView::OnClick(const Ray&, unsigned layers) {
    if (IsLocked() || !IsZoomIn() || !m_isSettled || layers != C1->cullingMask) return false;
    // The shot goes through the middle of the screen, wherever the finger was. ShotSniper is
    // called even with nothing loaded.
    if (SniperViewManager::GetBullets().loaded > 0) Fire(C1->screenPointToRay(screenSize() / 2.0f), layers);
    SniperViewManager::ShotSniper();
    return true;
}
void CameraComponent_SniperView::Fire(const Ray& ray, unsigned layers) {
    MeshColliderApplyer::Shoot(ray, layers);
    SoundManager::Play_SFX(Shot);
    m_isShaken = true;
    m_isSettled = false;
    // m_targetFOV stays as it was, so UpdateCamera eases this jump back.
    SetFOV(FOV() + 4);
    Kick({-3.5f, RandomBetween(-0.5f, 0.5f)});
    LookAlong(Angle());
}

// Zoom

void CameraComponent_SniperView::SetZoomInValue(float part) {
    m_targetFOV = lerp(SwitchingOutFOV, MinFOV, std::clamp(part, 0.0f, 1.0f));
}
void CameraComponent_SniperView::ZoomInOut(bool isZoomIn, const std::function<void()>& then) {
    if (IsLocked()) return;
    if (!isZoomIn) {
        Widen();
        if (then) then();
        LockWhile("attack_idle03", 0, [] {});
        return;
    }
    SoundManager::Play_SFX(ZoomIn);
    SoundManager::Play_SFX("sfx_ui_chaptermission_popup01", {.volume = 0.5f});
    LockWhile("attack_idle02", 0.2f, [this, then] {
        if (!active()) return;  // the view has been left
        SetZoomIn(true);
        // Setting both values makes the zoom jump at once instead of gliding.
        SetFOV(m_targetFOV = SwitchingOutFOV);
        onSwitched();
        if (then) then();
        SoundManager::Play_SFX(ScopeLoop);
        ModelRoot->setActive(false);
        ShowVideo(true);
    });
}
void CameraComponent_SniperView::Widen() {
    SetZoomIn(false);
    SetFOV(m_targetFOV = SwitchingZoomFOV);
    onSwitched();
    ShowVideo(false);
    ModelRoot->setActive(true);
    SoundManager::Stop_SFX(ScopeLoop);
}
void CameraComponent_SniperView::SniperReload(const std::function<void()>& then) {
    Widen();
    SoundManager::Play_SFX(Reload);
    LockWhile("reload01", 0, then);
}

}  // namespace game

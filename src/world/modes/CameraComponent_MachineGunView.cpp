/*
 * Raises, aims, fires and reloads a machine gun seen through its own camera. InitData sets the
 * rate of fire first and ZoomInOut raises the gun; OnPress then sets m_isShooting, and lateUpdate
 * turns that into shots. Raising, lowering and reloading lock the view, and what must follow them
 * runs in the function given to LockWhile. While the view is locked, presses start no fire and no
 * shots are made.
 */
#include "world/modes/CameraComponent_MachineGunView.h"

#include <algorithm>
#include <cmath>

#include "core/math/Random.h"
#include "engine/Frame.h"
#include "engine/Layers.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/MeshColliderApplyer.h"
#include "world/sound/SoundManager.h"

namespace game {

enum GunSound : std::int64_t { Raise = 25003, Raised = 26001, Reload = 26002 };
static constexpr unsigned kTargets = layerMask({"Unit", "C1"});  // bullets pass through everything else

void CameraComponent_MachineGunView::InitData(float shotsASecond) {
    // 10 shots a second make 0.1 seconds. A rate of 0 or less makes 0, which means a shot in every
    // frame while firing.
    m_delay = shotsASecond > 0 ? 1 / shotsASecond : 0;
    m_sinceShot = 0;
    m_isShooting = false;
    ModelRoot->setActive(true);
    ModelAnimator->Play("attackready_idle01");
    BulletAnimator->play("fx_territory_mg50_idle");
}
void CameraComponent_MachineGunView::CloseMachineGunView() {
    m_isShooting = false;
    ModelAnimator->Play("attack_idle00", 0.2f);
    BulletAnimator->play("fx_territory_mg50_idle");
    SetLocked(true);
    MachineGunViewManager::OnCheckPress(false, false);
}

void CameraComponent_MachineGunView::OnExit() {
    m_isShooting = false;
    SoundManager::Stop_SFX(Raised);
}

// Aiming

// The gun turns up to 45 degrees to each side, and as far down.
Vec2 CameraComponent_MachineGunView::Limited(Vec2 aim) const {
    // Brings the yaw to between -180 and 180 first, so that 350 counts as -10; clamped directly it
    // would become 45.
    const float yaw = std::remainder(aim.y, 360.0f);
    // The lower limit of 0.1 keeps the gun from pointing level or up.
    return {std::clamp(aim.x, 0.1f, 45.0f), std::clamp(yaw, -45.0f, 45.0f)};
}
void CameraComponent_MachineGunView::UpdateCamera(SceneObject&) {
    TurnToAim(Tuning.moveSmoothTime);
    LookAlong(Angle());
}

// Shooting

void CameraComponent_MachineGunView::ShowFiring(bool isFiring) {
    ModelAnimator->Play(isFiring ? "attack_idle01" : "attack_idle00", 0.2f);
    BulletAnimator->play(isFiring ? "fx_territory_mg50_attack" : "fx_territory_mg50_idle");
}
bool CameraComponent_MachineGunView::OnPress(bool isPressed, const Ray& ray, unsigned layers) {
    if (layers != C1->cullingMask) return false;  // this is called once for each camera
    ScopeCamera::OnPress(isPressed, ray, layers);
    if (!IsZoomIn()) return false;
    // A release during a lock still gets here and clears the flag, which is how MachineGunReload
    // knows afterwards that the finger is up.
    m_isShooting = isPressed && !IsLocked();
    if (IsLocked()) return false;
    ShowFiring(isPressed);
    MachineGunViewManager::OnCheckPress(isPressed, m_isShooting);
    return false;
}
void CameraComponent_MachineGunView::lateUpdate() {
    if (!m_isShooting || IsLocked()) return;
    // Time counts only while firing, and a frame either adds time or shoots: with a delay of 0.1
    // and frames of 0.04, three frames add up to 0.12 and the fourth shoots.
    if (m_sinceShot < m_delay) {
        m_sinceShot += static_cast<float>(frame().delta);
        return;
    }
    m_sinceShot = 0;
    const Vec2 astray{RandomBetween(-AttackRange, AttackRange),
                      RandomBetween(-AttackRange, AttackRange) + kAboveMiddle};
    MeshColliderApplyer::Shoot(C1->screenPointToRay(screenSize() / 2.0f + astray), kTargets);
    MachineGunViewManager::ShotMachinGun();
}
Vec3 CameraComponent_MachineGunView::GetShotMissileTargetPos() const {
    constexpr float kRange = 2000, kAhead = 1000;
    const Ray ray = C1->screenPointToRay(screenSize() / 2.0f + Vec2{0, kAboveMiddle});
    const RayHit hit = castRay(ray, kRange, kTargets);
    // Without a hit within 2000, a point 1000 in front of the camera takes its place.
    return hit ? hit.point : C1->object().position() + C1->object().forward() * kAhead;
}

// Raising, lowering, loading

void CameraComponent_MachineGunView::ZoomInOut(bool isRaised) {
    if (IsLocked()) return;
    if (!isRaised) {
        SetZoomIn(false);
        SetFOV(SwitchingOutFOV);
        ShowVideo(false);
        onSwitched();
        LockWhile("attack_out", 0, [this] {
            ModelAnimator->Play("attackready_idle01", 0.2f);
            SoundManager::Stop_SFX(Raised);
        });
        return;
    }
    SoundManager::Play_SFX(Raise);
    SoundManager::Play_SFX("sfx_ui_chaptermission_popup01", {.volume = 0.5f});
    // Two runs at once would both move the field of view.
    m_narrow.stop();
    m_narrow = run(Narrow());
    LockWhile("attack_in", 0.2f, [this] {
        if (!active()) return;  // the view has been left
        // Ends the narrowing wherever it has got to; the exact value is set below.
        m_narrow.stop();
        m_sinceShot = 0;
        SetZoomIn(true);
        SetFOV(SwitchingZoomFOV);
        ShowVideo(true);
        onSwitched();
        SoundManager::Play_SFX(Raised);
        ModelAnimator->Play("attack_idle00", 0.2f);
    });
}
Routine CameraComponent_MachineGunView::Narrow() {
    co_await seconds(0.4);
    while (FOV() != SwitchingZoomFOV) {
        SetFOV(smoothDamp(FOV(), SwitchingZoomFOV, m_zoomSpeed, Tuning.zoomSmoothTime, Tuning.zoomMaxSpeed,
                          static_cast<float>(frame().delta)));
        co_await nextFrame();
    }
}
void CameraComponent_MachineGunView::MachineGunReload(const std::function<void()>& then) {
    // The zoom flag stays as it was, so that the end of the reload knows which field of view to
    // restore.
    SetFOV(SwitchingOutFOV);
    onSwitched();
    SoundManager::Play_SFX(Reload);
    BulletAnimator->play("fx_territory_mg50_idle");
    // The function is captured by value, as the reference may be gone when the animation ends.
    LockWhile("attack_reload", 0, [this, then] {
        then();
        ShowFiring(m_isShooting);  // if a finger is still down, the gun fires on
        SetFOV(IsZoomIn() ? SwitchingZoomFOV : SwitchingOutFOV);
    });
}

}  // namespace game

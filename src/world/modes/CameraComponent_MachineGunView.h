// The view along the machine gun of the home base. Once the gun is raised it fires as long as a finger is down.
#pragma once
#include "engine/Animator.h"
#include "world/modes/ScopeCamera.h"

namespace game {

class CameraComponent_MachineGunView final : public ScopeCamera {
public:
    float AttackRange = 30;                           // pixels by which shots may go astray
    Bound<Animator> BulletAnimator{"Model/Bullets"};  // at its muzzle

    void InitData(float shotsASecond);  // shows the gun, lowered
    void CloseMachineGunView();         // the gun stops firing
    void ZoomInOut(bool isRaised);      // ignored while the gun is locked
    void MachineGunReload(const std::function<void()>& then);
    Vec3 GetShotMissileTargetPos() const;  // the target in the middle of the view, or a point far ahead

    void OnExit() override;
    bool OnPress(bool isPressed, const Ray& ray, unsigned layers) override;
    void UpdateCamera(SceneObject& root) override;
    void lateUpdate() override;

private:
    static constexpr float kAboveMiddle = 32;  // pixels
    Vec2 Limited(Vec2 aim) const override;
    Routine Narrow();
    void ShowFiring(bool isFiring);

    bool m_isShooting = false;
    float m_sinceShot = 0, m_delay = 0.1f, m_zoomSpeed = 0;
    RoutineHandle m_narrow;
};

}  // namespace game

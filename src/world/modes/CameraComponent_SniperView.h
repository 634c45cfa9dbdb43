// The view through the scope of the player's sniper. It sways with the sniper's breath, and kicks with each shot.
#pragma once
#include "world/modes/ScopeCamera.h"

namespace game {

class CameraComponent_SniperView final : public ScopeCamera {
public:
    float BreathSize = 0.3f;  // degrees

    void ZoomInOut(bool isZoomIn, const std::function<void()>& then = {});  // ignored while the rifle is locked
    void SetZoomInValue(float part);                                        // from 0 to 1, the strongest zoom
    void SetFocusTarget(const SceneObject* target);
    void SniperReload(const std::function<void()>& then);

    void OnEnter() override;
    void OnExit() override;
    bool OnClick(const Ray& ray, unsigned layers) override;
    void UpdateCamera(SceneObject& root) override;

private:
    Vec2 Limited(Vec2 aim) const override;  // the scope looks down on the base
    void Breathe();
    void Widen();
    void Fire(const Ray& ray, unsigned layers);

    float m_targetFOV = 60, m_zoomSpeed = 0;
    float m_breath = 0;
    Vec3 m_breathAngle{0, 0, 0}, m_breathTarget{0, 0, 0}, m_breathSpeed{0, 0, 0};
    bool m_isShaken = false, m_isSettled = true;
};

}  // namespace game

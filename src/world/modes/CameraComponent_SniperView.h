// Through the scope of the player's sniper: it sways with his breath, and kicks when he fires.
#pragma once
#include "world/modes/ScopeCamera.h"

namespace game {

class CameraComponent_SniperView final : public ScopeCamera {
public:
    float BreathSize = 0.3f;  // degrees

    void ZoomInOut(bool isZoomIn, const std::function<void()>& then = {});  // nothing while it is locked
    void SetZoomInValue(float part);                                        // 0 to 1: to the nearest picture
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

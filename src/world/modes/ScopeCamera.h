// The view along a weapon, which turns but doesn't move. A drag sets the aim, and the weapon follows it; the stronger
// the zoom, the finer the aim. Angles are in degrees: x down, y to the right.
#pragma once
#include "world/UnitAnimator.h"
#include "world/camera/CamComponent.h"

namespace game {

class ScopeCamera : public CamComponent {
public:
    float rotSpeed = 0.3f;  // degrees per pixel of drag at MaxFOV
    float MaxFOV = 60, MinFOV = 5;
    float SwitchingOutFOV = 20, SwitchingZoomFOV = 50;
    Bound<SceneObject> ModelRoot{"Model"};  // the weapon in the player's hands
    Bound<UnitAnimator> ModelAnimator{"Model"};
    Event<void()> onSwitched;  // after a change between the wide view and the aimed one

    bool IsZoomIn() const { return m_isZoomIn; }
    bool IsLocked() const { return m_isLocked; }  // while the weapon is raised, lowered or loaded
    float FOV() const { return m_fov; }
    Vec2 Aim() const { return m_aim; }      // where the weapon turns to
    Vec2 Angle() const { return m_angle; }  // where the weapon points now

    void OnEnter() override;
    bool OnClick(const Ray&, unsigned) override { return false; }
    bool OnPress(bool isPressed, const Ray& ray, unsigned layers) override;
    void OnDrag(bool isMultiTouch, Vec2 pixels) override;
    void OnDragEnd(bool) override { m_isAiming = false; }
    void UpdateZoom(float) override {}
    void StartZoom(float) override {}
    Vec3 MoveCamera(Vec2) const override { return Vec3(0); }
    Vec3 Inside(Vec3 position) const override { return position; }
    void awake() override;

protected:
    ScopeCamera();
    virtual Vec2 Limited(Vec2 aim) const = 0;

    static constexpr float kArrived = 0.01f;
    float OffAim() const;
    void TurnToAim(float seconds);  // one frame's step
    void LookAlong(Vec2 angle);
    void SetAim(Vec2 aim);
    void Kick(Vec2 degrees) { m_angle += degrees; }  // throws the weapon off its aim, to which it returns
    void SetFOV(float degrees);
    void SetZoomIn(bool isZoomIn) { m_isZoomIn = isZoomIn; }
    void ShowVideo(bool shown) const;  // shows the picture like an infrared monitor
    // Locks the weapon until its animation state has played.
    void LockWhile(std::string_view state, float blendSeconds, const std::function<void()>& then);
    void SetLocked(bool locked) { m_isLocked = locked; }

private:
    bool m_isZoomIn = false, m_isLocked = false, m_isAiming = false;
    float m_fov = 60;
    Vec2 m_aim{0, 0}, m_angle{0, 0}, m_turnSpeed{0, 0};
    int m_lock = 0;  // number of the latest LockWhile
};

}  // namespace game

// The view along a weapon: it stays where it is and turns. A drag says where to aim, and the weapon follows; the nearer
// the picture, the finer. Angles are degrees: down, and to the right.
#pragma once
#include "world/UnitAnimator.h"
#include "world/camera/CamComponent.h"

namespace game {

class ScopeCamera : public CamComponent {
public:
    float rotSpeed = 0.3f;  // degrees for a pixel of drag, in the widest picture
    float MaxFOV = 60, MinFOV = 5;
    float SwitchingOutFOV = 20, SwitchingZoomFOV = 50;
    Bound<SceneObject> ModelRoot{"Model"};  // the weapon in the player's hands
    Bound<UnitAnimator> ModelAnimator{"Model"};
    Event<void()> onSwitched;  // between a wide look and an aimed one

    bool IsZoomIn() const { return m_isZoomIn; }
    bool IsLocked() const { return m_isLocked; }  // it is being raised, lowered or loaded
    float FOV() const { return m_fov; }
    Vec2 Aim() const { return m_aim; }      // where it turns to
    Vec2 Angle() const { return m_angle; }  // where it is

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
    void TurnToAim(float seconds);  // a step
    void LookAlong(Vec2 angle);
    void SetAim(Vec2 aim);
    void Kick(Vec2 degrees) { m_angle += degrees; }  // off the aim, to which it returns
    void SetFOV(float degrees);
    void SetZoomIn(bool isZoomIn) { m_isZoomIn = isZoomIn; }
    void ShowVideo(bool shown) const;  // the picture as a monitor shows it, in infrared
    // Locked until the weapon's state has played.
    void LockWhile(std::string_view state, float blendSeconds, const std::function<void()>& then);
    void SetLocked(bool locked) { m_isLocked = locked; }

private:
    bool m_isZoomIn = false, m_isLocked = false, m_isAiming = false;
    float m_fov = 60;
    Vec2 m_aim{0, 0}, m_angle{0, 0}, m_turnSpeed{0, 0};
    int m_lock = 0;  // the latest
};

}  // namespace game

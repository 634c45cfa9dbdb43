// A view of the world: its cameras, how they move, and what a touch means there. It stands on the ground in the middle
// of what is seen, and its cameras look at it from the distance that is called zoom. One more is a class:
//     class CameraComponent_Earth final : public CamComponent {
//         void OnDrag(bool isMultiTouch, Vec2 pixels) override { … }
//     };
#pragma once
#include <array>

#include "engine/Bound.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Renderer.h"

namespace game {
using namespace engine;

struct CameraTuning {             // in seconds, units, and units a second
    float moveSmoothTime = 0.2f;  // of a move to a target
    float dragSmoothTime = 0.05f;
    float moveMaxSpeed = 1000;
    float dragFactor = 1;                             // how far the view follows a finger
    float zoomMin = 20, zoomMax = 100;                // at rest
    float zoomMinAdditive = 5, zoomMaxAdditive = 10;  // how far beyond a pinch may go
    float zoomAmount = 1;                             // for each step of a pinch or wheel
    float zoomSmoothTime = 0.2f;
    float zoomSlowSmoothTime = 0.4f;  // back from beyond the limits
    float zoomMaxSpeed = 1000;
    float forceRatio = 20;     // how far a fling goes
    float forceTimeRatio = 4;  // how soon it ends
    bool isReleasePT = false;  // it is as quick as the view was behind the finger, not as the finger was
    float maxDragSpeed = 1000;
    float stageStartFromZoom = 80, stageStartToZoom = 60, stageStartZoomTime = 1;
    Vec3 TargetPosOffset{0, 0, 0};  // of what a battle's view follows

    void PCSetting() {  // for a mouse instead of fingers
        moveSmoothTime = 0.1f;
        dragSmoothTime = 0.025f;
        zoomAmount = 30;
        forceRatio = 300;
        forceTimeRatio = 4;
        dragFactor = 0.33f;
    }
};

class CamComponent : public Component {
public:
    Bound<Camera> C0{"C0"}, C1{"C1"}, C4{"C4"};
    Bound<engine::Light> Light{"Light"};  // shines while the view is on

    CameraTuning Tuning;
    Vec3 BasePos{0, 0, 0}, BoundMin{0, 0, 0}, BoundMax{1024, 0, 1024};  // the last two from the first
    std::array<Vec3, 4> BoundBox{};  // corners in their order around it, from BasePos
    bool UseBoundBox = false;        // instead of the two
    Vec3 CamRotation{45, 45, 0};
    float CamFOV = 30;

    Vec3 TargetPos{0, 0, 0};
    Quat TargetRotation{1, 0, 0, 0};  // of a building's close-up
    float OwnZoomMin = 0;             // while a close-up sets its distance as the least; else 0
    Quat StartRotation{1, 0, 0, 0};
    bool IgnoreBoundControl = false;  // until it is left
    bool IsDirected = false;          // something else moves its cameras; until it is left

    virtual std::array<Camera*, 6> Layers() const { return {C0, C1, nullptr, nullptr, C4, nullptr}; }
    virtual Vec3 StartPos() const { return BasePos; }
    virtual void OnEnter() {}
    virtual void OnExit() {}

    // Whether the touch is used up; else the next lower camera is asked.
    virtual bool OnClick(const Ray& ray, unsigned layers);
    virtual bool OnDoubleClick(const Ray& /*ray*/, unsigned /*layers*/) { return false; }
    virtual bool OnPress(bool isPressed, const Ray& ray, unsigned layers);
    virtual void OnDrag(bool /*isMultiTouch*/, Vec2 /*pixels*/) {}
    virtual void OnDragEnd(bool /*isMultiTouch*/) {}
    virtual void OnScroll(float /*delta*/) {}

    virtual float ZoomAmount() const { return Tuning.zoomAmount; }
    virtual void UpdateZoom(float zoom);
    virtual void UpdateCamera(SceneObject& root);  // moves it towards its target
    virtual Vec3 MoveCamera(Vec2 pixels) const;    // how far a finger has moved on the ground
    virtual Vec3 Inside(Vec3 position) const;      // its bounds
    virtual void StartZoom(float fromZoom);        // the way in when a stage begins
    void SkipStartZoom() { m_startZoomEnd = 0; }
    void PlaceAt(float zoom);                                                      // at once
    Vec3 CameraPlace(float zoom) const { return C0->object().forward() * -zoom; }  // from the ground
    float CurrentZoom() const { return length(object().localPosition); }

    void Fling(Vec3 direction, float speed);
    void StopMoveForce(const SceneObject& root);
    void EndFling() { m_dragSpeed = 0; }  // it goes on to its target
    bool ForceMove() const { return m_dragSpeed > 0; }
    void SetSmoothTime(float moveSeconds, float zoomSeconds) {
        m_moveSmoothTime = moveSeconds;
        m_zoomSmoothTime = zoomSeconds;
    }
    void SetZoomSmoothTime(float seconds) { m_zoomSmoothTime = seconds; }

    void awake() override;

protected:
    // Sends the message to what the ray meets first.
    static RayHit Tell(std::string_view message, const Ray& ray, unsigned layers);

private:
    float m_moveSmoothTime = 0, m_zoomSmoothTime = 0;
    Vec3 m_moveSpeed{0, 0, 0}, m_zoomSpeed{0, 0, 0};
    Vec3 m_flingDirection{0, 0, 0};
    float m_dragSpeed = 0;  // how far ahead of the view a fling sets its target
    float m_startZoom = 0;
    double m_startZoomEnd = 0;
};

}  // namespace game

// A view of the world: its cameras, how they move, and what a touch means. The view stands on the ground in the middle
// of the screen, and its cameras look at it from a distance, which is called zoom. A new view is a class:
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

struct CameraTuning {             // in seconds, world units, and units per second
    float moveSmoothTime = 0.2f;  // of a move to a target
    float dragSmoothTime = 0.05f;
    float moveMaxSpeed = 1000;
    float dragFactor = 1;                             // how far the view follows a finger
    float zoomMin = 20, zoomMax = 100;                // limits of the zoom at rest
    float zoomMinAdditive = 5, zoomMaxAdditive = 10;  // how far a pinch may go beyond the limits
    float zoomAmount = 1;                             // for each step of a pinch or wheel
    float zoomSmoothTime = 0.2f;
    float zoomSlowSmoothTime = 0.4f;  // for the way back from beyond the limits
    float zoomMaxSpeed = 1000;
    float forceRatio = 20;     // how far a fling goes
    float forceTimeRatio = 4;  // how soon a fling ends
    bool isReleasePT = false;  // flings by the view's lag behind the finger, not by the finger's speed
    float maxDragSpeed = 1000;
    float stageStartFromZoom = 80, stageStartToZoom = 60, stageStartZoomTime = 1;
    Vec3 TargetPosOffset{0, 0, 0};  // added to the places that a battle's view follows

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
    Vec3 BasePos{0, 0, 0}, BoundMin{0, 0, 0}, BoundMax{1024, 0, 1024};  // the bounds are relative to BasePos
    std::array<Vec3, 4> BoundBox{};                                     // its corners in order, relative to BasePos
    bool UseBoundBox = false;                                           // instead of BoundMin and BoundMax
    Vec3 CamRotation{45, 45, 0};
    float CamFOV = 30;

    Vec3 TargetPos{0, 0, 0};
    Quat TargetRotation{1, 0, 0, 0};  // for a building's close-up
    float OwnZoomMin = 0;             // the usual zoomMin while a close-up has changed it; else 0
    Quat StartRotation{1, 0, 0, 0};
    bool IgnoreBoundControl = false;  // lets the view leave its bounds; reset when it is turned off
    bool IsDirected = false;          // something else moves its cameras; reset when it is turned off

    virtual std::array<Camera*, 6> Layers() const { return {C0, C1, nullptr, nullptr, C4, nullptr}; }
    virtual Vec3 StartPos() const { return BasePos; }
    virtual void OnEnter() {}
    virtual void OnExit() {}

    // These return whether the touch is used up. If not, the next lower camera is asked.
    virtual bool OnClick(const Ray& ray, unsigned layers);
    virtual bool OnDoubleClick(const Ray& /*ray*/, unsigned /*layers*/) { return false; }
    virtual bool OnPress(bool isPressed, const Ray& ray, unsigned layers);
    virtual void OnDrag(bool /*isMultiTouch*/, Vec2 /*pixels*/) {}
    virtual void OnDragEnd(bool /*isMultiTouch*/) {}
    virtual void OnScroll(float /*delta*/) {}

    virtual float ZoomAmount() const { return Tuning.zoomAmount; }
    virtual void UpdateZoom(float zoom);
    virtual void UpdateCamera(SceneObject& root);  // moves the view towards its target
    virtual Vec3 MoveCamera(Vec2 pixels) const;    // how far a finger has moved on the ground
    virtual Vec3 Inside(Vec3 position) const;      // the nearest position within the bounds
    virtual void StartZoom(float fromZoom);        // zooms in when a stage begins
    void SkipStartZoom() { m_startZoomEnd = 0; }
    void PlaceAt(float zoom);                                                      // at once
    Vec3 CameraPlace(float zoom) const { return C0->object().forward() * -zoom; }  // relative to the ground
    float CurrentZoom() const { return length(object().localPosition); }

    void Fling(Vec3 direction, float speed);
    void StopMoveForce(const SceneObject& root);
    void EndFling() { m_dragSpeed = 0; }  // the view still moves on to its target
    bool ForceMove() const { return m_dragSpeed > 0; }
    void SetSmoothTime(float moveSeconds, float zoomSeconds) {
        m_moveSmoothTime = moveSeconds;
        m_zoomSmoothTime = zoomSeconds;
    }
    void SetZoomSmoothTime(float seconds) { m_zoomSmoothTime = seconds; }

    void awake() override;

protected:
    // Sends the message to the first object that the ray hits.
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

/*
 * Casts rays to find what a finger touches on the field map and sends the object found a message.
 * While icons are shown, OnClick remembers a tapped object with its place and time, and
 * OnDoubleClick takes that memory to decide where to fly. UpdateZoom lets the base class zoom
 * first and then reports the result through onCurZoom if it differs from the last one.
 */
#include "world/camera/CamComponent_Seamless.h"

#include "core/Windows.h"
#include "core/content/Defines.h"
#include "engine/Frame.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"

namespace game {

static constexpr float kRayLength = 2000;
static constexpr double kDoubleClick = 0.5;

// Objects on higher layers are tapped first, and water never.
bool CamComponent_Seamless::OnClick(const Ray& ray, unsigned layers) {
    bool isHit = false;
    for (int layer = 31; layer >= 0; --layer) {
        // One ray for each visible layer, so the layer's number decides and not the distance.
        const RayHit hit = layers >> layer & 1 ? castRay(ray, kRayLength, 1u << layer) : RayHit();
        if (!hit) continue;
        // Set before water is skipped, so a tap that meets nothing but water still counts as a
        // hit.
        isHit = true;
        SceneObject& object = hit.object();
        if (object.tag == Defines::TAG_PlateCollition) Windows::BringMainMenuBack();
        if (object.tag == Defines::TAG_SmartWater) continue;
        // A remembered object isn't replaced by later taps; it stays until OnDoubleClick takes it
        // or the object is gone.
        if (ShowsIcons && !m_clicked) {
            m_clicked = object;
            m_clickedPoint = hit.point;
            m_clickTime = frame().realTime;
        }
        object.send("OnClick", hit);
        break;
    }
    return isHit;
}

// While the map shows icons, a double click flies down to the tapped place.
bool CamComponent_Seamless::OnDoubleClick(const Ray& ray, unsigned layers) {
    if (!ShowsIcons) return true;
    const auto fly = [&](Vec3 place) {
        GameCameraController::SetTargetPos(place, {.height = HeightCorrection::CALCULATE});
        GameCameraController::SetTargetZoom(Tuning.stageStartToZoom);
    };
    // Emptied in any case, so that the next tap can be remembered. A tap at 10.0 s and a double
    // click at 10.3 s use the remembered object; at 10.6 s it is too old, and a new ray decides.
    const Ref<SceneObject> clicked = std::exchange(m_clicked, nullptr);
    if (clicked && frame().realTime - m_clickTime < kDoubleClick) {
        // The position of a plate or the ground says little about where the finger was, so the
        // tapped point is used for them.
        const bool isWide = clicked->tag == Defines::TAG_PlateCollition || clicked->layer == Defines::LAYER_Ground;
        fly(isWide ? m_clickedPoint : clicked->position());
    } else if (const RayHit hit = castRay(ray, kRayLength, layers)) {
        fly(hit.point);
    }
    return true;
}

// The object that was pressed also gets the release, wherever the finger is by then.
bool CamComponent_Seamless::OnPress(bool isPressed, const Ray& ray, unsigned layers) {
    const Ref<SceneObject> pressed = std::exchange(m_pressed, nullptr);
    if (!isPressed && pressed) return pressed->send("OnPress", false), true;
    const RayHit hit = castRay(ray, kRayLength, layers);
    if (!hit) return false;
    if (isPressed) m_pressed = hit.object();
    hit.object().send("OnPress", isPressed);
    return true;
}

void CamComponent_Seamless::OnDrag(bool, Vec2) {
    if (WorldPlates* const plates = WorldPlates::Instance()) plates->CloseFieldObjectMenu();
    GameCameraController::TroopObjID = {};
}

void CamComponent_Seamless::UpdateZoom(float zoom) {
    CamComponent::UpdateZoom(zoom);
    // exchange returns the zoom reported before, so this compares old with new.
    if (std::exchange(m_reportedZoom, CurZoom()) != CurZoom()) onCurZoom(CurZoom());
}

}  // namespace game

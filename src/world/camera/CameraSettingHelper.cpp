/*
 * Carries a camera's place into its view's settings and back. Apply and Load both go through
 * CheckHierarchySetting first and change nothing unless it returns Usable. They mirror each other:
 * Apply finds the ground point ahead of the camera and stores it with distance and rotation, and
 * Load goes back from that point to a position.
 */
#include "world/camera/CameraSettingHelper.h"

#include "app/GameMain.h"
#include "engine/Named.h"
#include "world/camera/CamComponent_Battle.h"
#include "world/camera/CamComponent_Territory.h"
#include "world/camera/CameraMathHelper.h"

namespace game {

// Returns the first problem found. The order matters, as later checks use the parent and the view
// that earlier ones made sure of.
CameraSettingHelper::Setup CameraSettingHelper::CheckHierarchySetting() const {
    using enum Setup;
    if (GameMain::ValidInstance()) return GameRuns;
    if (object().name != "C1") return NotC1;
    const SceneObject* const parent = object().parent();
    if (!parent) return NoParent;
    const auto* const view = parent->get<CamComponent>();
    const auto* const battle = dynamic_cast<const CamComponent_Battle*>(view);
    const bool isTerritory = dynamic_cast<const CamComponent_Territory*>(view) ||
                             parent->name.find("CameraComponentTerritory") != std::string::npos;
    if (!battle && !isTerritory) return OtherView;
    // Reached without a view only if the parent's name alone made it count as the territory's.
    if (!view) return NoView;
    if (parent->localPosition != Vec3(0)) return ViewMoved;
    if (view->Tuning.stageStartToZoom < view->Tuning.zoomMin) return StartsTooNear;
    if (view->Tuning.stageStartFromZoom > view->Tuning.zoomMax) return StartsTooFar;
    // The territory ignores CamIdx. A battle with 3 cameras takes 0 to 2.
    const bool isKnown = !battle || (CamIdx >= 0 && std::cmp_less(CamIdx.value, battle->Cameras.size()));
    return isKnown ? Usable : NoSuchCamera;
}

bool CameraSettingHelper::Apply() {
    if (CheckHierarchySetting() != Setup::Usable) return false;
    auto& view = *object().parent()->get<CamComponent>();
    // Has to be worked out before the position is reset at the end.
    const Vec3 ground = CameraMathHelper::CalcGroundPos(object().forward(), object().localPosition);
    const float distance = length(ground - object().localPosition);
    const Vec3 base = ground + CameraMathHelper::CalcAccumPos(view.object()), turn = toEuler(object().localRotation);
    if (auto* const battle = dynamic_cast<CamComponent_Battle*>(&view)) {
        auto& camera = battle->Cameras[static_cast<std::size_t>(CamIdx.value)];
        camera.targetDistance = distance;
        camera.BasePosition = base;
        camera.CamRotation = turn;
    } else {
        view.CamFOV = view.C1->fieldOfView;
        view.BasePos = base;
        view.CamRotation = turn;
        view.Tuning.stageStartToZoom = distance;
    }
    object().localPosition = {0, 0, 0};
    return true;
}

bool CameraSettingHelper::Load() {
    if (CheckHierarchySetting() != Setup::Usable) return false;
    auto& view = *object().parent()->get<CamComponent>();
    float distance = view.Tuning.stageStartToZoom;
    Vec3 aside{0, 0, 0};
    if (auto* const battle = dynamic_cast<CamComponent_Battle*>(&view)) {
        const auto& camera = battle->Cameras[static_cast<std::size_t>(CamIdx.value)];
        distance = camera.targetDistance;
        aside = battle->CamOffsetPos;
        view.BasePos = camera.BasePosition;
        view.BoundMin = camera.Bound_Min;
        view.BoundMax = camera.Bound_Max;
        view.CamRotation = camera.CamRotation;
        view.CamFOV = camera.camFOV;
    }
    view.C1->fieldOfView = view.CamFOV;
    object().localRotation = fromEuler(view.CamRotation);
    // Takes off what Apply added, so that the stored base leads back to the same ground point.
    const Vec3 ground = view.BasePos - CameraMathHelper::CalcAccumPos(view.object());
    object().localPosition = CameraMathHelper::CalcRealPos(object().forward(), ground, distance) + aside;
    return true;
}

static const Named<CameraSettingHelper> s_named;

}  // namespace game

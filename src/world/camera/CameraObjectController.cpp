/*
 * Glides the current view towards an object and back again. ZoomIn and ZoomOut set the zoom limit
 * and then call Glide, which starts a tween over the view, its cameras and the root above them.
 * The view counts as directed while the tween runs, and Cancel ends that, both at the natural end
 * and before a new glide.
 */
#include "world/camera/CameraObjectController.h"

#include "core/GameFlow.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "world/camera/CamComponent.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/TerritoryFocus.h"

namespace game {
using namespace engine;

void CameraObjectController::ZoomIn(Vec3 position, const Quat& rotation) {
    CamComponent* const view = GameCameraController::CurCamComponet();
    if (!view) return;
    Cancel();
    const float distance = length(GameCameraController::GetTargetPos() - position);
    // Stored only once, with 0 for nothing stored. If the limit is 30 and two calls come in a row
    // with distances 12 and 8, the 30 is kept, and ZoomOut restores it.
    if (view->OwnZoomMin == 0) view->OwnZoomMin = view->Tuning.zoomMin;
    // Lowered or raised before the zoom is requested, so that the distance agrees with the limit.
    view->Tuning.zoomMin = distance;
    GameCameraController::SetTargetZoom(distance);
    view->TargetRotation = rotation;
    const bool isAtHome = GameFlow::IsAt(StageType::StageTerritory);  // elsewhere the view only turns and comes closer
    const Vec3 middle = GameCameraController::CamGroundPosition();
    Glide(true, isAtHome ? Util::GetCalculatedFocusPosition(position) - middle : Vec3(0), rotation);
}
void CameraObjectController::ZoomOut() {
    CamComponent* const view = GameCameraController::CurCamComponet();
    if (!view) return;
    Cancel();
    // Leaves 0 behind, so a ZoomOut without a ZoomIn doesn't touch the limit.
    if (const float own = std::exchange(view->OwnZoomMin, 0.0f)) view->Tuning.zoomMin = own;
    Glide(false, Vec3(0), view->TargetRotation);
}

// Each step is reported as a change of the zoom, so that plates turn with the view.
void CameraObjectController::Glide(bool isIn, Vec3 aside, const Quat& rotation) {
    const auto curve = USE_DT ? std::optional<Curve>(isIn ? ZoomInCurve : ZoomOutCurve) : std::nullopt;
    const float seconds = curve ? (isIn ? CurveInTime : CurveOutTime) : (isIn ? ZoomInTime : ZoomOutTime);
    const Ref<CamComponent> view = GameCameraController::CurCamComponet();
    // Reads the target zoom, so ZoomIn has to set it before it calls Glide.
    const float zoom = GameCameraController::Zoom().target;
    const Vec3 placeBefore = view->object().localPosition, place = view->CameraPlace(zoom);
    SceneObject& root = GameCameraController::LocalMoveRoot();
    // Starts from the present state, so a glide that interrupts another one continues from where
    // that one stopped.
    const Vec3 asideBefore = root.localPosition;
    std::array<Quat, 6> turnsBefore;
    const auto cameras = view->Layers();
    for (std::size_t i = 1; i < cameras.size(); ++i) {
        if (cameras[i]) turnsBefore[i] = cameras[i]->object().rotation();
    }
    view->IsDirected = true;
    // Runs in later frames, so all but the root is copied.
    const auto apply = [=, &root](float part) {
        if (!view || view.get() != GameCameraController::CurCamComponet()) return;  // the next view has its own place
        if (curve) part = curve->at(part);
        root.localPosition = lerp(asideBefore, aside, part);
        view->object().localPosition = lerp(placeBefore, place, part);
        const auto layers = view->Layers();
        for (std::size_t i = 1; i < layers.size(); ++i) {  // C0 isn't turned: it still tells where the view looks
            if (layers[i]) layers[i]->object().setRotation(slerp(turnsBefore[i], rotation, part));
        }
        GameCameraController::onChangeZoom(zoom);
    };
    // A curve already shapes the progress in apply, so the tween itself must then be linear.
    m_tween = tween(seconds, apply, &view->object()).ease(curve ? Ease::Linear : Ease::OutSine);
    m_tween.onComplete({this, &CameraObjectController::Cancel});
}
void CameraObjectController::Cancel() {
    Tween running = std::exchange(m_tween, {});
    // With no glide of its own running, IsDirected is left alone, as something else may have set
    // it.
    if (!running.id()) return;
    running.cancel();
    if (CamComponent* const view = GameCameraController::CurCamComponet()) view->IsDirected = false;
}

static const Named<CameraObjectController> s_named;

}  // namespace game

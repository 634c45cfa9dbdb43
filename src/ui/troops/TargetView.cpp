/*
 * Borrows the world camera for as long as a window is open. The constructor hides the window's HUD
 * group, stores the current camera with its zoom, limits and place, and starts a move to the
 * target. The end of that move sets a shared flag, and only then does Follow() begin to steer. The
 * destructor shows the HUD group again and puts the stored values back.
 */
#include "ui/troops/TargetView.h"

#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WorldGUIManager.h"
#include "world/IWorldObjUI.h"
#include "world/WorldObjectManager.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/field/SeamlessManager.h"

namespace game {

static constexpr float kZoom = 13, kZoomSpeed = 3, kZoomSeconds = 1;

static void ZoomIn() {
    GameCameraController::SetTargetZoom(kZoom);
    if (CamComponent* const view = GameCameraController::CurCamComponet()) {
        view->Tuning.zoomMaxSpeed = kZoomSpeed;
        view->SetZoomSmoothTime(kZoomSeconds);
    }
}

TargetView::TargetView(const GUIDisplay& window, const ObjID& target, const ObjID& followed)
    : m_window(window.PrefabID()), m_followed(followed) {
    GUIScene::Instance()->HideHUDGroup(m_window);
    GUIScene::WorldGUIManager()->CloseFieldObjectMenu();
    GameCameraController::TroopObjID = {};
    CamComponent* const view = GameCameraController::CurCamComponet();
    // Without a camera m_camera stays empty, so the destructor only brings the HUD group back.
    if (!view) return;
    m_camera = Ref<Component>(*view);
    m_before = {GameCameraController::Zoom().target, view->Tuning.zoomMin, view->Tuning.zoomMaxSpeed,
                GameCameraController::GetTargetPos()};

    // Starts from the present place: a target that neither the world nor the field data knows
    // leaves the camera where it is, but it still zooms in there.
    Vec3 place = m_before.place;
    const IWorldObjUI* const object = WorldObjectManager::FindWorldObject(target);
    if (target.Category() == EnumCategory::District) {
        if (!object) return;
        place = object->MovingPlace();
    } else {
        if (!dynamic_cast<const CamComponent_Seamless*>(view)) return;  // the target can't be seen from the home base
        // ZoomIn() asks for this same distance, so the camera's lower limit has to allow it.
        view->Tuning.zoomMin = kZoom;
        if (object) {
            place = SeamlessManager::CameraFocus(target, object->MovingPlace());
        } else if (const auto known = Field::FieldObjectContainer().GetData(target)) {
            place = SeamlessManager::CameraFocus(target, {float(known->PosX), 0, float(known->PosY)});
        }
    }
    // Holds its own share of the flag instead of this, so the flag still exists if the move ends
    // after the view is gone.
    const auto arrive = [hasArrived = m_hasArrived] {
        *hasArrived = true;
        ZoomIn();
    };
    GameCameraController::SetTargetPos(place, {.height = HeightCorrection::CALCULATE, .onEnd = arrive});
}

void TargetView::Follow() {
    constexpr float kSmoothSeconds = 0.5f;
    if (!*m_hasArrived || m_followed.IsEmpty()) return;
    if (const IWorldObjUI* const march = WorldObjectManager::FindWorldObject(m_followed)) {
        GameCameraController::SetTargetPos(march->MovingPlace(), {.seconds = kSmoothSeconds});
    }
}

TargetView::~TargetView() {
    if (GUIScene* const scene = GUIScene::Instance()) scene->ShowHUDGroup(m_window);
    auto* const view = static_cast<CamComponent*>(m_camera.get());
    if (!view) return;
    // The limits belong to the stored camera and go back to it even if another one is active. Zoom
    // and place go through the controller, so they are only restored while the stored camera is
    // the current one.
    view->Tuning.zoomMin = m_before.minZoom;
    view->Tuning.zoomMaxSpeed = m_before.maxZoomSpeed;
    if (view != GameCameraController::CurCamComponet()) return;  // the player is somewhere else by now
    GameCameraController::SetTargetZoom(m_before.zoom);
    GameCameraController::SetTargetPos(m_before.place, {.height = HeightCorrection::CALCULATE});
}

}  // namespace game

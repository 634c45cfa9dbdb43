/*
 * Copies the camera's rotation to the object, and leaves the object as it is if no camera is
 * found.
 */
#include "world/field/LODBillboard.h"

#include "engine/Named.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"

namespace game {

void LODBillboard::start() {
    const bool isInField = dynamic_cast<CamComponent_Seamless*>(GameCameraController::CurCamComponet());
    const Camera* const camera = cam ? cam.get() : isInField ? GameCameraController::GetCurrentCamera() : nullptr;
    if (!camera) return;
    // The parent's own turn would add to the local rotation set below, so it is cleared first.
    if (SceneObject* const parent = object().parent()) parent->localRotation = Quat(1, 0, 0, 0);
    object().localRotation = camera->object().rotation();
}

static const Named<LODBillboard> s_named;

}  // namespace game

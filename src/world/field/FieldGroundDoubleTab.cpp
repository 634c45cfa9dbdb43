/*
 * Gives the spot a collider at the start and waits for a click, which sends the camera to it at
 * the smallest zoom value and then destroys the object.
 */
#include "world/field/FieldGroundDoubleTab.h"

#include "engine/Collider.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/field/SeamlessManager.h"

namespace game {

void FieldGroundDoubleTab::describe(Class<FieldGroundDoubleTab>& c) {
    c.message<&FieldGroundDoubleTab::OnClick>("OnClick");
}
void FieldGroundDoubleTab::start() {
    // At level 3 a ColliderSize of 10 makes a side of 30. Later changes of the level don't resize
    // it.
    const float size = ColliderSize * static_cast<float>(SeamlessManager::ObjectShowLevel());
    object().add<BoxCollider>().size = {size, 1, size};
}
void FieldGroundDoubleTab::OnClick() {
    // With another camera component the click does nothing and the spot remains.
    if (!dynamic_cast<CamComponent_Seamless*>(GameCameraController::CurCamComponet())) return;
    GameCameraController::SetTargetPos(object().position(), {.height = HeightCorrection::CALCULATE});
    GameCameraController::SetTargetZoom(GameCameraController::Zoom().min);
    destroy(object());
}

static const Named<FieldGroundDoubleTab> s_named;

}  // namespace game

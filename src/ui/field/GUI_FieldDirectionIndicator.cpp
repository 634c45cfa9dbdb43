/*
 * Tests on every fixed update whether the player's base lies inside the viewport of the field
 * camera, and shows the arrow and the distance only while it doesn't. The base's position is
 * projected twice: into the viewport for that test, and onto the screen for the arrow's angle. A
 * touch on the button sets the camera's target to the base.
 */
#include "ui/field/GUI_FieldDirectionIndicator.h"

#include <cmath>
#include <numbers>

#include "core/GameFlow.h"
#include "engine/Camera.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "ui/controls/Controls.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "world/camera/GameCameraController.h"

namespace game {

void GUI_FieldDirectionIndicator::OnBuilt() {
    BindControlEvent(btn_GotoBase, &GUI_FieldDirectionIndicator::OnClickGotoBase);
}

void GUI_FieldDirectionIndicator::fixedUpdate() {
    const Camera* const view =
        GameFlow::IsAt(StageType::StageField) ? GameCameraController::GetCamera(CameraLayerType::C1) : nullptr;
    const Camera* const screen =
        GuiScene() && GuiScene()->Workspace() ? GuiScene()->Workspace()->m_mainCamera : nullptr;
    const auto x = static_cast<float>(User::Instance().PosX), y = static_cast<float>(User::Instance().PosY);
    const Vec3 base{x + pivotOffset, 0, y + pivotOffset};
    const Vec3 seen = view ? view->worldToViewport(base) : Vec3();
    const bool isSeen = seen.x >= 0 && seen.x <= 1 && seen.y >= 0 && seen.y <= 1;
    const bool isShown = view && screen && !isSeen;
    // Off the field stage view is null, which also ends up here and hides the arrow.
    if (parent->activeSelf() != isShown) parent->setActive(isShown);
    if (!isShown) return;

    const Vec3 here = GameCameraController::CamGroundPosition();
    // Counted from whole cells: a base at (10, 10) seen from (13.7, 14.2) gives hypot(3, 4), so 5.
    lbl_Distance->text = std::to_string(static_cast<int>(std::hypot(x - std::trunc(here.x), y - std::trunc(here.z))));
    Vec3 target = view->worldToScreen(base);
    if (target.z < 0) target = target * -1.f;  // behind the camera
    const Vec3 from = screen->worldToScreen(parent->position());
    // atan2 gets x first, so the angle is measured from straight up: a base directly to the right
    // gives -90, a quarter turn clockwise.
    const float angle = -std::atan2(target.x - from.x, target.y - from.y) * 180 / std::numbers::pi_v<float>;
    spr_Arrow->object().localRotation = fromEuler({0, 0, angle});
}

void GUI_FieldDirectionIndicator::OnClickGotoBase() {
    const User& me = User::Instance();
    GameCameraController::SetTargetPos({static_cast<float>(me.PosX) + 0.5f, 0, static_cast<float>(me.PosY) + 0.5f});
}

static const Named<GUI_FieldDirectionIndicator> s_named;

}  // namespace game

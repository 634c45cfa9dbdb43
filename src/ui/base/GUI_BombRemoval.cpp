/*
 * Lets the player cut one wire, once, sends the bomb's id to the server and plays the light
 * animation that fits the answer. Control runs from a wire button through Cut to the request, then
 * from the result event through ShowResult to Finish, which reports and closes. Opening hides the
 * HUD and the world plates and holds the camera, and OnClosed takes these back however the window
 * ends.
 */
#include "ui/base/GUI_BombRemoval.h"

#include "core/scene/AnimatorExtension.h"
#include "data/tables/COMMON_TERRITORY_EMOTION.h"
#include "engine/Named.h"
#include "requests/Base.h"
#include "ui/controls/Controls.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WorldGUIManager.h"
#include "world/camera/GameCameraController.h"

namespace game {

void GUI_BombRemoval::OnBuilt() {
    using Me = GUI_BombRemoval;
    TakeParam(m_param);
    BindControlEvent(btn_RedLine, &Me::OnCutRed);
    BindControlEvent(btn_YellowLine, &Me::OnCutYellow);
    ReceiveGameEvent(&Me::OnResult);
}

void GUI_BombRemoval::OnOpened(const Param&) {
    m_isCut = false;
    Show(btn_RedLine, true);
    Show(btn_YellowLine, true);
    Show(spr_RedLine, false);
    Show(spr_YellowLine, false);
    GuiScene()->HideHUDGroup(PrefabID(), true);
    ShowWorldPlates(false);
    const float aside = COMMON_TERRITORY_EMOTION::BOMB_CAMERA_ADJUST;
    GameCameraController::SetTargetPos(GameCameraController::GetTargetPos() + Vec3(aside, 0, -aside),
                                       {.seconds = COMMON_TERRITORY_EMOTION::BOMB_CAMERA_ADJUST_SPEED, .lock = true});
    m_held.emplace(std::initializer_list{Hold::Camera});
    anim_Bomb->play("fx_ui_bombremoval_idle");
    anim_BombLight->play("fx_ui_bombremoval_light_idle");
}
void GUI_BombRemoval::ShowWorldPlates(bool shown) {
    for (GUIDisplayBase* const plate : GUIScene::WorldGUIManager()->OpenedDisplays()) plate->Show(shown);
}

void GUI_BombRemoval::OnCutRed() {
    if (m_isCut) return;
    Show(btn_RedLine, false);
    Show(spr_RedLine, true);
    Cut("fx_ui_bombremoval_left");
}
void GUI_BombRemoval::OnCutYellow() {
    if (m_isCut) return;
    Show(btn_YellowLine, false);
    Show(spr_YellowLine, true);
    Cut("fx_ui_bombremoval_right");
}
void GUI_BombRemoval::Cut(std::string_view animation) {
    m_isCut = true;
    anim_Bomb->play(animation);
    // The request names the bomb but not the wire. Without an id, or if the send call returns
    // false, no answer is awaited and the window ends with an empty outcome.
    if (m_param.UnitID.IsEmpty() || !SendHandle::SendGS_BOMB_REMOVAL_RESULT_REQ(m_param.UnitID)) Finish({});
}

void GUI_BombRemoval::OnResult(const Outcome& outcome) {
    if (outcome.objID.IsEmpty()) return Finish({});
    // Also bars a cut when the result comes before the player has touched a wire.
    m_isCut = true;
    run(ShowResult(outcome));
}
// The outcome is taken by value, because the coroutine still needs it after co_await, when the
// caller's reference may be gone.
Routine GUI_BombRemoval::ShowResult(Outcome outcome) {
    co_await Play(anim_BombLight, outcome.result ? "fx_ui_bombremoval_light_success" : "fx_ui_bombremoval_light_fail");
    Finish(outcome);
}
void GUI_BombRemoval::Finish(const Outcome& outcome) {
    // The callback is emptied before it is called, so whichever of Finish and OnClosed comes first
    // reports, and the other finds nothing to call.
    if (const auto tell = std::exchange(m_param.onRemoved, nullptr)) tell(outcome);
    Close();
}
void GUI_BombRemoval::OnClosed(bool) {
    if (const auto tell = std::exchange(m_param.onRemoved, nullptr)) tell({});  // the window was closed from outside
    GuiScene()->ShowHUDGroup(PrefabID(), true);
    ShowWorldPlates(true);
    m_held.reset();
}

static const Named<GUI_BombRemoval> s_named;

}  // namespace game

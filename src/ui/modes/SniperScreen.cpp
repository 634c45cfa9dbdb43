/*
 * Passes the events of sniper mode on to GUI_Sniper, so the world code needn't know the window.
 * Events that arrive while it isn't open are dropped. Open and Close also switch the workspace's
 * dummy drag camera, so the two must be used as a pair.
 */
#include "world/modes/SniperScreen.h"

#include "core/Windows.h"
#include "ui/events/GUI_WriteinfoPopup.h"
#include "ui/modes/GUI_Sniper.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "world/modes/SniperViewManager.h"

namespace game {

static GUI_Sniper* Window() {
    GUIScene* const scene = GUIScene::Instance();
    GUI_Sniper* const window = scene ? scene->GetDisplay<GUI_Sniper>() : nullptr;
    // A window that exists but isn't open counts as none, so callers need a single null test.
    return window && window->IsOpened() ? window : nullptr;
}
static void TakeDrags(bool areTaken) {
    const GUIScene* const scene = GUIScene::Instance();
    if (scene && scene->Workspace()) scene->Workspace()->TurnOnDummyDragCamera(areTaken);
}

void SniperScreen::Open() {
    // The prefix picks the free function; the plain name would find this method.
    game::Open<GUI_Sniper>();
    TakeDrags(true);
}
void SniperScreen::Close() {
    Windows::Close("GUI_Sniper");
    TakeDrags(false);
}
void SniperScreen::ShowHit(const SniperHit& hit, bool isLast) {
    GUI_Sniper* const window = Window();
    if (!window) return;
    if (!hit.isDead) return window->ShotTarget();
    // The kill goes first, so that the window knows of it before the notice that no target is
    // left.
    window->KillTarget(hit);
    if (isLast) window->TargetAnnihilation(static_cast<std::int64_t>(hit.unit.KIND()));
}
void SniperScreen::ShowHunt() {
    if (GUI_Sniper* const window = Window()) window->HuntingToSniperMode();
}
void SniperScreen::ShowEmptyGun() {
    if (GUI_Sniper* const window = Window()) window->ShotBullet();
}
bool SniperScreen::CheckReload() {
    return Window() && Window()->CheckReload();
}
void SniperScreen::AskForReview() {
    GUI_WriteinfoPopup::OpenReview(GUI_WriteinfoPopup::STEP_04);
}

}  // namespace game

/*
 * When the order menu closes, brings back the sniper view's head-up display, but only in the home
 * territory, with no title bar open and outside full-screen mode.
 */
#include "ui/hud/GUI_HUDWorldObjectMenu.h"

#include "core/GameFlow.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/system/GUIScene.h"
#include "world/modes/SniperViewManager.h"

namespace game {

void GUI_HUDWorldObjectMenu::OnClosed(bool forced) {
    GUI_HUDObjectMenu::OnClosed(forced);
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const title = scene->GetDisplay<GUI_WindowTitleMenuBar>();
    const bool atHome = GameFlow::IsAt(StageType::StageTerritory);
    // A title bar that does not exist counts as closed.
    if (atHome && !(title && title->IsOpened()) && !scene->FullScreenMode())
        SniperViewManager::Tween_OpenSniperHeadup();
}

static const Named<GUI_HUDWorldObjectMenu> s_named;

}  // namespace game

// The main screen: what is shown while no full window is open. It slides away while the player moves the camera.
#include <algorithm>

#include "core/GameFlow.h"
#include "data/assets/AssetOperation.h"
#include "data/assets/ResourcesEx.h"
#include "data/local/LocalData.h"
#include "data/settings/GamePath.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "ui/main/GUI_AlertBgScreen.h"
#include "ui/main/IMainMenuBar.h"
#include "ui/messages/GUI_TouchGuidMessage.h"
#include "ui/system/GUIScene.h"
#include "world/modes/SniperViewManager.h"

namespace game {

// Named because the stage decides which of the two is shown.
static constexpr std::string_view kTimedTasks = "GUI_MainTimedTaskMenuBar", kSquads = "GUI_MainSquadStatusMenuBar";
// In the order of opening.
static constexpr std::string_view kMainScreen[] = {
    "GUI_MainMenuBarBgScreen", "GUI_MainTopMenuBar",          "GUI_MainBottomMenuBar", kTimedTasks, kSquads,
    "GUI_MainRightMenuBar",    "GUI_FieldDirectionIndicator", "GUI_FieldMapMenu",
};

// Preloads the windows for their first opening. Those that take too long come later.
Routine GUIScene::LoadDefaultMainScreenWindows() {
    // In seconds.
    constexpr double kPatience = 7;
    std::vector<Ptr<AssetOperation>> loads;
    // Starts a load and keeps its operation, so the loop below can ask whether it is done.
    const auto load = [&](std::string_view window) { loads.push_back(ResourcesEx::LoadAsync(GamePath::UI, window)); };
    std::ranges::for_each(kMainScreen, load);
    load("GUI_ScreenChange_Fade");
    load("GUI_ScreenChange_Logo");
    const double begin = frame().realTime;
    // Looks once per frame. If loading began at 100, the routine ends when all are done or in the
    // first frame after 107, whichever comes first; it cancels nothing.
    while (frame().realTime - begin <= kPatience && !std::ranges::all_of(loads, &AssetOperation::IsDone)) {
        co_await nextFrame();
    }
}

void GUIScene::OpenDefaultMainScreenWindows() {
    if (GameFlow::IsAt(StageType::StageBattle)) return;
    // The bar that belongs to the other stage. In the field the timed tasks are closed and the
    // squads opened; outside it is the other way round.
    const std::string_view elsewhere = GameFlow::IsAt(StageType::StageField) ? kTimedTasks : kSquads;
    for (const std::string_view window : kMainScreen) {
        if (window == elsewhere) {
            // Does nothing if the window was never created, so a first opening passes here without
            // harm.
            CloseDisplay(window);
        } else {
            OpenDisplay(window);
        }
    }
    SniperViewManager::Tween_OpenSniperHeadup();
    GUI_AlertBgScreen::CheckOpenAlertScreen();
    // After the windows, because the bars can only come back when all three are open. With false
    // they are moved only if they had slid away.
    AppearMainMenuGroup(false);
    m_shownDefaultMainScreenWindow = true;
}

void GUIScene::CloseDefaultMainScreenWindows() {
    const std::string_view background = kMainScreen[0];  // closing it isn't reported, unlike with the others
    // Doesn't go through CloseDisplay, which would log an event.
    if (GUIDisplayBase* const display = GetDisplay(background)) display->Close();
    for (const std::string_view window : kMainScreen) {
        if (window != background) CloseDisplay(window);
    }
    CloseDisplay("GUI_SearchButtonWindow");
    SniperViewManager::Tween_CloseSinperHeadup();
    GUI_TouchGuidMessage::CloseTuchMessage();
    m_shownDefaultMainScreenWindow = false;
}

void GUIScene::CloseAllWindowExceptMainScreenWindows() {
    constexpr std::string_view kOthers[] = {
        "GUI_RollingSystemMessageGadget",
        "GUI_WriteinfoPopup",
        "GUI_SniperHeadupWindow",
        "GUI_AccelIcon",
        "GUI_MissionGuide",
        "GUI_AlertBgScreen",
    };
    game::MainGUIManager* const manager = MainGUIManager();
    // Only displays of the main manager are closed, so without it there is nothing to do.
    if (!manager) return;
    manager->CloseAllDisplays([&](const GUIDisplayBase& display) {
        const auto isIt = [&](std::string_view window) { return window == display.PrefabID(); };
        // True for the windows to be kept. Names are compared in full with the prefab id, so a
        // display made under another id isn't spared.
        return std::ranges::any_of(kMainScreen, isIt) || std::ranges::any_of(kOthers, isIt);
    });
}

// Sliding away, if the player has chosen it

static std::vector<IMainMenuBar*> SlidingBars(const GUIScene& scene) {  // all three, or none
    // If one bar is missing or closed, none is returned, so the three never move separately.
    std::vector<IMainMenuBar*> bars;
    for (const char* const window : {"GUI_MainTopMenuBar", "GUI_MainRightMenuBar", "GUI_MainBottomMenuBar"}) {
        GUIDisplayBase* const display = scene.GetDisplay(window);
        auto* const bar = dynamic_cast<IMainMenuBar*>(display);
        // The cast of a null display gives a null bar, so testing the bar first protects the call
        // to IsClosed.
        if (!bar || display->IsClosed()) return {};
        bars.push_back(bar);
    }
    return bars;
}

void GUIScene::DisaapearMainMenuGroup(bool) {
    const auto bars = SlidingBars(*this);
    // The last test makes repeated calls harmless: while the camera keeps moving, the bars are
    // told only once.
    if (!LocalData::Fixed_UI || bars.empty() || m_disAppearMainMenuGroup) return;
    GUI_TouchGuidMessage::OpenTuchMessage();
    for (IMainMenuBar* const bar : bars) bar->OnDisappearMenu();
    m_disAppearMainMenuGroup = true;
}

// Menus that have slid away come back even if the player has switched the setting off meanwhile.
void GUIScene::AppearMainMenuGroup(bool bIsInstance) {
    const auto bars = SlidingBars(*this);
    const bool forced = bIsInstance && LocalData::Fixed_UI;
    // With Fixed_UI on, true always plays the return, while false needs menus that have slid away.
    // With it off, both need that. If a bar is missing, the flag stays set, so a later call can
    // still bring the menus back.
    if (bars.empty() || (!forced && !m_disAppearMainMenuGroup)) return;
    GUI_TouchGuidMessage::CloseTuchMessage();
    for (IMainMenuBar* const bar : bars) bar->OnAppearMenu();
    m_disAppearMainMenuGroup = false;
}

}  // namespace game

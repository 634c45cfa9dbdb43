/*
 * Holds the developers' menu as data: each entry pairs a text with a function that runs on a tap,
 * and a switch also has a function that reads its state. The menu gets both tables as spans and
 * passes itself to the function, together with the new state. The state isn't kept here but in
 * settings, managers or the scene, so a switch reads it from there. Some functions act only at a
 * certain stage and otherwise do nothing.
 */
#include "ui/debug/DebugEntries.h"

#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "engine/Audio.h"
#include "events/ClientEvents.h"
#include "model/CheatManager.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/battles/ServerInvasionManager.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "requests/Events.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/debug/DebugTools.h"
#include "ui/debug/GUI_DebugPopup.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/GUI_SuppressionWindow.h"
#include "world/battle/BattleManager.h"
#include "world/effects/SceneEffects.h"
#include "world/modes/MachineGunViewManager.h"

namespace game {

using Menu = GUI_DebugPopup;

// Hiding, showing and asking must all use this same key, or the switch would lose track of its own
// state.
static constexpr std::string_view kHidesMainMenu = "DebugUI";

static void AllowTutorials(Menu&, bool on) {
    CheatManager::AllowTutorials = on;
    if (on) return;
    // Forbidding tutorials also ends what is already going on: the tutorial state is reset and an
    // open cutscene closed. Allowing them again only sets the flag.
    TutorialManager::Reset();
    GUIScene::Instance()->CloseDisplay<GUI_TutorialCutscene>();
}
static void OpenSuppression(Menu& menu, bool) {
    Open<GUI_SuppressionWindow>({.ExploreBattleType = EnumExploreBattleType::Suppression});
    // The menu closes itself, so that it doesn't cover the window it has just opened.
    menu.ShowMenu(false);
}
static void ChangeBattleSpeed(Menu&, bool) {
    if (!GameFlow::IsAt(StageType::StageBattle)) return;
    // Toggles between 1 and 10; a stored value other than 1 goes back to 1.
    LocalData::BattleTimeScale = LocalData::BattleTimeScale.Value() == 1 ? 10.0f : 1.0f;
    if (BattleManager::IsPauseBattle()) return;  // the new speed applies once the battle goes on
    // Resuming is what applies the new speed, so a running battle is paused and resumed at once.
    BattleManager::SetPauseBattle(true, EnumBattlePause::PAUSE_NONE);
    BattleManager::SetPauseBattle(false, EnumBattlePause::PAUSE_NONE);
}
static void Flip(SceneObject& panel) {
    panel.setActive(!panel.active());
}
static void LogNormal(Menu&, bool on) {
    LocalData::LogNormalOn = on;
    // The switch controls only the first kind of log. The profile log keeps its own setting, and
    // the others stay on.
    QDebug::EnableAllLogType(on, true, true, true, true, LocalData::TurnOnProfile, true);
}
static void EnterMachineGun(Menu&, bool) {
    // The reset goes out first, whether the view is then restarted or opened anew.
    DebugTools::Send("/NANORESET");
    if (MachineGunViewManager::IsOpened()) {
        return MachineGunViewManager::ReStartMachinGunView(COMMON_MACHINEGUNMODE::MACINEGUN_TUTORIALKIND);
    }
    // A view that isn't open yet needs the building, since its level is passed on. Without the
    // building nothing opens.
    const auto gun = User::BuildingContainer().FindBuilding(eBuildingKind::MACHINEGUNMODE);
    if (gun) MachineGunViewManager::InitMachiGunView(gun->BuildingLevel);
}
static bool IsMainMenuHidden() {
    return GUIScene::Instance()->FindHiddenMainMenuGroup(kHidesMainMenu);
}
static void HideMainMenu(Menu&, bool hide) {
    // A repeated request ends here, so the group isn't hidden or shown twice under the same key.
    if (hide == IsMainMenuHidden()) return;
    hide ? GUIScene::Instance()->HideMainMenuGroup(kHidesMainMenu)
         : GUIScene::Instance()->ShowMainMenuGroup(kHidesMainMenu);
}
static void OpenZoom(Menu&, bool) {
    using enum StageType;
    if (GameFlow::IsAt(StageField) || GameFlow::IsAt(StageTerritory)) {
        GUIScene::Instance()->OpenDisplay("GUI_SeamlessZoomPopup");
    }
}
static void ForceWorldWarField(Menu&, bool) {
    if (!GameFlow::IsAt(StageType::StageTerritory)) {
        // Outside the territory the flag stays as it was, and a toast asks the player to go to the
        // base first.
        ToastMessage::Show("기지 씬에서 진행해주세요.");
        return;
    }
    RuntimeData::IsForceWorldWarFieldView = !RuntimeData::IsForceWorldWarFieldView;  // applies when the field opens
}
static void FailInvasionScores(Menu&, bool on) {
    const auto& invasions = ServerInvasionManager::Instance();
    const std::int64_t now = Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow());
    // Goes on if there is season info or if the last sequence time is still ahead. Without season
    // info, a last time of 1000 is refused from second 1000 on.
    if (!invasions.SeasonInfo && invasions.LastSequenceTime <= now) return;
    CheatManager::InvasionScoreErr = on;
    // The client's flag and the server's test mode are set together, so that both agree on whether
    // scores fail.
    DebugTools::Send(on ? "/SI ERRORTEST 1" : "/SI ERRORTEST 0");
}

static void CheckSound(Menu&, bool) {  // the log tells why nothing is heard
    const auto* const ear = findFirst<AudioListener>();
    if (!ear) {
        QDebug::LogError("Can't find AudioListener");
    } else if (!ear->enabled()) {
        QDebug::LogError("Listener is disable");
    }
    // Checked even if the listener has failed, so one tap can log both problems.
    if (!findFirst<AudioSource>()) QDebug::LogError("Can't find SFX Source");
}

// The functions are plain pointers, so a lambda here can't capture anything; what it needs comes
// from `menu` or from global state. An entry with an empty second text and no isOn is a simple
// button, and its function ignores `on`. The last field is given only where the mark belongs to
// the on state, as for WWFieldDeco.
static const DebugEntry kEntries[] = {
    {"Tuto\nON", "Tuto\nOFF", AllowTutorials, [] { return CheatManager::AllowTutorials; }},
    {"Tutorial\nEnd", "", [](Menu& menu, bool) { menu.OnTutorialEnd(); }},
    {"Tutorial\nBattleEnd", "", [](Menu& menu, bool) { menu.OnClickTutorialBattleEnd(); }},
    {"Skip\nInitAll", "", [](Menu& menu, bool) { menu.OnClickSkipInitialAll(); }},
    {"Suppression", "", OpenSuppression},
    {"Cutscene\nEND", "", [](Menu&, bool) { GameFlow::StopCutscene(); }},
    {"BattleTime\nScale", "", ChangeBattleSpeed},
    {"Gold\n+1000", "", [](Menu&, bool) { DebugTools::Send("/GOLD 1000"); }},
    {"Mission\nON", "Mission\nOFF", [](Menu&, bool on) { LocalData::ShowMissionKind = on; },
     [] { return LocalData::ShowMissionKind.Value(); }},
    {"ResMenu", "", [](Menu& menu, bool) { Flip(*menu.goResMenu); }},
    {"Reset", "", [](Menu&, bool) { LocalData::Reset(); }},
    {"Supply", "", [](Menu&, bool) { DebugTools::Send("/CLRSUPPLY"); }},
    {"P_Test\nMenu", "", [](Menu& menu, bool) { Flip(*menu.goPTestMenu); }},
    {"Disconnect", "", [](Menu&, bool) { NetGame::Instance().Close(NetGame::EnumClose::WithReconnect); }},
    {"Normal\nLog ON", "Normal\nLog OFF", LogNormal, [] { return LocalData::LogNormalOn.Value(); }},
    {"Status\nOFF", "Status\nON", [](Menu&, bool on) { DebugTools::ShowStatus(on); },
     [] { return LocalData::ShowDebugStatus.Value(); }},
    {"Enter\nMachinegun", "", EnterMachineGun},
    {"Auto\nLogin ON", "Auto\nLogin OFF", [](Menu&, bool on) { LocalData::AutoLogin = on; },
     [] { return LocalData::AutoLogin.Value(); }},
    {"Tuto\nDebug"},
    {"MainUI\nSHOW", "MainUI\nHIDE", HideMainMenu, IsMainMenuHidden},
    {"Zoom", "", OpenZoom},
    {"Optimizer\nON", "Optimizer\nOFF", [](Menu&, bool on) { GraphicOptimizer::OptimizerOn = on; },
     [] { return GraphicOptimizer::OptimizerOn; }},
    {"Test", "",
     [](Menu&, bool) { SendHandle::SendGS_GACHA_PLAY_REQ(COMMON_GACHA_INFO::CONST_BASIC_GACHA_KIND, false, 10); }},
    {"Sound\nTracking", "", CheckSound},
    {"Sniper", "", [](Menu& menu, bool) { Flip(*menu.goSniperMenu); }},
    {"WWFieldDeco\nOFF", "WWFieldDeco\nON", ForceWorldWarField, [] { return RuntimeData::IsForceWorldWarFieldView; },
     false},
    {"SIScoreErr\nON", "SIScoreErr\nOFF", FailInvasionScores, [] { return CheatManager::InvasionScoreErr; }},
};
// The table is static, so the span stays valid for as long as the program runs.
std::span<const DebugEntry> DebugEntries() {
    return kEntries;
}

// These windows are known here only by name, so a new one needs neither an include nor a function.
// A wrong name isn't noticed when compiling.
static constexpr DebugWindowEntry kWindows[] = {
    {"Field", "GUI_DebugFieldPopup"},
    {"Field\nObject", "GUI_DebugFieldObjectPopup"},
    {"Field\nObjects", "GUI_DebugFieldObjListPopup"},
    {"Field\nSearch", "GUI_DebugFieldSearchPopup"},
    {"World\nObjects", "GUI_DebugWorldObjListPopup"},
    {"Battle\nMines", "GUI_DebugWorldBattleMineEditPopup"},
    {"Bots", "GUI_DebugTestBotPopup"},
    {"Memory", "GUI_DebugMemoryPopup"},
    {"Sheet", "TestTestTestUI"},
};
std::span<const DebugWindowEntry> DebugWindowEntries() {
    return kWindows;
}

}  // namespace game

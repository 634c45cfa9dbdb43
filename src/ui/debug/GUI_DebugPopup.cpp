#include "ui/debug/GUI_DebugPopup.h"

#include "app/StageManager.h"
#include "app/StagePerformanceTest.h"
#include "core/QDebug.h"
#include "core/text/Number.h"
#include "core/time/FrameRateCalculator.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/LocalizedText.h"
#include "engine/Animator.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "platform/patch/Launcher.h"
#include "platform/servers/VersionCheckInfo.h"
#include "requests/Battles.h"
#include "requests/Missions.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/debug/DebugTools.h"
#include "ui/debug/GUIFPS.h"
#include "ui/debug/GUI_DebugCheatPopup.h"
#include "ui/debug/GUI_DebugConsole.h"
#include "ui/debug/GUI_DebugFrameTrackWindow.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/HistoryManager.h"
#include "world/battle/BattleManager.h"
#include "world/camera/GameCameraController.h"
#include "world/graphics/GraphicSetting.h"
#include "world/modes/SniperViewManager.h"

namespace game {

void GUI_DebugPopup::Block::OnUpdatedBlock(const ItemData& item) {
    const DebugEntry& entry = *item.entry;
    const bool isOff = !entry.textWhileOff.empty() && !item.IsOn();
    lbl_menu->text = std::string(isOff ? entry.textWhileOff : entry.text);
    spr_menu->object().setActive(isOff && entry.isMarkedWhileOff);
}

static void AnimateAll(bool on) {
    for (const SceneObject* root : rootObjects()) {
        for (Animator* animator : root->getAll<Animator>()) {
            if (animator->object().active()) animator->setEnabled(on);
        }
    }
}
static void SetQuality(EnumGraphicQuality quality) {
    LocalData::Graphic_Quality = quality;
    GraphicSetting::SetGraphicLevel(quality);
}
static void OpenCheats() {
    using enum StageType;
    for (const StageType stage : {StageField, StageTerritory, StageBattle}) {
        if (StageManager::IsCurrentStage(stage)) Open<GUI_DebugCheatPopup>();
    }
}

void GUI_DebugPopup::OnBuilt() {
    using Me = GUI_DebugPopup;
    BindControlEvent(btnOpenMenu, &Me::OnClickOpenMenu);
    BindControlEvent(btnCloseMenu, &Me::ShowMenu, false);
    BindControlEvent(btnGmCommnad, &Me::OnClickCommand);
    BindControlEvent(bntMove, &Me::OnClickMove);
    BindControlEvent(btnBuildInfo, &Me::OnClickBuildInfo);
    BindControlEvent(btnPTest, &Me::OnClickPTest);
    BindControlEvent(toggleProfiler, &Me::OnChangeProfiler);
    BindControlEvent(toggleFPSCounter, [this] { FPSCounter::SetEnable(toggleFPSCounter->value); });
    BindControlEvent(btn_Cheat, &OpenCheats);
    BindControlEvent(btnBattle, [this] { GuiScene()->OpenDisplay("GUI_DebugBattlePopup"); });
    BindControlEvent(btnBattleDebug, [this] {
        GuiScene()->OpenDisplay("GUI_DebugBattle");
        ShowMenu(false);
    });
    BindControlEvent(btnPShow, [] { Open<GUI_DebugFrameTrackWindow>(); });
    BindControlEvent(btnConsole, [] { Open<GUI_DebugConsole>(); });
    BindControlEvent(btnAnimsOn, [] { AnimateAll(true); });
    BindControlEvent(btnAnimsOff, [] { AnimateAll(false); });
    BindControlEvent(btnQualityLow, [] { SetQuality(EnumGraphicQuality::LOW); });
    BindControlEvent(btnQualityMiddle, [] { SetQuality(EnumGraphicQuality::MID); });
    BindControlEvent(btnQualityHigh, [] { SetQuality(EnumGraphicQuality::HIGH); });
    BindControlEvent(btnBreathOn, [] { SniperViewManager::BREATH_HOLDING = false; });
    BindControlEvent(btnBreathOff, [] { SniperViewManager::BREATH_HOLDING = true; });
    BindSheetEvent(sheetList_DebugPopup, eSheetEvent::ItemNotify, &Me::OnClickEntry);
    BindSheetEvent(sheetTools, eSheetEvent::ItemClicked, &Me::OnClickTool);
}

void GUI_DebugPopup::OnOpened(const Param&) {
    Begin();
    std::vector<ItemData> rows;
    for (const DebugEntry& entry : DebugEntries()) rows.push_back({&entry});
    sheetList_DebugPopup->SetItems<Block>(std::move(rows));
    std::vector<ToolData> tools;
    for (const DebugWindowEntry& tool : DebugWindowEntries()) tools.push_back({tool});
    sheetTools->SetItems<ToolBlock>(std::move(tools));
}
void GUI_DebugPopup::OnRefreshed(const Param& param, bool) {
    const PARAM* const wish = param.As<PARAM>();
    if (!wish) return;
    iptGmCommand->value = wish->strCommand;
    if (wish->bShowMenu) ShowMenu(true);
}
void GUI_DebugPopup::OnClosed(bool) {
    DebugTools::ReopenMenu();
}

void GUI_DebugPopup::Init() {
    GUIScene* const scene = GUIScene::Instance();
    auto* const menu = scene ? scene->GetDisplay<GUI_DebugPopup>() : nullptr;
    if (menu && menu->IsOpened()) menu->Begin();
}
void GUI_DebugPopup::Begin() {
    goBlock->setActive(false);
    ShowMenu(false);
    toggleProfiler->value = LocalData::TurnOnProfile.Value();
    toggleFPSCounter->value = FPSCounter::counter && FPSCounter::counter->m_showFPS;
    ShowReadings();
}
void GUI_DebugPopup::ShowMenu(bool show) {
    goPannelMenu->setActive(show);
    goEntry->setActive(!show);
    if (!show) goPannelBattle->setActive(false);
}
void GUI_DebugPopup::OnClickOpenMenu() {
    ShowMenu(true);
    sheetList_DebugPopup->UpdateItemsInViewport();
    sheetList_DebugPopup->SetViewPositionToItemAt(0);
}

void GUI_DebugPopup::OnLoop() {
    lblFPS->text = *Format("{0:F0}", FrameRateCalculator::FrameRate());
    ShowReadings();
}
void GUI_DebugPopup::ShowReadings() {
    if (!goPannelMenu->active()) return;
    lblScreenResolution->text = DebugTools::ScreenText();
    lblTitleFPS->text = *Format("{0:F1} fps", FrameRateCalculator::FrameRate());
}

void GUI_DebugPopup::OnClickEntry(const ItemData& item) {
    const DebugEntry& entry = *item.entry;
    if (entry.run) entry.run(*this, !item.IsOn());
    sheetList_DebugPopup->UpdateItemsInViewport();
}
void GUI_DebugPopup::OnClickTool(const ToolData& item) {
    GuiScene()->OpenDisplay(item.tool.window);
}
void GUI_DebugPopup::OnClickCommand() {
    DebugTools::Run(*iptGmCommand->value);
}
void GUI_DebugPopup::OnChangeProfiler() {
    LocalData::TurnOnProfile = toggleProfiler->value;
    QDebug::LogGroup().EnableProfile = LocalData::TurnOnProfile.Value();
    lblProfiler->text = LocalData::TurnOnProfile ? "ProfileON" : "ProfileOFF";
}

void GUI_DebugPopup::OnClickMove() {
    constexpr int kLast = 1023;
    const auto x = ParseNumber<int>(*iptX->value), y = ParseNumber<int>(*iptY->value);
    if (!StageManager::IsCurrentStage(StageType::StageField) || !x || !y) return;
    if (std::min(*x, *y) < 0 || std::max(*x, *y) > kLast) return;
    GameCameraController::TroopObjID = {};
    GameCameraController::SetPosition({static_cast<float>(*x), 0, static_cast<float>(*y)});
}

static std::string FourDigits(const std::string& version) {
    const auto number = ParseNumber<int>(version);
    if (!number) {
        QDebug::LogError("Failed try parse version string to numeric: {0}", version);
        return version;
    }
    if (*number < 0 || *number > 9999) QDebug::LogError("Overflowed version numeric: {0}", *number);
    return *Format("{0:D4}", *number);
}
void GUI_DebugPopup::OnClickBuildInfo() {
    const auto& launcher = QPatch::Launcher::Instance();
    MessageBox::Show("Build Infomation",
                     *Format("Client Version[{0}] : SerList Version[{1}] \n Patch Version[{2}] : Final Patch "
                             "Version[{3}]\n Client Server[{4}] : S3 Server[{5}]",
                             FourDigits(NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().bundleVersion),
                             FourDigits(S3URL::CurrentServer ? S3URL::CurrentServer->clientversion : ""),
                             launcher.DefaultResourceVersion(), launcher.ResourceFinalVersion, S3URL::GetClientServer(),
                             S3URL::GetAuthServerType()));
}

void GUI_DebugPopup::OnClickPTest() {
    if (StageManager::IsCurrentStage(StageType::StageTerritory)) {
        MessageBox::Show("ASK", "Start P.Test?", MessageBox::YesNo, {this, &GUI_DebugPopup::OnPTest});
    } else {
        MessageBox::Show("INFO", "Start P.Test in Territory");
    }
}
void GUI_DebugPopup::OnPTest(const MessageBox::Feedback& answer) {
    if (!answer.Yes()) return;
    ShowMenu(false);
    StageManager::ChangeStage<StagePerformanceTest>();
}

// Tutorials

void GUI_DebugPopup::OnTutorialEnd() {
    TutorialManager::Reset();
    GuiScene()->CloseDisplay<GUI_TutorialCutscene>();
    DebugTools::Send("/TUTORIALEND");
    GuiScene()->ShowMainMenuGroup();
}
void GUI_DebugPopup::OnClickTutorialBattleEnd() {
    const auto stage = static_cast<std::int32_t>(BattleManager::Info().StoryID.KIND());
    const std::int64_t tutorial = TutorialManager::CurKind();
    if (!StageManager::IsCurrentStage(StageType::StageBattle) || !BattleManager::IsPlaying()) return;
    if (stage == 0 || tutorial == 0) return;
    GuiScene()->CloseDisplay<GUI_TutorialCutscene>();
    HistoryManager::Instance().ClearUIStack();
    BattleManager::StopBattle();
    StageManager::GotoPrevStage();
    SendHandle::SendGS_DISTRICT_BATTLE_COMPLETE_REQ(stage, true);
    HistoryManager::Instance().SetReserve([tutorial] { SendHandle::SendGS_TUTORIAL_UPDATE_REQ(tutorial); });
}
void GUI_DebugPopup::OnClickSkipInitialAll() {
    run(SkipInitialAll());
}
Routine GUI_DebugPopup::SkipInitialAll() {
    if (StageManager::IsCurrentStage(StageType::StageTerritory) && CutSceneManager::IsRunning()) {
        CutSceneManager::Clear();
    }
    OnTutorialEnd();
    co_await seconds(1);
    OnClickTutorialBattleEnd();
    co_await seconds(1);
    for (const std::string_view command :
         {"/SECTORUNLOCK", "/HERO GET 10", "/HERO GET 14", "/HERO GET 9 10", "/ITEM 40002 200"}) {
        DebugTools::Send(command);
        co_await nextFrame();
    }
    DebugTools::Send("/MISSION ENDTRIGGER 4");
    DebugTools::Send("/EXPLOREUNLOCK 1 4 3");
    co_await seconds(1);
    StageManager::RebootSystem();
}

static const Named<GUI_DebugPopup> s_named;

}  // namespace game

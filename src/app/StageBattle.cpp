/*
 * Runs a battle as a stage, from the checks on its data to the clearing up afterwards. OnEnter
 * refuses what can't be fought, loads the map's scene and creates the combat, then hands over to
 * AfterBeginCurScene, which opens the windows, places the camera and the units and uncovers the
 * screen. An explore battle starts right there; others first go through SetBattleStateUpdate, with
 * its camera introduction. Both ways end in CombatReadyDone, which moves the combat from Prepare
 * to Update. The steps share their state through BattleManager, so CreateCombat has to come before
 * them, and OnExit takes back the global switches set on the way.
 */
#include "app/StageBattle.h"

#include <algorithm>

#include "app/StageManager.h"
#include "core/BlockScreen.h"
#include "core/InputBlock.h"
#include "core/QDebug.h"
#include "core/SceneChangeManager.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/jobs/Held.h"
#include "core/scene/DrawUtility.h"
#include "core/scene/GameObjectContainer.h"
#include "core/system/MemoryHelper.h"
#include "core/text/Format.h"
#include "data/assets/ResourcesEx.h"
#include "data/loading/QdtManager.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_BATTLE_HUD_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Assets.h"
#include "engine/Frame.h"
#include "events/BattleEvents.h"
#include "net/NetGame.h"
#include "net/proto/BT_BATTLE.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/battles/GUI_BattleBottom.h"
#include "ui/battles/GUI_BattleDamageText.h"
#include "ui/battles/GUI_BattleFocusName.h"
#include "ui/battles/GUI_BattleNotice.h"
#include "ui/battles/GUI_BattleSuppressionBottom.h"
#include "ui/battles/GUI_BattleSuppressionTop.h"
#include "ui/battles/GUI_BattleTopMenu.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WorldGUIManager.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleHeadUPManager.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleMap.h"
#include "world/battle/DistrictBattle.h"
#include "world/battle/MonsterIntroAniObj.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/battle/WProjectileObjContainer.h"
#include "world/camera/CamComponent_Battle.h"
#include "world/camera/GameCameraController.h"
#include "world/effects/EffectManager.h"
#include "world/graphics/GraphicSetting.h"
#include "world/sound/SoundManager.h"

namespace game {

// Why the battle can't be fought; empty: it can.
static std::string Refusal(const BattleEntry* entry) {
    // Each check secures what the next one reads: the entry leads to the init data, its combat ID
    // to the map, and the map to the version. Changing the order would read through a null
    // pointer.
    if (!entry || !entry->EnterData) return "BT_BATTLE_ENTER_DATA == null";
    if (!BattleAPI::IsAvailable()) return "There is no battle library.";
    const auto init = BattleManager::GetBattleInitData(*entry);
    const auto* const combat = init ? init->InitData() : nullptr;
    if (!combat) return "InitData == null";
    const auto* const map = BattleManager::GetCommonBattleMapInfo(combat->CombatID());
    if (!map) return "commonBattleMapInfo == null";
    const std::int64_t engine = BattleAPI::EngineVersion();
    // Both versions have to be equal, not just new enough. Engine 5 on both sides with map 12 here
    // and 13 in the init data is refused, and the message shows all four numbers.
    if (engine == combat->BattleEngineVersion() && map->MapVersion == combat->BattleMapFileVersion()) return {};
    return *Format("Version Diff,  Client: Engine:{0} Map:{1}, Init: Engine:{2} Map:{3}", engine, map->MapVersion,
                   combat->BattleEngineVersion(), combat->BattleMapFileVersion());
}

// Called before the battle is checked, so these windows are closed even when the battle is then
// refused.
static void CloseOtherScreens() {
    GUIScene* const scene = GUIScene::Instance();
    if (!scene) return;
    scene->SetActivateDeviceSleep(false);
    GUIScene::MainGUIManager()->CloseAllDisplays(
        [](const GUIDisplayBase& display) { return display.PrefabID() == "GUI_RollingSystemMessageGadget"; });
    scene->CloseDefaultMainScreenWindows();
}

Routine StageBattle::OnEnter(Param customData) {
    FirebaseAnalyticsManager::LogEvent("StageBattle_OnEnter_Start");
    if (COMMON_CONST_INFO::CONST_SCENE_GC_COLLECT > 0) ResourcesEx::Optimize();
    // Stays set for the whole battle; OnExit clears it.
    GameObjectContainer::Instance().IgnoreOptimize = true;
    CloseOtherScreens();
    // This may be null. Refusal tests for that first, so the pointer is followed only after an
    // empty refusal.
    const auto* const given = customData.As<EnterInfomation>();
    if (const std::string refusal = Refusal(given); !refusal.empty()) {
        QDebug::LogError("{0}", refusal);
        StageManager::GotoPrevStage();
        co_return;
    }
    // A copy, because the replay mode may be changed below and the entry is then moved into the
    // combat.
    BattleEntry entry = *given;
    // The chain of pointers is followed without tests here and in the next line, since Refusal has
    // just found each of them set.
    const ObjID combatID(BattleManager::GetBattleInitData(entry)->InitData()->CombatID());
    const std::string scene(BattleManager::GetCommonBattleMapInfo(combatID)->SceneName);
    if (WorldGUIManager* const plates = GUIScene::WorldGUIManager()) plates->CleanUpAllHUDs();
    if (hasScene(scene)) {
        co_await loadSceneAsync(scene).wait();
    } else {
        QDebug::LogError("Can't load scene: {0}", scene);  // the fight itself doesn't need it
    }
    BattleMap::RemoveLogicalPawnObjects();  // objects that only help to design the map
    BattleMap::RemoveLogicalGoalPoint();
    // The first part of the combat ID holds the kind of battle. The local replay option counts
    // only for BATTLE_TEST; other battles keep the mode they were given.
    const bool isTrial = static_cast<EnumBattle>(combatID.Sx()) == EnumBattle::BATTLE_TEST;
    if (LocalData::BattleDebug_Replay && isTrial) entry.ReplayMode = true;
    // Has to be read before the entry is moved away in the next line. OnExit switches the shake on
    // again after a replay.
    GameCameraController::EnableCameraShake = !entry.ReplayMode;
    co_await BattleManager::CreateCombat(std::move(entry));
    // No state after the creation means that there is no combat, so the stage goes back before any
    // battle window is opened.
    if (BattleManager::CombatState() == EnumCombatState::None) {
        StageManager::GotoPrevStage();
        co_return;
    }
    co_await AfterBeginCurScene();
    FirebaseAnalyticsManager::LogEvent("StageBattle_OnEnter_End");
}

// Where the camera starts. In a battle that is resumed, this is at the player's first squad.
static Vec3 StartPosition() {
    // Falls back step by step: without a camera it is the origin, in a new battle the camera's
    // base, and in a resumed one the centre of the first live units, or the base again if they
    // have no centre.
    const CamComponent* const view = GameCameraController::CurCamComponet();
    const Vec3 base = view ? view->BasePos : Vec3(0, 0, 0);
    if (!BattleManager::Info().IsFromSavedData) return base;
    const auto units = BattleContainer::Instance().GetFirstLiveUnits(BattleManager::GetPlayerTeamSide());
    return WBattleObjContainer::GetCenterPosition(units).value_or(base);
}
// Gives an earlier fade up to one second to close, looking every 0.03 s, and then starts its own
// in any case, which replaces one that is still open. The loading screen is cleared in the middle
// of the new fade, while that covers the screen, so the change isn't seen. The routine doesn't
// wait for the fade to end.
static Routine FadeIntoBattle() {
    constexpr double kLongest = 1;
    const double end = frame().realTime + kLongest;
    while (SceneChangeManager::IsFadeScreenOpen() && frame().realTime < end) co_await realSeconds(0.03);
    if (SceneChangeManager::IsFadeScreenOpen()) QDebug::LogError("GUI_ScreenChange couldn't Open.");
    SceneChangeManager::PlayScreenFadeInOut({.m_MiddleCB = [] { Util::ClearLoadingScreen(); }});
}

Routine StageBattle::AfterBeginCurScene() {
    FirebaseAnalyticsManager::LogEvent("StageBattle_AfterBeginCurScene_Start");
    Raise(GameEvent::ID::BGM_STAGE_PLAY, USE_BGM_EVENT{BGMSound("", 0.3f, 0.3f, 0.5f, true)});
    WBattleObjContainer::ShowAllBattleUnits(true);
    if (BattleManager::IsExploreBattle()) {
        Open<GUI_BattleSuppressionTop>();
        Open<GUI_BattleSuppressionBottom>();
        Open<GUI_BattleDamageText>();
    } else {
        Open<GUI_BattleTopMenu>();
        Open<GUI_BattleBottom>();
    }
    Open<GUI_BattleNotice>();
    // The camera has to be switched on before the next line, because StartPosition reads the base
    // of the current one.
    GameCameraController::TurnOnCamera<CamComponent_Battle>();
    GameCameraController::SetPosition(StartPosition(), HeightCorrection::DEFAULT, true);
    if (GUIScene* const scene = GUIScene::Instance()) {
        scene->WorldGUIManager()->SetHUDScaleFactorIndex(eHUDScaleFactor::BattleHUDScale);
        scene->ForceCheckWorkspaceState();
        scene->WorldGUIManager()->RefreshLookup();
    }
    // The units are made before the fade, so that they stand on the map when the screen is
    // uncovered.
    BattleManager::CreateCombatUnits();
    co_await FadeIntoBattle();
    GraphicSetting::SetShadowOption(GraphicSetting::sceneState::BATTLE);
    DistrictBattle::PlayDistrictTutorial();
    // An explore battle has no introduction and begins at once. Others begin at the end of
    // SetBattleStateUpdate.
    if (BattleManager::IsExploreBattle()) {
        CombatReadyDone();
    } else {
        co_await SetBattleStateUpdate();
    }
    FirebaseAnalyticsManager::LogEvent("StageBattle_AfterBeginCurScene_End");
}

// Waits without a limit for the connection, then plays the introduction, the bars, the status of
// both sides and the start sign one after another. The combat stays in Prepare until the last
// line, so a new step that never ends would keep the battle from starting.
Routine StageBattle::SetBattleStateUpdate() {
    while (!NetGame::Instance().IsConnected()) co_await nextFrame();
    BattleHeadUPManager::InitHUD();
    // A resumed battle skips this altogether. One that was cleared before passes true, which only
    // sets the camera to its last position.
    if (!BattleManager::Info().IsFromSavedData) co_await PlayIntroCamera(BattleManager::Info().IsCleardBefore);
    // Held until the routine ends, through the animations and CombatReadyDone. PlayIntroCamera has
    // a hold of its own for its moves.
    const Held held{Hold::Camera};
    co_await BattleBar::FadeInAll();
    for (const TeamSide side : {TeamSide::TEAM_SIDE_ATTACKER, TeamSide::TEAM_SIDE_DEFENDER}) {
        co_await GUI_BattleTopMenu::PreBattleStatusAnimation(side);
    }
    // A tutorial gets neither the start sign nor the second wait for the server.
    if (!TutorialManager::IsPlaying()) {
        co_await GUI_BattleTopMenu::ShowStart();
        co_await until([] { return NetGame::Instance().IsServerThere(); });  // the connection may have broken meanwhile
    }
    CombatReadyDone();
}
void StageBattle::CombatReadyDone() {
    // The player may have left the battle already. In the arena, the stage then stays until he has seen the result.
    if (BattleManager::CombatState() == EnumCombatState::Prepare) {
        BattleManager::ChangeCombatState(EnumCombatState::Update);
    }
}

// The camera's way to the fight

static void PlaceCamera(const IntroCameraTransform& from, const IntroCameraTransform& to, float part) {
    // A linear mix, for the zoom as well: from 10 to 6, a part of 0.25 gives 9. The part isn't
    // limited here, so 1.1 goes past the goal, to 5.6.
    GameCameraController::SetPosition(from.Pos + (to.Pos - from.Pos) * part, HeightCorrection::DEFAULT, true);
    GameCameraController::SetZoomImmediate(from.Zoom + (to.Zoom - from.Zoom) * part);
}
static std::string NameOf(const ObjID& unit) {
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
    return row ? Util::Text(row->GetName()) : std::string();
}
static Routine ShowTargets(const IntroCameraData& intro) {
    std::vector<Ref<BattleObject>> targets;
    for (const ObjID& id : intro.TargetObjectIDs) {
        // IDs without an object on the field are left out. If none remains, the routine ends
        // without sound or pause.
        if (auto* const view = WBattleObjContainer::FindBattleObject(id)) targets.emplace_back(*view);
    }
    if (targets.empty()) co_return;
    constexpr float kMaxDelay = 0.3f;
    SoundManager::Play_SFX(Defines::SFX_BATTLE_SKILL_AIM);
    for (const auto& target : targets) target->OpenTargetHUD(CLIENT_BATTLE_HUD_INFO::BATTLE_START_FOCUS, kMaxDelay);
    std::string name;
    for (const auto& target : targets) {
        // The first name that isn't empty stands for all targets: from "", "A" and "B" it is "A".
        if (name.empty()) name = NameOf(target->UnitID);
    }
    co_await GUI_BattleFocusName::Tell(name);
    for (const auto& target : targets) {
        // A target may have gone during the wait for the name, so each reference is tested again,
        // here and after the pause below.
        if (target) target->RefreshTargetHUDState({});
    }
    SoundManager::Play_SFX(Defines::SFX_BATTLE_SKILL_AIM);
    co_await seconds(0.5);
    for (const auto& target : targets) {
        if (target) target->CloseTargetHUD();
    }
}

// Either plays the whole introduction or, with skipToLastPosition, jumps to where it would end.
// With no moves or no camera it returns before input is blocked, so there is nothing to undo on
// that path.
Routine StageBattle::PlayIntroCamera(bool skipToLastPosition) {
    FirebaseAnalyticsManager::LogEvent("StageBattle_PlayIntroCamera_Start");
    if (!skipToLastPosition) {
        if (auto* const film = MonsterIntroAniObj::FindHugeMonsterIntroAniObj()) {
            co_await film->PlayCameraAni(BattleManager::FindSuccessRelatedBattleObject(TeamSide::TEAM_SIDE_DEFENDER));
        }
    }
    // The list is held here by value, so that the references in the loop stay valid while the
    // routine is suspended between frames.
    const std::vector<IntroCameraData> intros = BattleManager::Info().IntroCameraDatas;
    CamComponent* const view = GameCameraController::CurCamComponet();
    if (intros.empty() || !view) co_return;
    view->SkipStartZoom();
    if (skipToLastPosition) {
        // Start and goal are the same, so the camera stands at the end of the last move at once.
        PlaceCamera(intros.back().To, intros.back().To, 1);
        co_await nextFrame();
        FirebaseAnalyticsManager::LogEvent("StageBattle_PlayIntroCamera_End");
        co_return;
    }
    // Released after the last move. OnExit releases it too, which covers a battle that is left
    // halfway through the introduction.
    Util::BlockInputToWorld(true);
    const Held held{Hold::Camera};
    view->IgnoreBoundControl = true;
    double elapsed = 0;
    for (const IntroCameraData& intro : intros) {
        // Skips moves without a length, which also keeps the division below from dividing by zero.
        if (intro.Duration <= 0) continue;
        const bool showsTargets = intro.DirectionType == EnumIntroDirection::ZOOM_IN;
        // A zoom onto targets starts from its beginning and drops any time carried over from the
        // move before.
        if (showsTargets) elapsed = 0;
        while (elapsed < intro.Duration) {
            elapsed += frame().delta;
            // The share of time is limited to 0 to 1 before the curve is read: 0.5 s of 2 s reads
            // it at 0.25, and a last frame that runs over reads it at 1.
            const float part = intro.AnimationData.at(clamp01(static_cast<float>(elapsed) / intro.Duration));
            // A zoom may follow its curve beyond the goal and swing back. Other moves are kept
            // between their two ends.
            PlaceCamera(intro.From, intro.To, showsTargets ? part : clamp01(part));
            co_await nextFrame();
        }
        // The cap keeps one slow frame from making the next move jump: 2.02 s of a 2 s move
        // carries over 0.02, but 2.5 s only 0.03.
        elapsed = std::clamp(elapsed - intro.Duration, 0.0, 0.03);  // the next move begins with the time left over
        if (showsTargets) co_await ShowTargets(intro);
    }
    Util::BlockInputToWorld(false);
    // Looked up again, because the camera may have changed or gone during the waits.
    if (CamComponent* const now = GameCameraController::CurCamComponet()) now->IgnoreBoundControl = false;
    FirebaseAnalyticsManager::LogEvent("StageBattle_PlayIntroCamera_End");
}

void StageBattle::OnExit() {
    FirebaseAnalyticsManager::LogEvent("StageBattle_OnExit_Start");
    WProjectileObjContainer::ResetProjectile();
    WBattleObjContainer::ResetBattle();
    DistrictBattle::StopDistrictTutorial();
    BattleManager::Reset();
    if (GUIScene* const scene = GUIScene::Instance()) {
        scene->WorldGUIManager()->CloseAllDisplays();
        scene->WorldGUIManager()->CleanUpAllHUDs();
        BattleManager::CloseBattleUI();
        for (const char* const result :
             {"GUI_BattleResult", "GUI_ReplayResult", "GUI_GlobalPvpBattleResult", "GUI_SuppressionBattleResult"}) {
            scene->CloseDisplay(result);
        }
    }
    SoundManager::Clear_AllSFX();
    EffectManager::StopPlayingEffects();
    // Asks for a valid instance first, so that leaving a battle doesn't call on one that isn't
    // there.
    if (DrawUtility::ValidInstance()) DrawUtility::Instance().Clear();
    GameCameraController::TurnOffCurCamera();
    // This and the next two lines take back what entering may have set: the input block of an
    // introduction that was cut short, the shake switched off for a replay, and IgnoreOptimize.
    Util::BlockInputToWorld(false);
    GameCameraController::EnableCameraShake = true;
    GameObjectContainer::Instance().IgnoreOptimize = false;
    GraphicSetting::RefreshStageSetting();
    FirebaseAnalyticsManager::LogEvent("StageBattle_OnExit_End");
}

void StageBattle::OnResetAfterExit() {
    FirebaseAnalyticsManager::LogEvent("StageBattle_OnResetAfterExit_Start");
    Stage::OnResetAfterExit();
    constexpr int kEnoughMB = 150;
    // Passing the 150 MB check leads only to a clean-up by the pool's lifetime. Otherwise
    // ResourcesEx is reset as a whole. OnExit has cleared IgnoreOptimize by then.
    if (MemoryHelper::IsEnoughMemory(kEnoughMB)) {
        ResourcesEx::OptimizeStorage(ResourcesEx::LifeTimeOfPool);
    } else {
        ResourcesEx::Reset();
    }
    FirebaseAnalyticsManager::LogEvent("StageBattle_OnResetAfterExit_End");
}

}  // namespace game

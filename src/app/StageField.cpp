/*
 * Sets up the field map around a cell, keeps its sight up to date while the camera moves, and
 * takes it down again on leaving. OnEnter works in a fixed order: scene, camera, field, windows,
 * and only then the lifting of the loading screen. InitField reads the level of detail that
 * InitCamera has refreshed through SeamlessManager, so the two can't be swapped. The scene is
 * shared with the home base and may outlive the stage, which is why OnExit removes by hand what
 * was added for the map.
 */
#include "app/StageField.h"

#include <algorithm>

#include "app/StageManager.h"
#include "core/BlockScreen.h"
#include "core/events/Raise.h"
#include "core/system/MemoryHelper.h"
#include "data/assets/ResourcesEx.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Assets.h"
#include "engine/Renderer.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "net/RuntimeData.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "platform/shop/AdvertiseManager.h"
#include "ui/shop/GUI_Utility.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/system/WorldGUIManager.h"
#include "ui/title/GUI_TitleScreen.h"
#include "world/StageCover.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/effects/SceneEffects.h"
#include "world/field/FieldRoot.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WOFViewCellCluster.h"
#include "world/graphics/GraphicSetting.h"
#include "world/sound/SoundManager.h"

namespace game {

static constexpr std::string_view kScene = "scene_territory";  // the home base and the field map share a scene

Routine StageField::OnEnter(Param customData) {
    FirebaseAnalyticsManager::LogEvent("StageField_OnEnter_Start");
    if (COMMON_CONST_INFO::CONST_SCENE_GC_COLLECT > 0) ResourcesEx::Optimize();
    AdvertiseManager::LoadAdMobRV();
    const User& user = User::Instance();
    // Without customData the map opens at the user's own position, with negative coordinates
    // raised to 0: (-1, 40) becomes (0, 40). A given EnterInfomation replaces the whole struct and
    // isn't clamped.
    EnterInfomation info{.cell = {std::max(user.PosX, 0), std::max(user.PosY, 0)}};
    if (const auto* const given = customData.As<EnterInfomation>()) info = *given;

    GUIScene* const scene = GUIScene::Instance();
    // Off while the map loads; InitUI turns it on again at its end.
    if (scene) scene->SetActivateDeviceSleep(false);
    if (activeScene() != kScene) {
        if (scene) scene->WorldGUIManager()->CleanUpAllHUDs();
        co_await loadSceneAsync(kScene).wait();
    }
    co_await nextFrame();
    Raise(GameEvent::ID::BGM_STAGE_PLAY, USE_BGM_EVENT{BGMSound("", 0.3f, 0.3f, 0.5f, true)});
    InitCamera(info.cell);
    if (IsFrameOver()) co_await nextFrame();
    InitField(info.cell);
    if (IsFrameOver()) co_await nextFrame();
    co_await InitUI();
    HistoryManager::Instance().PlayReserve();
    if (info.onVoidPostEnter) info.onVoidPostEnter();
    GraphicSetting::FieldSettingPostEnter();
    Util::ClearLoadingScreen();
    GUI_Utility::OpenMiniProductGuideToolTip(true);
    FirebaseAnalyticsManager::LogEvent("StageField_OnEnter_End");
}

void StageField::InitCamera(FieldCell cell) {
    FirebaseAnalyticsManager::LogEvent("StageField_InitCamera_Start");
    CameraTuning& tuning = GameCameraController::Find<CamComponent_Seamless>().Tuning;
    tuning.zoomMin = SeamlessManager::ZoomMin;
    tuning.zoomMax = SeamlessManager::ZoomMax;
    // Start and end zoom are the same, so the camera enters without a zoom movement. The tuning is
    // written before TurnOnCamera below, so that the camera is turned on with these values in
    // place.
    tuning.stageStartFromZoom = tuning.stageStartToZoom = SeamlessManager::ZoomNear;
    SeamlessManager::RefreshLOD(GameCameraController::TurnOnCamera<CamComponent_Seamless>().CurZoom());
    // One cell is one world unit, and the cell's y becomes the world's z. Cell (10, 20) gives the
    // position (11.5, 0, 21.5).
    GameCameraController::SetPosition({static_cast<float>(cell.x) + 1.5f, 0, static_cast<float>(cell.y) + 1.5f});
    if (GUIScene* const scene = GUIScene::Instance()) {
        scene->WorldGUIManager()->SetHUDScaleFactorIndex(eHUDScaleFactor::FieldHUDScale);
    }
    FirebaseAnalyticsManager::LogEvent("StageField_InitCamera_End");
}

void StageField::InitField(FieldCell cell) {
    FirebaseAnalyticsManager::LogEvent("StageField_InitField_Start");
    // Cleared before the lookup starts, so a true left over from an earlier visit isn't taken for
    // data of this one.
    RuntimeData::NetDataStateInfo.HasGottenFieldObjectData = false;
    Field::Instance().InitFieldLookup(cell, SeamlessManager::LODType());
    Field::Instance().TurnOnEyesight();
    m_root = *new SceneObject("FieldRoot");
    m_root->add<FieldRoot>();
    PositionConstraint::SetUpdateStates(true);
    constexpr float kSize = FieldCell::kMapSize;
    globalShaderValues["_G_WorldRect"] = Vec4(0, 0, kSize, kSize);
    FirebaseAnalyticsManager::LogEvent("StageField_InitField_End");
}

Routine StageField::InitUI() {
    FirebaseAnalyticsManager::LogEvent("StageField_InitUI_Start");
    if (GUIScene* const scene = GUIScene::Instance()) {
        scene->CloseDisplay<GUI_TitleScreen>();
        if (IsFrameOver()) co_await nextFrame();
        scene->OpenDefaultMainScreenWindows();
        if (IsFrameOver()) co_await nextFrame();
        scene->ForceCheckWorkspaceState();
        scene->WorldGUIManager()->RefreshLookup();
        scene->SetActivateDeviceSleep(true);
    }
    FirebaseAnalyticsManager::LogEvent("StageField_InitUI_End");
}

void StageField::OnUpdate() {
    constexpr int kEvery = 5;
    // Goes on at calls 5, 10, 15 and so on. The counter also runs while the view is missing or
    // covered: a refresh skipped at 10 is tried again at 15, not at 11.
    if (++m_frames % kEvery) return;
    const CamComponent* const view = GameCameraController::CurCamComponet();
    if (!view || StageCover::IsOpen()) return;
    Field::Instance().RefreshEyesight(GameCameraController::CamGroundPosition(), GameCameraController::GetTargetPos(),
                                      view->object().rotation(), SeamlessManager::LODType(),
                                      SeamlessManager::ObjectShowOffset());
}

void StageField::OnExit() {
    FirebaseAnalyticsManager::LogEvent("StageField_OnExit_Start");
    Field::Instance().TurnOffEyesight();
    GUIScene* const scene = GUIScene::Instance();
    if (scene) {
        scene->WorldGUIManager()->CloseAllDisplays();
        scene->CloseDefaultMainScreenWindows();
    }
    SoundManager::Clear_AllSFX();
    GameCameraController::TurnOffCurCamera();
    PositionConstraint::SetUpdateStates(false);
    WOFViewCellCluster::Remove();
    // m_root is empty if the stage is left before InitField has run, for example when another
    // change replaces this one during loading.
    if (m_root) destroy(*m_root);
    Field::FieldObjectContainer().ClearSight();
    FirebaseAnalyticsManager::LogEvent("StageField_OnExit_End");
}

void StageField::OnResetAfterExit() {
    FirebaseAnalyticsManager::LogEvent("StageField_OnResetAfterExit_Start");
    // NextStage still answers here, because ChangeStageAsync empties m_coming only after this
    // call. The way to the home base, which uses the same scene, is measured against
    // MinimumCapacityMB, other ways against HardCapacityMB.
    const bool toBase = StageManager::NextStage() == StageType::StageTerritory;
    if (!MemoryHelper::IsEnoughMemory(toBase ? MemoryHelper::MinimumCapacityMB : MemoryHelper::HardCapacityMB)) {
        ResourcesEx::Reset();
    }
    FirebaseAnalyticsManager::LogEvent("StageField_OnResetAfterExit_End");
}

}  // namespace game

/*
 * Shows what happens at the base and on the field map: districts being opened, the battle that
 * leads up to it, building effects, point notices and moves to places on the field. Objects are
 * looked up when a job runs, and a missing one leaves its part of the show out. Touches, the main
 * menu and the marker are held by local objects whose destructors give them back, so an early
 * return or a stopped routine releases them too. A waiting unlock battle keeps the district job
 * back until it has had its turn.
 */
#include "events/jobs/TerritoryJobs.h"

#include <algorithm>
#include <optional>

#include "core/FieldMove.h"
#include "core/SceneChangeManager.h"
#include "core/events/Raise.h"
#include "core/jobs/Held.h"
#include "core/scene/Frozen.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "engine/Cutscene.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/DistrictContainer.h"
#include "model/field/Field.h"
#include "model/field/LockRegionManager.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/shop/PaymentManager.h"
#include "requests/FunnelLog.h"
#include "requests/Player.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/GUIScene.h"
#include "world/camera/CamComponent.h"
#include "world/camera/GameCameraController.h"
#include "world/field/LockRegionController.h"
#include "world/sound/SoundManager.h"
#include "world/territory/DistrictCVTO.h"
#include "world/territory/ForgottenLabCVTO.h"
#include "world/territory/HarborCVTO.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {
using engine::Routine;

// Districts

static void ZoomBy(float way) {
    GameCameraController::SetTargetZoom(GameCameraController::Zoom().target + way);
}
static void ZoomIn() {
    ZoomBy(-10);
    if (CamComponent* const view = GameCameraController::CurCamComponet()) view->SetZoomSmoothTime(1);
}
static Routine ShowOpeningOfLab() {
    const Held mainMenu{Hold::MainMenu};
    // Without the lab only the effect is left out. The zoom back must still come, since the camera
    // move has its own zoom in.
    if (auto* const lab = WTerritoryObjContainer::Find<ForgottenLabCVTO>(eBuildingKind::FORGOTTENLAB)) {
        lab->PlayFXLabOpen();
    }
    co_await seconds(5);
    ZoomBy(10);
}

bool SubSequentJob_District::IsReady() const {
    return !SubSequentJobManager::Waiting<SubSequentJob_SectorUnlockBattle>() && !IsAnyOpen({"GUI_SuppressionWindow"});
}
Routine SubSequentJob_District::Run() const {
    constexpr std::uint64_t kResources = 3, kForgottenLab = 4;
    // A Ref, because the district may be gone after a wait; hence the second test below.
    const Ref<DistrictCVTO> district =
        dynamic_cast<DistrictCVTO*>(WTerritoryObjContainer::FindTerritoryObject(EnumCategory::District, DistrictKIND));
    if (!district) co_return;
    const Held touches{Hold::Touches};  // a player who left now would find the district closed to the eye
    district->AttachLockEffect();
    if (DistrictKIND == kForgottenLab) co_await seconds(1);
    if (!district) co_return;
    // The camera stays where it is for kResources. For kForgottenLab it also zooms in, but not
    // before the move has ended.
    if (DistrictKIND != kResources) {
        CameraMove move{.height = HeightCorrection::CALCULATE};
        if (DistrictKIND == kForgottenLab) move.onEnd = &ZoomIn;
        GameCameraController::SetTargetPos(district->object().position(), move);
    }
    district->CloseLockEffect();
    if (DistrictKIND == kForgottenLab) co_await ShowOpeningOfLab();
    // Recorded after the opening has been shown. If the job ends at one of the checks above, the
    // district keeps its old view state.
    User::DistrictContainer().UpsertDistrictView(DistrictKIND, DistrictView::DEACTIVE);
    co_await seconds(2);
}

// The cutscene has to wait until the change to the territory and its fade are over, or its start
// would be hidden.
bool SubSequentJob_SectorUnlockBattle::IsReady() const {
    return !SceneChangeManager::IsRunningSceneChanege(StageType::StageTerritory) &&
           !SceneChangeManager::IsFadeScreenOpen();
}
static void PlayMusic(std::string_view name, float fadeSeconds) {
    Raise(GameEvent::ID::BGM_PLAY, USE_BGM_EVENT{BGMSound(name, fadeSeconds, fadeSeconds, 0.5f, true)});
}
struct MarkerWindow {  // shows the marker and takes all touches
    ~MarkerWindow() {
        if (window) window->Close();
    }
    const Ref<GUI_TutorialCutscene> window = Open<GUI_TutorialCutscene>();
};
// The touch that has led here took the district's plate away. If no battle begins, the player can touch it again.
struct PlateAfterwards {
    // Looks the district up anew, since its object may have been replaced during the cutscene.
    ~PlateAfterwards() {
        auto* const view = WTerritoryObjContainer::FindTerritoryObject(EnumCategory::District, district);
        if (view) view->Refresh();
    }
    const std::uint64_t district;
};
Routine SubSequentJob_SectorUnlockBattle::Run() const {
    // Declared first and thus destroyed last, so it also covers the early returns below.
    const PlateAfterwards plate{DistrictKIND};
    const auto* const row = COMMON_DISTRICT_INFO::Instance().GetDISTRICT(static_cast<std::int64_t>(DistrictKIND));
    if (!row || row->UnLockCutscene.empty()) co_return;
    const Ref<Cutscene> cutscene = CutSceneManager::Request_Play_CutScene(row->UnLockCutscene);
    if (!cutscene) co_return;
    const Held mainMenu{Hold::MainMenu};
    cutscene->object().setPosition({0, 0, 0});
    PlayMusic("bgm_battle_04", 1);
    // Runs the cutscene up to the row's OffsetTime: with 3, the picture is frozen in the first
    // frame whose time is 3 or more. A cutscene that has gone ends the wait too.
    co_await until([&] { return !cutscene || cutscene->time() >= row->OffsetTime; });
    bool isTouched = false;
    if (cutscene) {
        // Both guards end with this block, in reverse order: the picture is released first, then
        // the marker is closed. The music changes after that.
        const MarkerWindow window;
        const Frozen picture(cutscene);
        SoundManager::Clear_AllSFX();
        if (window.window) {
            co_await window.window->Focus({.place = row->FocusPosition, .click = ClickOption::FAKE_CLICK});
            // The end of Focus alone doesn't prove a touch; the window must still be there and
            // open.
            isTouched = window.window && window.window->IsOpened();
        }
    }
    PlayMusic(SoundManager::BGM_Territory(), 0.3f);
    if (isTouched) {
        TutorialManager::EnterToTutorialForceBattle(EnumCategory::District, DistrictKIND);
        Util::SendFunnelLog(ObjID(EnumCategory::District, DistrictKIND, 3));
    } else {
        // Without a touch no battle begins. The cutscene runs to its end, and the main menu stays
        // held until it is gone.
        co_await until([&] { return !cutscene; });
    }
    if (DistrictKIND == 1) CorvaneTrackerManager::TrackerEventFunnelKpi(100004);
    Util::SendFunnelLog(DistrictContainer::IDOf(DistrictKIND));
}

// Buildings

Routine SubSequentJob_BuildingUnlock::Run() const {
    // The lab is left out here; its opening is shown by SubSequentJob_District.
    if (unlockType == UnlockType::NONE || buildingKind == eBuildingKind::FORGOTTENLAB ||
        !WTerritoryObjContainer::FindTerritoryObject(buildingKind, buildingPosition)) {
        co_return;
    }
    // Held takes effect when it is constructed, so the optional leaves touches alone for buildings
    // on plots. For the others they are held until Run ends.
    std::optional<Held> touches;
    if (!DistrictContainer::StandsOnPlot(buildingKind)) touches.emplace({Hold::Touches});
    const bool isMissile = buildingKind == eBuildingKind::MISSILE_CENTER;
    // The two waits add up: 4.15 + 1 = 5.15 seconds for unlocking the missile centre, 1 + 1 = 2
    // for another building, and 1 for any other unlock type.
    if (unlockType == UnlockType::UNLOCK) co_await seconds(isMissile ? 4.15 : 1);
    co_await seconds(1);
}

bool SubSequentJob_BuildingUpgradeComplete::IsReady() const {
    return !IsAnyOpen({"GUI_FlashSalePopup"});
}
Routine SubSequentJob_BuildingUpgradeComplete::Run() const {
    // On plots the kind alone doesn't say which building is meant, so the position is needed as
    // well.
    auto* const found = DistrictContainer::StandsOnPlot(BuildingKind)
                            ? WTerritoryObjContainer::FindTerritoryObject(BuildingKind, BuildingPosition)
                            : WTerritoryObjContainer::FindTerritoryObject(BuildingKind);
    // The cast gives null both for a missing object and for one of another type, so the tests
    // below cover both.
    auto* const building = dynamic_cast<BuildingCVTO*>(found);
    if (building) building->PlayUpgraded();
    if (building && BuildingKind == eBuildingKind::HEAD_QUARTER) PaymentManager::BackgroundUpdateShop();
    // Nothing is awaited, so the queue can go on while the upgrade effect plays.
    return {};
}
Routine SubSequentJob_HarborEvent::Run() const {
    auto* const harbor = WTerritoryObjContainer::Find<HarborCVTO>(eBuildingKind::HARBOR);
    if (harbor && HarborCVTO::Requirements()) harbor->CheckHarborEvent();
    co_await nextFrame();
}

Routine SubSequentJob_ReadyToUnlockPoint::Run() const {
    const bool isNano = ePoint == EnumResourcePoint::CommanderPointNano;
    // Texts exist for two kinds of points; any other kind ends the job without a box.
    if (!isNano && ePoint != EnumResourcePoint::CommanderPointSack) co_return;
    // Show returns at once with the box's number, by which the wait below can tell when it is
    // gone.
    const int box = MessageBox::Show(
        Util::Text(isNano ? "COMMON_POPUP_EMP_POINT_ACTIVE_TITLE" : "COMMON_POPUP_PVP_POINT_ACTIVE_TITLE"),
        Util::Text(isNano ? "COMMON_POPUP_EMP_POINT_ACTIVE_CONTENTS" : "COMMON_POPUP_PVP_POINT_ACTIVE_CONTENTS"));
    co_await until([box] { return !MessageBox::Exists(box); });
}

// The field map

Routine SubSequentJob_FieldCameraMove::Run() const {
    co_await nextFrame();
    // Starts the move and returns, so the job doesn't wait for the camera to arrive.
    Util::ShowOnField({.cell = {posX, posY}, .target = targetWorldObjID, .click = click});
}
Routine SubSequentJob_FieldLockRegionOpen::Run() const {
    co_await nextFrame();
    // Asked when the job runs: a region the field doesn't know gets neither a record nor an
    // opening.
    if (!Field::Instance().LockRegionManager().GetData(targetID)) co_return;
    // Sent before the opening is shown, so the record is requested even if the player leaves
    // halfway through.
    SendHandle::SendGS_FIRST_TIME_RECORD_ADD_REQ(static_cast<std::int64_t>(targetID.ContentID()));
    co_await LockRegionController::ShowOpening(targetID);
}

}  // namespace game

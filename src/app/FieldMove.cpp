#include "core/FieldMove.h"

#include <algorithm>

#include "app/StageField.h"
#include "app/StageManager.h"
#include "core/Enums.h"
#include "core/SceneChangeManager.h"
#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "events/FieldEvents.h"
#include "events/jobs/SubSequentJobManager.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/User.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/field/Field.h"
#include "model/field/RaderSearchContainer.h"
#include "model/missions/MissionContainer.h"
#include "platform/login/AccountManager.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/HistoryManager.h"
#include "ui/system/WorldGUIManager.h"
#include "world/IWorldObjUI.h"
#include "world/WorldObjectManager.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/TerritoryFocus.h"
#include "world/field/FieldOrders.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WOFViewCellCluster.h"

namespace game {

static void Go(StageType stage, const std::function<void()>& before) {
    if (before) before();
    StageManager::ChangeStage(stage);
    HistoryManager::Instance().ClearUIStack();
}
bool Util::ShowFieldBlock() {
    return AccountManager::ShowBlockMsg(EnumBlockType::RefundBlock) || ServerInvasionManager::Instance().ShowBlockMsg();
}
void Util::ToField(const std::function<void()>& before) {
    if (ShowFieldBlock()) return;
    if (!StageManager::IsCurrentStage(StageType::StageField)) Go(StageType::StageField, before);
}
void Util::BackHome(const std::function<void()>& before) {
    if (StageManager::IsCurrentStage(StageType::StageTerritory)) return;
    if (StageManager::IsCurrentStage(StageType::StageField)) {
        Field::Instance().InitFieldLookup({User::Instance().PosX, User::Instance().PosY}, EnumLODType::LOD_1);
    }
    Go(StageType::StageTerritory, before);
}

// The way may have led elsewhere, as when a battle has begun meanwhile.
static std::function<void()> IfIn(StageType stage, std::function<void()> then) {
    return [stage, then = std::move(then)] {
        if (then && StageManager::IsCurrentStage(stage)) then();
    };
}
static constexpr float kEarly = 0.5f;  // seconds before the screen is fully covered

void Util::GotoFieldMap(std::function<void()> then) {
    if (StageManager::IsCurrentStage(StageType::StageField)) return then ? then() : void();
    if (ShowFieldBlock()) return;  // else the screen would be covered, only to show the base again
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseAllWindowExceptMainScreenWindows();
    SceneChangeManager::PlayScreenChange(
        SceneChangeManager::ChangeMode::Logo,
        {.m_EenCB = IfIn(StageType::StageField, std::move(then)), .m_MiddleCB = [] { ToField(); }});
}
void Util::TravelHome(const ObjID& target, const TerritoryFocus& focus, std::function<void()> then) {
    const bool hasMenu = target.Category() != EnumCategory::District && target.Category() != EnumCategory::Position;
    const auto reserve = [=] {
        GameCameraController::ReservedTarget = {
            .id = target, .showHUD = focus.showHUD && hasMenu, .showGuide = focus.showGuide};
    };
    SceneChangeManager::PlayScreenChange(SceneChangeManager::ChangeMode::Logo,
                                         {.m_EenCB = IfIn(StageType::StageTerritory, std::move(then)),
                                          .m_MiddleCB = [reserve] { BackHome(reserve); },
                                          .m_fReduceMiddleStartTime = kEarly});
}
void Util::GotoHome(std::function<void()> then) {
    if (!StageManager::IsCurrentStage(StageType::StageTerritory)) return TravelHome({}, {}, std::move(then));
    if (then) then();
}
void Util::ShowAtHome(const ObjID& target, const TerritoryFocus& focus, std::function<void()> then) {
    if (!StageManager::IsCurrentStage(StageType::StageTerritory)) return TravelHome(target, focus, std::move(then));
    MoveToTerritoryObjectPosition(target, focus);
    if (then) then();
}

// Whether the player, whose view was sent to `aim`, has moved it away since, or has touched something else.
static bool HasGoneOn(Vec3 aim) {
    constexpr float kNear = 3;  // cells
    const WorldGUIManager* const plates = GUIScene::WorldGUIManager();
    return length(GameCameraController::GetTargetPos() - aim) > kNear || (plates && plates->CheckShowWorldObjectMenu());
}
// Moves the view to a place on the field map, and waits for the object there, which the server may still have to send.
static Routine Show(Util::FieldPlace place) {
    constexpr double kLimit = 10;
    GameCameraController::TroopObjID = {};
    if (WorldGUIManager* const plates = GUIScene::WorldGUIManager()) plates->CloseFieldObjectMenu();
    co_await nextFrame();
    const std::string talk = std::exchange(User::RaderSearchContainer().targetTalk, {});
    const Vec3 cell(place.cell.x, 0, place.cell.y);
    if (place.zoom == Util::FieldZoom::Nearest || !SeamlessManager::ShowsModels())
        GameCameraController::SetTargetZoom(GameCameraController::Zoom().min);
    GameCameraController::SetTargetPos(place.target.IsEmpty() ? cell : SeamlessManager::CameraFocus(place.target, cell),
                                       {.lock = true});
    const Vec3 aim = GameCameraController::GetTargetPos();
    const double end = frame().time + kLimit;
    const auto isComing = [&] { return !place.target.IsEmpty() && !WorldObjectManager::FindWorldObject(place.target); };
    while (isComing() && frame().time < end) {
        co_await nextFrame();
        if (HasGoneOn(aim)) co_return;
    }
    FirebaseAnalyticsManager::LogEvent("StageField_WaitFindFieldObject");
    const Ref<IWorldObjUI> view = WorldObjectManager::FindWorldObject(place.target);
    if (!view) {
        // The marked cells vanish when the map changes its level of detail, as it does while the view comes down to
        // them.
        while (!SeamlessManager::ShowsModels() && frame().time < end) {
            co_await nextFrame();
            if (HasGoneOn(aim)) co_return;
        }
        if (!SeamlessManager::ShowsModels()) co_return;
        WOFViewCellCluster::Create({WOFViewCellCluster::MOVE}, {place.cell.x + 1, place.cell.y + 1});
        co_return;
    }
    FieldOrders::KeepSearching();
    const FIELD_OBJECT_TARGETING_SHOW mark{.TargetOID = place.target, .text = talk};
    Raise(mark);
    if (!place.click) co_return;
    view->OnClick();  // this removes the mark, but an Empire monster gets it back
    const bool isMonster = place.target.Category() == EnumCategory::Monster;
    if (isMonster && COMMON_MONSTER_INFO::Instance().IsEmpire(static_cast<std::int64_t>(place.target.KIND()))) {
        Raise(mark);
    }
}
static RoutineHandle s_showing;  // going on to another place ends the wait at the last one
// The answer to a search may come so late that the player has gone on to a battle. He stays there.
static bool IsBattleOn() {
    return StageManager::IsCurrentStage(StageType::StageBattle) || StageManager::NextStage() == StageType::StageBattle;
}
void Util::ShowOnField(const FieldPlace& place) {
    if (ShowFieldBlock()) return;
    const bool isThere = StageManager::IsCurrentStage(StageType::StageField);
    if (!isThere && !IsBattleOn() && !CheckFieldMoveAndShowAlarm()) return;
    if (place.inTurn) {  // waits until the player is on the map
        SubSequentJobManager::Push(SubSequentJob_FieldCameraMove{
            .posX = place.cell.x, .posY = place.cell.y, .targetWorldObjID = place.target, .click = place.click});
    }
    if (IsBattleOn()) return;
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseAllWindowExceptMainScreenWindows();
    HistoryManager::Instance().ClearUIStack();
    const auto show = [place] {
        if (place.inTurn) return;
        s_showing.stop();
        s_showing = StageManager::Instance().run(Show(place));
    };
    if (isThere) return show();
    const auto onField = [place, show] {
        show();
        if (place.onField) place.onField();
    };
    const auto enter = [place, onField] {
        if (IsBattleOn()) return;
        StageManager::ChangeStage(StageType::StageField, StageField::EnterInfomation{place.cell, onField});
    };
    SceneChangeManager::PlayScreenChange(SceneChangeManager::ChangeMode::Logo,
                                         {.m_MiddleCB = enter, .m_eTargetStage = StageType::StageField});
}
bool Util::CheckFieldMoveAndShowAlarm() {
    const auto& missions = User::MissionContainer();
    if (missions.IsFinished(COMMON_CONST_INFO::OPEN_MISSIONKIND_FIELDMOVE)) return true;
    const auto isFinished = [&](const ObjID& mission) { return missions.IsFinished(mission.KIND()); };
    const auto* const chapter =
        COMMON_MISSION_GROUP_INFO::Instance().GetTABLE(COMMON_CONST_INFO::SECTOR_KIND_CAMERA_MOVE);
    if (chapter && std::ranges::all_of(chapter->Missions, isFinished)) {  // what is left to do begins in the hero camp
        MovToTerritoryBuildingPosition(eBuildingKind::HEROCAMP, {.showHUD = false});
    }
    ToastMessage::Show(Text("COMMON_NOTICE_NEED_MISSION_TO_FIELD"));
    return false;
}

}  // namespace game

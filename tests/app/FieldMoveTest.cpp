/*
 * Checks when a player may go to the field map and where the trip leaves him. The tests feed
 * server answers through Receive, call the Util functions that a window would call, and then read
 * the stage, the scene change and the camera. These are shared by the whole program, so a step
 * often builds on what the step before it left behind: the later trips of FieldTrips begin on the
 * field that the first one reached. Where the trip is to be allowed by mission 33, the table and
 * the finished mission come before the first call.
 */
#include "app/StageManager.h"
#include "core/FieldMove.h"
#include "core/SceneChangeManager.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "events/ClientEvents.h"
#include "handlers/Receive.h"
#include "model/guild/GuildPlayer.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_SCHEDULE.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/HistoryManager.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldRoot.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WOFViewCellCluster.h"

namespace game {
namespace {

TEST(FieldMove, IsAllowedOnceItsMissionIsOver) {
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        OPEN_MISSIONKIND_FIELDMOVE  33
    )");
    // Both rounds update the same mission. Completed means that its reward is still to be taken,
    // which isn't enough: the move is refused with one toast. Only Finished opens the way, without
    // a toast.
    for (const auto state : {EnumMissionState::MissionCompleted, EnumMissionState::MissionFinished}) {
        const bool allowed = state == EnumMissionState::MissionFinished;
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 33),
                                                             .State = static_cast<std::int8_t>(state)}}});
        // Without this the toast of the first round would still be counted in the second, which
        // expects 0.
        ToastMessage::RemoveAll();
        EXPECT_EQ(Util::CheckFieldMoveAndShowAlarm(), allowed);
        EXPECT_EQ(ToastMessage::Count(), allowed ? 0 : 1);
    }
}

struct FieldTrips : GameFixture {};

TEST_F(FieldTrips, LeadOnceToThePlace) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nOPEN_MISSIONKIND_FIELDMOVE 33");
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{
        .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 33),
                      .State = static_cast<std::int8_t>(EnumMissionState::MissionFinished)}}});
    // If the test began on the field, the check after the trip would prove nothing.
    ASSERT_FALSE(StageManager::IsCurrentStage(StageType::StageField));
    int visits = 0;
    Util::ShowOnField({.cell = {40, 50}, .onField = [&] { ++visits; }});
    pass(20);
    EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageField));
    EXPECT_EQ(visits, 1);
    // The cell's second number is a depth on the ground, so {40, 50} is compared with x and z. The
    // camera may be up to 2 off.
    const Vec3 place = GameCameraController::CamGroundPosition();
    EXPECT_NEAR(place.x, 40, 2);
    EXPECT_NEAR(place.z, 50, 2);
    EXPECT_EQ(GameCameraController::Zoom().target, SeamlessManager::ZoomNear);

    // The squad has no position of its own here, just its host. GotoSquad has to find the hall at
    // {45, 50} through HostID.
    const ObjID hall(EnumCategory::GuildBuilding, 9, 1), squad(EnumCategory::Squad, 0, 5);
    JoinGuild(50, {Member(7, Rank::R1)});
    Receive(answer::GS_GUILD_BUILDING_UPDATE_NFY{.GuildBuildings = {{.BuildingID = hall, .PosX = 45, .PosY = 50}}});
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = squad, .HostID = hall}}});
    Util::GotoSquad(squad);
    pass(1);
    EXPECT_EQ(GameCameraController::Zoom().target, SeamlessManager::ZoomMin);

    FieldRoot::Instance()->Map->FieldMapData = FieldMapData(1024, 1024, 16);
    // The next trip has to start from so far above that no models are shown, which the ASSERT
    // makes sure of.
    GameCameraController::SetTargetZoom(SeamlessManager::ZoomMax);
    pass(5);
    ASSERT_FALSE(SeamlessManager::ShowsModels());
    // Gives the history an entry, since an empty one would pass the check below without being
    // cleared.
    HistoryManager::Instance().Push_History("GUI_GuildWindow", {});
    Util::ShowOnField({.cell = {60, 50}});
    EXPECT_FALSE(HistoryManager::Instance().HasHistory()) << "he has left all windows";
    pass(5);
    ASSERT_TRUE(WOFViewCellCluster::Current()) << "where he could move, also when he comes from far above";
    EXPECT_EQ(WOFViewCellCluster::Current()->Ground().first, (FieldCell{60, 50}));

    Util::ShowOnField({.cell = {80, 50}, .target = ObjID(EnumCategory::Monster, 1, 9)});  // somebody has beaten it
    pass(3);
    // Moves the camera while the trip to {80, 50} may still be waiting for its target. Twelve more
    // steps mustn't pull it back.
    GameCameraController::SetTargetPos({200, 0, 200});
    pass(12);
    EXPECT_EQ(GameCameraController::GetTargetPos(), Vec3(200, 0, 200)) << "the player has gone on by himself";
}

TEST_F(FieldTrips, EndWithTheInvasionOfAnotherServer) {
    int trips = 0;
    const auto go = [&] { Util::ToField([&] { ++trips; }); };
    // A home server other than the current one is what makes him an invader here.
    RuntimeData::HomeServerID = RuntimeData::CurrServerID() + 1;
    go();
    EXPECT_EQ(trips, 0) << "from there he can only go home";
    // Covers the screen first, because GotoFieldMap has to uncover it even though it refuses the
    // trip.
    SceneChangeManager::PlaySceneChange(SceneChangeManager::ChangeMode::Logo, StageType::StageField);
    Util::GotoFieldMap([&] { ++trips; });
    EXPECT_FALSE(SceneChangeManager::IsChangeScreenDisplayOpen()) << "it would stay covered";
    RuntimeData::HomeServerID = RuntimeData::CurrServerID();
    go();
    // The count covers the refused GotoFieldMap too: had its callback run, this would be 2.
    EXPECT_EQ(trips, 1);
}

struct TroopWays : MessageFixture {};

TEST_F(TroopWays, LeadToGuildBuildingsOutOfSight) {
    const ObjID hall(EnumCategory::GuildBuilding, 9, 1), squad(EnumCategory::Squad, 0, 5);
    LoadSample<COMMON_CONST_INFO>("[CONST]\nOPEN_MISSIONKIND_FIELDMOVE 33");
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{
        .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 33),
                      .State = static_cast<std::int8_t>(EnumMissionState::MissionFinished)}}});
    JoinGuild(50, {Member(7, Rank::R1)});
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = squad, .HostID = hall}}});
    Util::GotoSquad(squad);
    EXPECT_TRUE(SceneChangeManager::IsChanging()) << "to the map, which may know where that is";
    // Ends the first change, so that the check below can only see one begun by the second
    // GotoSquad.
    SceneChangeManager::Reset();
    // Now the hall is known, but the answer gives no PosX or PosY for it.
    Receive(answer::GS_GUILD_BUILDING_UPDATE_NFY{
        .GuildBuildings = {{.BuildingID = hall, .Level = 1, .Status = EnumGuildBuildingStatus::Active}}});
    Util::GotoSquad(squad);
    EXPECT_TRUE(SceneChangeManager::IsRunningSceneChanege(StageType::StageField));
}

}  // namespace
}  // namespace game

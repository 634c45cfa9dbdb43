/*
 * Checks what the player sees of a battle: how the camera follows, selects, fades and plays a
 * boss's entrance, and how an environment changes the map. The fixture loads one kind of soldier
 * and lays a ground. Most tests enter a battle with EnterWithHero, place units by hand, let time
 * pass and read the camera's target or the events that were sent. The cameras, the stage and the
 * event handler are reached statically, so changes to them last from one step to the next.
 */
#include "core/content/Defines.h"
#include "core/events/GameEventHandler.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_WAVE_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "engine/Collider.h"
#include "engine/Renderer.h"
#include "engine/Screen.h"
#include "events/BattleEvents.h"
#include "world/battle/BattleFixture.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/ExploreStage.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/CamComponent_Battle.h"
#include "world/camera/GameCameraController.h"
#include "world/graphics/BattleEnvironment.h"

namespace game {
namespace {

using Cameras = GameCameraController;

struct BattleView : BattleFixture {
    StandIn::Battle& library = StandIn::Instance();
    SceneObject& ground = *new SceneObject("ground");
    BattleView() {
        LoadSample<COMMON_UNIT_PUBLIC_INFO>("[TABLE]\nKIND Category AssetName\n1 Soldier rifleman");
        LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND Tier PublicInfoKIND MaxLife IsDestoryable\n1 1 1 500 1");
        // The times are in milliseconds. The 3000 is how long the camera leaves the view to the
        // player after a touch.
        LoadSample<COMMON_CONST_INFO>(
            "[CONST]\nBATTLE_CAMERA_WAIT_TIME 3000\nBATTEL_CAMERA_TRACE_TIME 200\nBATTEL_CAMERA_TRACE_DISTANCE 1");
        library.onStep = [] {};
        // The ground is made before the battle is entered and has to outlive the loading.
        ground.keepOnLoad = true;
        ground.layer = Defines::LAYER_Ground;
        ground.add<GroundCollider>();
    }
    // Goes straight on to the Update state, as taps select nothing while the battle is still in
    // Prepare, and adds a hero to the player's squad.
    void EnterWithHero(EnumBattle type) {
        Enter(Data(CombatOf(type)));
        BattleManager::ChangeCombatState(EnumCombatState::Update);
        BattleContainer::Instance().PushUnit(
            {.PlayerID = player, .TeamID = attackers, .SquadID = squad, .UnitID = ObjID(EnumCategory::Hero, 1, 10)});
    }
    static CamComponent_Battle& View() { return Cameras::Find<CamComponent_Battle>(); }
    // The pixel at which the battle's camera shows a place, for tests that tap on it.
    static Vec2 Seen(Vec3 place) {
        const Vec3 at = Cameras::GetCamera(CameraLayerType::C1)->worldToScreen(place);
        return {at.x, at.y};
    }
};

TEST_F(BattleView, SelectsTheTappedUnit) {
    EnterWithHero(EnumBattle::BATTLE_EXPLORE);
    ASSERT_EQ(Cameras::CurCamComponet(), &View());
    BattleObject& unit = *WBattleObjContainer::FindBattleObject(soldier);
    unit.SetPosition({40, 0, 40});
    // The collider sits on a child, so the tap has to find its way from the part that was hit up
    // to the unit.
    auto& body = (new SceneObject("body", &unit.object()))->add<BoxCollider>();
    body.object().layer = Defines::LAYER_Unit;
    Cameras::SetPosition({40, 0, 40}, HeightCorrection::DEFAULT, true);
    Pass(2);
    Cameras::OnClickProc(Seen({40, 0, 40}));
    EXPECT_EQ(BattleOrders::Current().unitID, soldier);
    // Without this, the selection from the first tap would still be there and the last check would
    // fail.
    BattleOrders::ClearPlayerSelected();
    BattleManager::ChangeCombatState(EnumCombatState::Prepare);
    Cameras::OnClickProc(Seen({40, 0, 40}));
    EXPECT_TRUE(BattleOrders::Current().unitID.IsEmpty()) << "the fight hasn't begun";
}

TEST_F(BattleView, LetsWhatHidesAUnitFade) {
    EnterWithHero(EnumBattle::BATTLE_MONSTER);
    auto& house = *new SceneObject("house");
    house.layer = Defines::LAYER_C1;
    house.add<BoxCollider>();
    auto& materials = house.add<Renderer>().materials;
    materials = {{.shader = "House"}};
    const SceneObject& unit = WBattleObjContainer::FindBattleObject(soldier)->object();
    // Halfway between the camera and the soldier, so the house stands in the line of sight.
    house.setPosition((Camera::main()->object().position() + unit.position()) * 0.5f);
    Pass(0.25);
    EXPECT_EQ(materials[0].shader, "Hidden/House(Fade)");
    // Far below the ground it hides nobody. The old shader comes back only once the fading is
    // over, hence the longer wait.
    house.setPosition({0, -50, 0});
    Pass(1.5);
    EXPECT_EQ(materials[0].shader, "House");
}

TEST_F(BattleView, FollowsTheFightWhileThePlayerLeavesItAlone) {
    EnterWithHero(EnumBattle::BATTLE_MONSTER);
    BattleObject& unit = *WBattleObjContainer::FindBattleObject(soldier);
    library.goalType = static_cast<int>(EnumGoalPointType::GOALPOINT_CLOSEENEMY);
    // Moves the soldier and tells whether the camera's target has his x half a second later. Each
    // call needs a new x, or a camera that stands still would seem to follow.
    const auto follows = [&](float x) {
        unit.SetPosition({x, 0, 40});
        Pass(0.5);
        return Cameras::GetTargetPos().x == x;
    };
    EXPECT_TRUE(follows(35));
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::BATTLE_CONTROL);
    // With the half second inside follows, 2.5 of the 3 seconds are over at the first check, so
    // the camera still waits. One second more makes 3.5, and it follows again.
    Pass(2);
    EXPECT_FALSE(follows(40));
    Pass(1);
    EXPECT_TRUE(follows(45));
    GameEventHandler::Instance().InvokeDispatchedEvent(BATTLE_CAMERA_PAUSE_TRACE{true});
    EXPECT_FALSE(follows(50));
}

TEST_F(BattleView, TellsWhenThePlayerCanGiveOrders) {
    bool isTold = false;
    const auto hear = [&](const EventIDs&) { isTold = true; };
    // Attached before the battle is entered, or the event could be missed.
    GameEventHandler::Instance().Updater().AttachListener(hear, eEventPriority::Normal,
                                                          {GameEvent::ID::BATTLE_START_DONE});
    EnterWithHero(EnumBattle::BATTLE_MONSTER);
    GameEventHandler::Instance().Updater().InvokeEvents();
    EXPECT_TRUE(isTold);
}

TEST_F(BattleView, LeadsTheHeroesFromWaveToWave) {
    destroyNow(ground);  // without ground, nothing is moved aside to fit the screen
    library.goalType = static_cast<int>(EnumGoalPointType::GOALPOINT_WAVE);
    library.goal = {5, 0, 0};  // where the wave begins; the unit's own goal is at 1
    EnterWithHero(EnumBattle::BATTLE_EXPLORE);
    WBattleObjContainer::FindBattleObject(soldier)->SetPosition({40, 0, 40});
    Pass(0.5);
    // The target is the soldier's place moved by the way from his own goal to the wave's: 40 + (5
    // - 1) = 44. After the wave has come he stands at 60, which gives 64.
    EXPECT_EQ(Cameras::GetTargetPos().x, 44);
    ExploreStage::NotifyStageJobStart(0, EnumStageState::STAGE_WAVESPAWN, 0);
    WBattleObjContainer::FindBattleObject(soldier)->SetPosition({60, 0, 40});
    Pass(0.5);
    EXPECT_EQ(Cameras::GetTargetPos().x, 44) << "it stays while the next wave comes";
    ExploreStage::NotifyStageJobEnd(0, EnumStageState::STAGE_EXPLORE, 0);
    Pass(0.5);
    EXPECT_EQ(Cameras::GetTargetPos().x, 64);
}

TEST_F(BattleView, ShowsABossAndNoMoreOnceItIsLeft) {
    // CamIndex counts from 0, so 1 picks the second of the two cameras below, whose distance is
    // 70. Until the boss comes, the first one's 50 holds.
    LoadSample<COMMON_EXPLOREBATTLE_WAVE_INFO>("[WAVE]\nKIND WavePosIndex CamIndex AnimationName\n11 1 1 boss");
    LoadSample<COMMON_EXPLOREBATTLE_INFO>("[STAGE]\nKIND Waves\n1 (11)");
    (new SceneObject("map"))->add<BattleCameras>().Camera = {{.targetDistance = 50}, {.targetDistance = 70}};
    // The first turn lets the entrance play to its end and hears of its start and its end. The
    // second turns the camera off in the middle, after which no end may be told, though the view
    // must be just as free again.
    for (const bool leaves : {false, true}) {
        SCOPED_TRACE(leaves);
        CamComponent_Battle& view = Cameras::TurnOnCamera<CamComponent_Battle>();
        EXPECT_EQ(view.Tuning.zoomMin, 50);
        std::vector<bool> told;
        GameEventHandler::Instance().Dispatcher().AttachListener(
            {view, [&](std::string_view,
                       const EventParam& param) { told.push_back(param.As<BATTLE_CAM_ANIM_STATE>()->IsStarted); }},
            eEventPriority::Normal, {BATTLE_CAM_ANIM_STATE::ID});
        BattleManager::Info().StoryID = ObjID(EnumCategory::Monster, 1);
        ExploreStage::InitStage();
        ExploreStage::NotifyStageJobStart(0, EnumStageState::STAGE_WAVESPAWN, 0);
        EXPECT_TRUE(ExploreStage::Current().IsBossWave);
        EXPECT_TRUE(view.IsDirected);
        EXPECT_EQ(view.Tuning.zoomMin, 70);
        if (leaves) Cameras::TurnOffCurCamera();
        Pass(1);
        EXPECT_EQ(told.size(), leaves ? 1U : 2U);
        EXPECT_FALSE(view.IsDirected);
        EXPECT_FALSE(view.CameraAnimator->enabled());
        // The listener writes to told, which is gone after this turn of the loop, so it must not
        // stay attached.
        GameEventHandler::Instance().Reset();
    }
}

TEST(BattleEnvironments, LightTheMapAndChangeItsMaterials) {
    auto& map = *new SceneObject("map");
    map.tag = Defines::TAG_MapRoot;
    auto& environment = map.add<BattleEnvironment>();
    // A row begins with the material's own name, and variation 1 is the second name after it. That
    // is "snow" for the grass, but the rock's row is too short, so the rock keeps its material.
    environment.variationData = {{"grass", "dry grass", "snow"}, {"rock", "wet rock"}};
    auto& grass = (new SceneObject("grass", &map))->add<Renderer>();
    grass.materials = {{.name = "grass"}};
    auto& rock = (new SceneObject("rock", &map))->add<Renderer>();
    rock.materials = {{.name = "rock"}};
    // Without data the default fog is set, which ends at 160. The winter data below changes just
    // that number, to 90.
    environment.SetEnvironmentData(nullptr);
    EXPECT_EQ(std::get<Vec4>(globalShaderValues["_G_EnvCustomFogSetting"]), Vec4(50, 160, 1, 60));
    auto& winter = (new SceneObject("winter", &templates()))->add<BattleEnvironmentData>();
    winter.variationIndex = 1;
    winter.SkyboxMaterial.value = "clouds";
    winter.WorldFogFactor_Max = 90;
    environment.SetEnvironmentData(&winter);
    EXPECT_EQ(std::get<Vec4>(globalShaderValues["_G_EnvCustomFogSetting"]), Vec4(50, 90, 1, 60));
    EXPECT_EQ(screen().skybox, "clouds");
    EXPECT_EQ(grass.materials[0].name, "snow");
    EXPECT_EQ(rock.materials[0].name, "rock");
}

}  // namespace
}  // namespace game

#include "BattleFixture.h"
#include "core/content/Defines.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Test.h"
#include "engine/Touch.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/CamComponent_Battle.h"
#include "world/camera/GameCameraController.h"
#include "world/effects/EffectEntity.h"

namespace game {
namespace {

using Skills = BattleSkillManager;
using Points = std::vector<Vec3>;

struct SkillAiming : BattleFixture {
    const ObjID hero{EnumCategory::Hero, 5, 21};
    Camera& camera = (new SceneObject("Main Camera"))->add<Camera>();

    SkillAiming() {
        LoadSample<CLIENT_EFFECT_INFO>("[TABLE]\nKIND AssetName Scale\n1 fx_battle_hit 1");
        // Tests pick these rows by KIND. Row 3 wants two places (Repeat 2) and keeps its aiming
        // for 2 seconds after the last one. The effect table above has just KIND 1, so the marks
        // of rows 5, 6 and 9 name effects that have no row.
        LoadSample<COMMON_BATTLE_SKILL_INFO>(R"(
            [TABLE]
            KIND  ModeType  InvokeType              Repeat  SelectSkillEffect  SkillGuide     DeferrdControllerDestroy  Target        Targetable
            1     2         INVOKE_SELECT_UNIT      1       -                  -              0                         TARGET_ENEMY  Soldier
            2     2         INVOKE_INSTANCE         1       -                  -              0                         -             -
            3     2         INVOKE_SELECT_POSITION  2       (Effect.1)         -              2                         -             -
            4     2         INVOKE_DRAG_POSITION    1       (Effect.1)         -              0                         -             -
            5     2         INVOKE_DRAG_DIRECTION   1       -                  (Effect.4:1:1) 0                         -             -
            6     2         INVOKE_DRAG_VERTICAL    1       -                  (Effect.4:1:1) 0                         -             -
            9     2         INVOKE_SELECT_POSITION  1       (Effect.8)         -              0                         -             -
        )");
        StandIn::Instance().onStep = [] {};  // nobody falls
        auto battle = Data(CombatOf(EnumBattle::BATTLE_MONSTER));
        battle.Attacker[0].SquardData[0].EngagedUnits.push_back({.UnitID = hero, .Level = 1});
        Enter(battle);
        // Keeps heroes from firing by themselves, which would add points that no touch caused. One
        // test turns this off to see just that.
        LocalData::PauseCombatAutoSkill = true;
        LocalData::BattleSkillCommandable = true;
        auto& ground = *new SceneObject("ground");
        ground.layer = Defines::LAYER_Ground;
        ground.add<GroundCollider>();
        GameCameraController::TurnOffCurCamera();  // the test's own camera looks straight down
        camera.object().setPosition({0, 50, 0});
        camera.object().setRotation(lookRotation({0, -1, 0}, {0, 0, 1}));
    }

    // Returns whether there is something left to aim. The effect is asked for only once the skill
    // is prepared, and a skill that fires at once gives false although it was used.
    bool Aim(int kind) {
        return Skills::PrepareSkill(hero, squad, *COMMON_BATTLE_SKILL_INFO::Instance().GetTABLE(kind)) &&
               Skills::PlaySkillPrepareEffect();
    }
    // What a finger does: taps, presses, drags or releases, at x and z.
    struct Touch {
        char what;
        float x = 0, z = 0;
    };
    // Turns a place on the ground into the pixel above it and puts the finger there before the
    // handler runs. Drags and releases are told no position, so they depend on that touch, while
    // taps and presses also get the ray through the same pixel. The steps let a frame pass with
    // the finger down and another with it lifted.
    void Do(const Touch& touch) {
        const Vec2 pixel(camera.worldToScreen({touch.x, 0, touch.z}));
        touchDown(1, pixel);
        step();
        const Ray ray = camera.screenPointToRay(pixel);
        if (touch.what == 't') Skills::OnClickProc(ray, ~0u);
        if (touch.what == 'p') Skills::OnPressProc(true, ray, ~0u);
        if (touch.what == 'd') Skills::OnDragProc(false, {});
        if (touch.what == 'r') Skills::OnDragEndProc(false);
        touchUp(1);
        step();
    }
    // The start and end of each line that the library was told.
    static Points Ordered() {
        Points points;
        // The way to a pixel and back costs some precision, so each point is rounded to tenths:
        // 1.98 becomes 19.8, then 20, then 2.0. Expected values must therefore have one decimal at
        // most.
        for (const Vec3& point : StandIn::Instance().skillPoints) points.push_back(round(point * 10.0f) / 10.0f);
        return points;
    }
};

TEST_F(SkillAiming, GoWhereThePlayerPoints) {
    // A place is sent as two points, itself and one 0.1 further along z: (1, 0, 2) and (1, 0,
    // 2.1). A line is sent as its start, raised by 0.1, and its end. Row 6 turns the drag by a
    // quarter, so a finger that goes from (0, 0) to (0, 4) gives an end at (-4, 0, 0). Nothing is
    // sent until each place that the skill wants is chosen.
    const struct {
        const char* name;
        int skill;
        std::vector<Touch> touches;
        Points points;
        bool isAimed = false;  // whether the aiming goes on
    } cases[] = {
        {"two places", 3, {{'t', 1, 2}, {'t', 3, 4}}, {{1, 0, 2}, {1, 0, 2.1f}, {3, 0, 4}, {3, 0, 4.1f}}, true},
        {"one place of two", 3, {{'t', 1, 2}}, {}, true},
        {"a place whose mark can't be shown", 9, {{'t', 1, 2}}, {{1, 0, 2}, {1, 0, 2.1f}}},
        {"where the finger lets go", 4, {{'d', 1, 2}, {'r', 5, 6}}, {{5, 0, 6}, {5, 0, 6.1f}}},
        {"along a line", 5, {{'p', 0, 0}, {'d', 0, 4}, {'r', 0, 4}}, {{0, 0.1f, 0}, {0, 0, 4}}},
        {"across a line", 6, {{'p', 0, 0}, {'d', 0, 4}, {'r', 0, 4}}, {{0, 0.1f, 0}, {-4, 0, 0}}},
        {"a line that never began", 5, {{'d', 0, 4}, {'r', 0, 4}}, {}, true},
        {"a line after a mere tap", 5, {{'p', 9, 9}, {'p', 0, 0}, {'d', 0, 4}, {'r', 0, 4}}, {{0, 0.1f, 0}, {0, 0, 4}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        StandIn::Instance().skillPoints.clear();
        ASSERT_TRUE(Aim(c.skill));
        EXPECT_TRUE(BattleManager::IsPauseBattle());
        for (const Touch& touch : c.touches) Do(touch);
        EXPECT_EQ(Ordered(), c.points);
        EXPECT_EQ(Skills::HasSkillData(), c.isAimed);
        // The pause ends with the order and not with the aiming: after two places for row 3 the
        // battle goes on while HasSkillData is still true.
        EXPECT_EQ(BattleManager::IsPauseBattle(), c.points.empty());
        Skills::ClearSkillController();
        step();
        EXPECT_FALSE(findFirst<EffectEntity>());
    }
}

TEST_F(SkillAiming, GoToTheUnitThatHeTaps) {
    LoadSample<COMMON_UNIT_PUBLIC_INFO>("[TABLE]\nKIND AssetName\n1 unit");
    LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND PublicInfoKIND IsDestoryable\n1 1 1");
    LoadSample<COMMON_UNIT_VEHICLE_INFO>("[TABLE]\nKIND PublicInfoKIND IsDestroyable\n1 1 true");
    const ObjID tank(EnumCategory::Vehicle, 1, 13), friendly(EnumCategory::Soldier, 1, 14),
        hostile(EnumCategory::Soldier, 1, 15);
    // Puts a living unit at x and gives its object a box in the unit layer for the tap's ray to
    // hit. The boxes are 2 wide and the units stand 5 apart, so a tap meets one of them at most.
    const auto push = [&](const ObjID& team, const ObjID& squadID, const ObjID& unit, float x) {
        SQUAD_UNIT_DATA data{.m_UnitID = unit, .m_Position = {x, 0, 0}};
        data.m_Stat.m_MaxHealth = data.m_Stat.m_TotalHealth = 10;
        WBattleObjContainer::PushBattleObject(team, player, squadID, data);
        SceneObject& view = WBattleObjContainer::FindBattleObject(unit)->object();
        view.layer = Defines::LAYER_Unit;
        view.add<BoxCollider>().size = {2, 0, 2};
    };
    push(defenders, monsters, hostile, 0);
    push(attackers, squad, friendly, 5);
    push(defenders, monsters, tank, 10);
    // A friend ends the aiming without an order, but a tank, which isn't in the row's Targetable,
    // is treated like empty ground and leaves the player aiming.
    const struct {
        const char* name;
        float x;
        bool isFired, isAimed;
    } cases[] = {
        {"an enemy", 0, true, false},
        {"a friend, whom it isn't for", 5, false, false},
        {"a kind that it can't hit", 10, false, true},
        {"nobody", 15, false, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        StandIn::Instance().skillPoints.clear();
        ASSERT_TRUE(Aim(1));
        Do({'t', c.x, 0});
        EXPECT_EQ(!Ordered().empty(), c.isFired);
        EXPECT_EQ(Skills::HasSkillData(), c.isAimed);
        Skills::ClearSkillController();
    }
    StandIn::Instance().skillPoints.clear();
    EXPECT_FALSE(Aim(2));  // fires at once, around the player's own squad
    // The friendly soldier at x = 5 was pushed into the player's squad, hence the place.
    EXPECT_EQ(Ordered(), (Points{{5, 0, 0}, {5, 0, 0.1f}}));
}

TEST_F(SkillAiming, AreHeldBack) {
    const auto shoot = [this] { Do({'d', 1, 2}), Do({'r', 1, 2}); };
    ASSERT_TRUE(Aim(4));
    // The check is asked with the hero's ID, so comparing it here also proves that the right hero
    // is asked about.
    Skills::CheckUnusable = [this](const ObjID& heroID) { return heroID == hero; };
    step();
    shoot();
    EXPECT_TRUE(Ordered().empty());
    EXPECT_TRUE(Skills::HasSkillData());  // the player can still aim
    Skills::CheckUnusable = {};
    step();
    // Letting go while cancel is held ends the aiming without an order, unlike the case above,
    // where the aiming survives.
    Skills::IsCancelHeld = true;
    shoot();
    EXPECT_TRUE(Ordered().empty());
    EXPECT_FALSE(Skills::HasSkillData());

    ASSERT_TRUE(Aim(4));
    // With the block set too, the held cancel has no effect and the place is sent.
    Skills::IsCancelHeld = Skills::IsBlockInputCancel = true;
    shoot();
    EXPECT_EQ(Ordered().size(), 2u);

    // A place that is chosen while the skill can't be fired is dropped.
    StandIn::Instance().skillPoints.clear();
    ASSERT_TRUE(Aim(9));
    Skills::CheckUnusable = [](const ObjID&) { return true; };
    Do({'t', 1, 2});
    Skills::CheckUnusable = {};
    Do({'t', 3, 4});
    EXPECT_EQ(Ordered(), (Points{{3, 0, 4}, {3, 0, 4.1f}}));

    Skills::Reset();
    bool taken = false;
    GameCameraController::OnDragProcEvent({1, 1}, taken);
    EXPECT_FALSE(taken) << "a finger moves the view again";
}

TEST_F(SkillAiming, NeverGoIntoTheFog) {
    // All of the map is hidden. A place skill let go in the fog loses its aiming, and a line skill
    // keeps it.
    StandIn::Instance().fogWidth = StandIn::Instance().fogHeight = 4;
    StandIn::Instance().fog = 0;
    BattleManager::Info().MapWidth = BattleManager::Info().MapHeight = 40;
    Pass(0.3);
    ASSERT_TRUE(Aim(4));
    Do({'d', 1, 2}), Do({'r', 1, 2});
    EXPECT_FALSE(Skills::HasSkillData());

    // A line can still be drawn to another place.
    ASSERT_TRUE(Aim(5));
    Do({'p', 0, 0}), Do({'d', 0, 4}), Do({'r', 0, 4});
    EXPECT_TRUE(Skills::HasSkillData());
    EXPECT_TRUE(Ordered().empty());
    BattleManager::ShowWarFog(false);
    // There is no new press here, so the line still starts where the finger went down in the fog,
    // at (0, 0).
    Do({'d', 3, 0}), Do({'r', 3, 0});
    EXPECT_EQ(Ordered(), (Points{{0, 0.1f, 0}, {3, 0, 0}}));
}

TEST_F(SkillAiming, LetALineBeginAnewThatBeganInTheFog) {
    // Four cells over a map of 40 are 10 wide each, so (0, 0) lies in a hidden edge cell, while
    // 12, 15 and 16 fall into the second cell, which can be seen.
    StandIn::Instance().fogWidth = StandIn::Instance().fogHeight = 4;  // only the edges of the map are hidden
    BattleManager::Info().MapWidth = BattleManager::Info().MapHeight = 40;
    Pass(0.3);
    ASSERT_TRUE(Aim(5));
    Do({'p', 0, 0}), Do({'d', 15, 15}), Do({'r', 15, 15});
    EXPECT_TRUE(Ordered().empty());
    // This press replaces the hidden start. If the old one were kept, the line would be refused
    // again.
    Do({'p', 15, 12}), Do({'d', 15, 16}), Do({'r', 15, 16});
    EXPECT_EQ(Ordered(), (Points{{15, 0.1f, 12}, {15, 0, 16}}));
}

// The plates over the units have a camera of their own, which is asked first.
TEST_F(SkillAiming, TakeATapThatComesThroughTheCameras) {
    GameCameraController::TurnOnCamera<CamComponent_Battle>();
    Pass(1);
    ASSERT_TRUE(Aim(9));
    // The pixel is worked out from the battle camera's own view, so the tap is sure to land on
    // ground that it shows.
    const Vec3 place = GameCameraController::CamGroundPosition();
    const Vec3 seen = GameCameraController::GetCamera(CameraLayerType::C1)->worldToScreen(place);
    GameCameraController::OnClickProc({seen.x, seen.y});
    EXPECT_EQ(Ordered().size(), 2u);
}

TEST_F(SkillAiming, GoWhereTheLibraryWants) {
    LoadSample<COMMON_HERO_GRADE_INFO>("[CONST]\nBATTLE_DEFAULT_PIECE 1");
    // The hero of the fixture has kind 5, which gets skill 6 through the grade row.
    LoadSample<COMMON_HERO_INFO>(
        "[TABLE]\nKIND LV\n5 1\n[GRADE]\nKIND GradeLV GradePiece Skills\n5 0 1 (BattleSkill.6)");
    EXPECT_FALSE(Skills::RequestUseAutoSkill(squad));  // the library knows no place for it
    // These points are passed on as they are, without the raised start or the quarter turn that a
    // finger's line gets with skill 6.
    StandIn::Instance().skillChoice = {{0, 0, 0}, {-4, 0, 0}};
    const Points wanted{{0, 0, 0}, {-4, 0, 0}};

    LocalData::BattleSkillCommandable = false;  // the player only says when
    // An accepted request fires about a second later: nothing after 0.9, the points after 1.1.
    // Until then a second request is refused.
    ASSERT_TRUE(Skills::RequestUseAutoSkill(squad));
    EXPECT_FALSE(Skills::RequestUseAutoSkill(squad));
    Pass(0.9);
    EXPECT_TRUE(Ordered().empty());
    EXPECT_TRUE(Skills::SkillProgressing());
    Pass(0.2);
    EXPECT_EQ(Ordered(), wanted);
    EXPECT_FALSE(BattleManager::IsPauseBattle());

    StandIn::Instance().skillPoints.clear();
    Skills::CheckUnusable = [](const ObjID&) { return true; };
    ASSERT_TRUE(Skills::RequestUseAutoSkill(squad));
    Pass(1.1);
    EXPECT_FALSE(BattleManager::IsPauseBattle());  // the player couldn't aim the skill elsewhere now
    EXPECT_TRUE(Ordered().empty());
    Skills::CheckUnusable = {};

    LocalData::PauseCombatAutoSkill = false;
    Pass(1.1);  // any hero may fire now, at once
    // The skill may go off more than once in this time, so the test asks for whole pairs of points
    // and not for a fixed number.
    EXPECT_EQ(Ordered().size() % 2, 0u);
    EXPECT_FALSE(Ordered().empty());
}

TEST_F(SkillAiming, ShowForAWhileWhereTheyWent) {
    ASSERT_TRUE(Aim(3));
    Do({'t', 1, 2}), Do({'t', 3, 4});
    EXPECT_TRUE(Skills::SkillProgressing());
    Do({'t', 5, 6});  // the aiming is over
    EXPECT_EQ(Ordered().size(), 4u);
    Pass(1);
    // The first skill's 2 seconds have 1 left here. If they still counted, they would end this
    // aiming during the 1.5 seconds below; its own run out in the second after those.
    ASSERT_TRUE(Aim(3));  // the time of the last skill doesn't end this one
    Do({'t', 1, 2}), Do({'t', 3, 4});
    Pass(1.5);
    EXPECT_TRUE(Skills::HasSkillData());
    Pass(1);
    EXPECT_FALSE(Skills::HasSkillData());
}

}  // namespace
}  // namespace game

/*
 * Sends marches as the server would and checks what the player sees of them: troops on their way,
 * their units, gauges, menus, the camera that follows them, and the views of base jumps and
 * scouts. The fixture keeps one march record; a test changes it and calls Send, which stores it in
 * the field's tasks and lets the views catch up. The view is then looked up by the march's ID.
 * Since places follow from begin time, end time and path, the tests let time pass and compare
 * positions.
 */
#include "core/jobs/Held.h"
#include "core/time/GameTimer.h"
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "events/FieldEvents.h"
#include "model/field/DummyFieldTask.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/answer/INFO_DUMMY.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/INFO_DUMMY.h"
#include "net/proto/INFO_TIMEDTASK.h"
#include "ui/hud/GUI_HUDFieldObjectMenu.h"
#include "ui/hud/GUI_HUDGaugePlate.h"
#include "ui/hud/GUI_HUDNoticeIcon.h"
#include "ui/hud/GUI_HUDWarTalk.h"
#include "world/FieldViewsFixture.h"
#include "world/field/FieldTaskViews.h"
#include "world/field/WOFViewBattleTroop.h"
#include "world/field/WOFViewCellCluster.h"
#include "world/troops/FieldTroopEffectManager.h"
#include "world/troops/LineUp.h"
#include "world/troops/TroopBattleAgent.h"
#include "world/troops/TroopSetting.h"

namespace game {
namespace {
using enum EnumFieldTaskState;
using Troop = TroopBattleController::State;

struct MarchViews : FieldViews {
    // Both the record and the lookup in View use this ID, so repeated sends change one and the
    // same march. A test that changes march.GameObjID has to look the view up itself.
    const ObjID id{EnumCategory::FieldTask, EnumFieldTaskKind::Move, 5};
    answer::INFO_FIELD_TASK march{.GameObjID = id,
                                  .OwnerID = ObjID(EnumCategory::User, 0, 7),
                                  .AttackerID = kMine,
                                  .DefenderID = kTheirs,
                                  .Path = answer::INFO_PATH{.PathBegin = answer::INFO_FLOAT_POINT{90, 100},
                                                            .PathEnd = answer::INFO_FLOAT_POINT{110, 100}},
                                  .PosBegin = answer::INFO_POINT{90, 100},
                                  .PosTarget = answer::INFO_POINT{110, 100}};

    MarchViews() {
        LoadSample<CLIENT_FIELD_SETTING>(R"(
            [CONST]
            TROOP_ATTACK_LINE_GAP    2
            TROOP_ADVANCE_SPEED      1
            TROOP_MOVE_FOLLOW_LIMIT  10
            TROOP_MOVE_GAP_X         0.5
            TROOP_MOVE_GAP_Y         0.5
            TROOP_ATTACK_GAP_X       0.5
            TROOP_ATTACK_GAP_Y       0.5
            TROOP_WING_BACK_OFFSET   0.25)");
    }
    // The way is 20 cells long, so the default of 20 seconds makes about one cell a second. Each
    // call starts the time anew: a march that is sent again begins its phase from the start. Times
    // are in milliseconds.
    void Send(EnumFieldTaskState state, int seconds = 20) {
        march.State = static_cast<int>(state);
        march.BeginTime = GameTimer::Now().count();
        march.EndTime = GameTimer::Now().count() + seconds * 1000;
        // The record goes through its byte form, so the test also covers how it is read. Two steps
        // follow because the views need frames to take it up.
        Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(ToBytes(march)));
        step(), step();
    }
    // Null once the march has ended or has no view of its own; a view that is still fading out
    // isn't found here either.
    WOFViewBattleTroop* View() const { return FieldTaskViews::FindTroop(id); }
};

TEST_F(MarchViews, GoThereAndBackAndAreGone) {
    Send(GoToTarget);
    ASSERT_TRUE(View());
    EXPECT_EQ(View()->troop->CurState(), Troop::SendTo);
    pass(10);
    // The troop halts 2 cells before its target, by TROOP_ATTACK_LINE_GAP. It thus goes from 90 to
    // 108 in 20 seconds, and after 10 it is at 90 + 18 / 2 = 99.
    EXPECT_NEAR(View()->troop->MoveTransform->position().x, 99, 0.3);  // it stops before its target
    const TroopBattleAgent* const unit = View()->troop->GetTroopBattleAgent(0);
    ASSERT_TRUE(unit);
    EXPECT_TRUE(unit->IsShown());
    EXPECT_NEAR(View()->MovingPlace().x, 99, 2);
    EXPECT_EQ(std::get<Vec4>(View()->troop->Line().Line->properties["_LineColor"]).w, 1);

    Send(BattleThreadWait);
    pass(1);
    EXPECT_EQ(std::get<Vec4>(View()->troop->Line().Line->properties["_LineColor"]).w, 0);
    Send(ComebackHome);
    pass(10);
    // The way home begins at the target itself: from 110 back to 90, half of it is 100.
    EXPECT_NEAR(View()->troop->MoveTransform->position().x, 100, 0.3);
    GameCameraController::TroopObjID = id;
    step();
    EXPECT_NEAR(GameCameraController::CamGroundPosition().x, View()->MovingPlace().x, 0.5);
    // The cells need a map to stand on. Creating them turns the camera to 130, and the troop that
    // it followed must not pull it back.
    FieldRoot::Instance()->Map->FieldMapData = FieldMapData(1024, 1024, 16);
    WOFViewCellCluster::Create({WOFViewCellCluster::MOVE}, {130, 130});
    pass(3);
    EXPECT_NEAR(GameCameraController::CamGroundPosition().x, 130, 2) << "whoever looks elsewhere stays there";
    WOFViewCellCluster::Remove();
    // The camera follows the march again, so that its end can be seen to clear the followed ID.
    GameCameraController::TroopObjID = id;

    // Finish takes the view out of the lookup at once, but the object lives on for a little over
    // three seconds. The Ref is the way to see both, as View() is already null.
    const Ref<WOFViewBattleTroop> view = View();
    Send(Finish);
    EXPECT_FALSE(View());
    EXPECT_TRUE(GameCameraController::TroopObjID.IsEmpty());
    pass(3);
    EXPECT_TRUE(view);
    pass(0.5);
    EXPECT_FALSE(view);
}

TEST_F(MarchViews, WalkOffIntoTheResourceThatTheyGather) {
    Send(GoToTarget);
    pass(1);
    const Ref<WOFViewBattleTroop> view = View();
    Send(CollectResource);
    // Gathering ends the view for the lookup in the same way, while the troop still walks on for
    // more than two seconds.
    EXPECT_FALSE(View());
    pass(2);
    EXPECT_TRUE(view);
    pass(2);
    EXPECT_FALSE(view);
}

TEST_F(MarchViews, HaveUnitsOnlyNearTheView) {
    // With 2000 seconds for 18 cells the troop hardly moves, so the distances below stay true.
    Send(GoToTarget, 2000);
    const auto hasUnits = [&] { return View()->troop->GetTroopBattleAgent(0) != nullptr; };
    // The order of the cases matters, as the limits for coming and going differ. Units that exist
    // stay at 23 and go at 25; once gone they are still missing at 20 and come back at 17. The gap
    // keeps them from being made and destroyed again and again at one border.
    const struct {
        float away;
        bool units;
    } cases[] = {{0, true}, {23, true}, {25, false}, {20, false}, {17, true}};
    for (const auto& c : cases) {
        GameCameraController::SetPosition(View()->troop->MoveTransform->position() + Vec3(0, 0, c.away));
        step(), step();
        EXPECT_EQ(hasUnits(), c.units) << c.away;
    }
    // Zooming out removes the units as well, even though the camera is still as near as in the
    // last case.
    SeamlessManager::RefreshLOD(60);
    step();
    EXPECT_FALSE(hasUnits());
    SeamlessManager::RefreshLOD(SeamlessManager::ZoomNear);
}

TEST_F(MarchViews, ShowHowTheBattleGoes) {
    Show(kTheirs, {.x = 110});
    GameCameraController::SetPosition({108, 0, 100});
    step(), step();
    Send(BattleThreadWait);
    // The battle alone doesn't bring up a gauge at once. It is there after the progress has been
    // told and some seconds have gone by, and it leaves when the troop goes home.
    EXPECT_FALSE(plates.FindHUD<GUI_HUDGaugePlate>(kTheirs));
    View()->troop->SetBattleProgress(0.75f, 0.5f);
    pass(7);
    ASSERT_TRUE(plates.FindHUD<GUI_HUDGaugePlate>(kTheirs));
    EXPECT_TRUE(View()->troop->GetTroopBattleAgent(0)->IsShown());
    View()->troop->SetBattleProgress(0, 0);  // nobody is left
    Send(ComebackHome);
    pass(2);
    EXPECT_FALSE(plates.FindHUD<GUI_HUDGaugePlate>(kTheirs));
}

TEST_F(MarchViews, UnitsMoveUpIntoFreePlaces) {
    GameCameraController::SetPosition({108, 0, 100});
    Send(BattleThreadWait);
    TroopBattleAgent* const unit = View()->troop->GetTroopBattleAgent(0);
    ASSERT_TRUE(unit);
    // Slots count row by row, so this is the middle of the third row. With nobody before it, the
    // unit has to move up until its slot is below kColumns, that is, in the first row.
    unit->SetSlot(2 * TroopUnit::kColumns + TroopUnit::kCenter);
    pass(1);
    EXPECT_LT(unit->Slot(), TroopUnit::kColumns);
    // A corner of the first row is a wrong place for a lone unit. Going home sets it back to the
    // middle within the two steps of Send.
    unit->SetSlot(0);
    Send(ComebackHome);
    EXPECT_EQ(unit->Slot(), TroopUnit::kCenter) << "home in its own place";
}

TEST_F(MarchViews, AreInTheMiddleOfABattleWhenTheyComeIntoView) {
    const auto soldiers = static_cast<std::int64_t>(ObjID(EnumCategory::Soldier, 1).ContentID());
    march.AttackerSquads = {
        {.GameObjID = ObjID(EnumCategory::Squad, 0, 1), .Units = {{.ContentID = soldiers, .Count = 100}}}};
    // This is the first time the march is sent, so the view is created in the midst of the fight
    // and has no walk to finish: the unit has to attack right away.
    Send(BattleThreadWait);
    EXPECT_EQ(View()->troop->GetTroopBattleAgent(0)->Animation(), "attack");
}

TEST_F(MarchViews, OfferWhatCanBeOrdered) {
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND  Type\n1  1\n2  2\n3  3");
    // Each menu type has a single button, different from all others, so the button that is found
    // tells which menu was chosen.
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>(R"(
        [MENU]
        Category  MenuType  Button1
        106       1         WorkAcceleration
        106       4         FieldTroopInfo
        106       7         EnterCombat
        106       9         ReturnCombat
        106       11        FieldStopRelayAction
        106       13        FieldInformatoin)");
    using enum eWorldObjectOrder;
    const ObjID bear(EnumCategory::Monster, 1, 1), tank(EnumCategory::Monster, 2, 2),
        fortress(EnumCategory::Monster, 3, 3);
    // In battle the menu depends on the target: the monster's Type decides between three menus,
    // and a player's base shares the one of Type 3. On the way out and back the state alone
    // decides in these cases.
    const struct {
        const char* name;
        EnumFieldTaskState state;
        ObjID target;
        eWorldObjectOrder offered;
    } cases[] = {
        {"on its way", GoToTarget, kTheirs, WorkAcceleration},
        {"back", ComebackHome, kTheirs, FieldTroopInfo},
        {"an elite monster", BattleThreadWait, tank, EnterCombat},
        {"another", BattleThreadWait, bear, ReturnCombat},
        {"an empire's", BattleThreadWait, fortress, FieldStopRelayAction},
        {"a base", BattleThreadWait, kTheirs, FieldStopRelayAction},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        march.DefenderID = c.target;
        Send(c.state);
        View()->troop->MoveTransform->send("OnClick");
        step();
        EXPECT_TRUE(plates.FindObjectMenuDisplay(c.offered));
        plates.CloseFieldObjectMenu();
        pass(1);
    }
    // Here the menu is open before the battle begins. The change of state has to swap its buttons
    // without a second touch.
    march.DefenderID = tank;
    Send(GoToTarget);
    View()->troop->MoveTransform->send("OnClick");
    Send(BattleThreadWait);
    EXPECT_TRUE(plates.FindObjectMenuDisplay(EnterCombat)) << "it was selected on its way";
}

TEST_F(MarchViews, WaitTheirTurnBeforeTheSameTarget) {
    // The icon belongs to the waiting: it stands under the march's own ID and goes as soon as the
    // state changes.
    Send(ReadyBattle);
    EXPECT_TRUE(plates.FindHUD<GUI_HUDNoticeIcon>(id));
    Send(ComebackHome);
    EXPECT_FALSE(plates.FindHUD<GUI_HUDNoticeIcon>(id));
}

TEST_F(MarchViews, StandInRowsByWhatTheyAre) {
    const auto squad = [](EnumCategory category, int kind, int hero) {
        return answer::INFO_SQUAD{
            .GameObjID = ObjID(EnumCategory::Squad, 0, kind),
            .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, hero, hero)}},
            .Units = {{.ContentID = static_cast<std::int64_t>(ObjID(category, kind).ContentID()), .Count = 100}}};
    };
    Send(GoToTarget);
    const auto slots = [&] {
        std::vector<int> all;
        for (const TroopUnit& unit : LineUp(View()->March())) all.push_back(unit.slot);
        return all;
    };
    // A march without squads still gets one unit, in the middle of the first row.
    EXPECT_EQ(slots(), std::vector{3});
    // The vehicle is sent first but stands last, since rows go by what the units are. Hero 2 leads
    // three squads and counts once.
    march.AttackerSquads = {squad(EnumCategory::Vehicle, 4, 1), squad(EnumCategory::Soldier, 1, 2),
                            squad(EnumCategory::Soldier, 2, 2), squad(EnumCategory::Soldier, 3, 2)};
    march.AttackerSquads.push_back({.GameObjID = ObjID(EnumCategory::Squad, 0, 9)});  // a squad that has lost all
    Send(GoToTarget);
    // The numbers fit rows of seven with their middles at 3, 10 and 17. The two heroes stand on
    // both sides of 3, the soldiers fill the next row from its middle outwards, and the vehicle
    // has the third. The empty squad adds nothing.
    EXPECT_EQ(slots(), (std::vector{2, 4, 10, 9, 11, 17}));  // two heroes, three soldiers, a vehicle
}

TEST_F(MarchViews, StandInOtherFormationsToo) {
    LoadSample<COMMON_CUSTOMIZING_INFO>("[CONST]\nDEFAULT_TROOPSKIN_KIND 1\n[TABLE]\nKIND AssetName\n2 ships");
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        FIELD_USER_TROOP_SOLDIER_PER_UNIT  100
        FIELD_USER_TROOP_MECHANIC_MULTIPLY 0.5
        FIELD_USER_TROOP_MIN_UNIT          2
        FIELD_USER_TROOP_MAX_UNIT          8)");
    const auto squad = [](EnumCategory category, int kind, int count) {
        const auto content = static_cast<std::int64_t>(ObjID(category, kind).ContentID());
        return answer::INFO_SQUAD{.GameObjID = ObjID(EnumCategory::Squad, 0, kind),
                                  .Units = {{.ContentID = content, .Count = count}}};
    };
    march.AttackerSquads = {squad(EnumCategory::Vehicle, 4, 30), squad(EnumCategory::Soldier, 1, 250),
                            squad(EnumCategory::Soldier, 2, 900)};
    Send(GoToTarget);
    // This is a copy, so that setting its skin below leaves the record of the view as it is.
    FieldTaskObj task = View()->March();
    using enum TroopSetting::FormationType;
    // An odd number of units begins in the middle of its row, as 3, 2, 4, 1, 5; two units leave it
    // free, as 9 and 11 around 10. The first unit's category tells the order: squads as they were
    // sent begin with the vehicle, grouping by category puts soldiers in front. A skin from the
    // table makes the troop one single unit. A skin that isn't there gives one unit for each squad
    // in the order sent, whatever formation is set.
    const struct {
        const char* name;
        TroopSetting::FormationType formation;
        bool counts;
        int skin;
        std::vector<int> slots;
        EnumCategory first;
    } cases[] = {
        {"a unit for each squad", BySquad, false, 0, {3, 2, 4}, EnumCategory::Vehicle},
        {"for each kind", ByCategory, false, 0, {3, 2, 4}, EnumCategory::Soldier},
        {"by their number, at least two", ByTier, true, 0, {3, 2, 4, 9, 10, 11}, EnumCategory::Vehicle},
        {"each category in a row", ByCategoryLine, true, 0, {3, 2, 4, 1, 5, 9, 11}, EnumCategory::Soldier},
        {"the largest fills its row", ByCategoryScale, false, 0, {3, 2, 4, 1, 5, 11, 9}, EnumCategory::Soldier},
        {"a skin", ByCategoryLine, false, 2, {3}, EnumCategory::Vehicle},
        {"an unknown skin", ByCategoryLine, false, 3, {3, 2, 4}, EnumCategory::Vehicle},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        TroopSetting::formation = c.formation;
        TroopSetting::scaleByCount = c.counts;
        task.TroopSkinKIND = c.skin;
        std::vector<int> slots;
        for (const TroopUnit& unit : LineUp(task)) slots.push_back(unit.slot);
        EXPECT_EQ(slots, c.slots);
        EXPECT_EQ(LineUp(task).front().category, c.first);
    }
    // Both settings are static and would otherwise carry over into the tests that follow.
    TroopSetting::formation = ByCategoryLine;
    TroopSetting::scaleByCount = false;
}

TEST_F(MarchViews, FlyWhereTheyScout) {
    // Units exist only near the view, so the camera has to be close before one can be asked for
    // its position.
    GameCameraController::SetPosition({108, 0, 100});
    Send(Scout);
    EXPECT_NEAR(View()->troop->GetTroopBattleAgent(0)->object().position().x, 109, 2);

    // The same scouting is sent again with a speed-up on record. Its place must still move by more
    // than one cell in ten seconds.
    march.AccelHistories = {{.AccelTime = GameTimer::Now().count(), .AccelValue = 60'000}};
    Send(Scout);
    const Vec3 first = View()->troop->ScoutPlace();
    pass(10);
    EXPECT_GT(length(View()->troop->ScoutPlace() - first), 1) << "what sped up its way doesn't hold it back";
}

TEST_F(MarchViews, GoOnInTheTroopOfTheirRally) {
    march.RallyType = static_cast<int>(EnumFieldTaskRally::RallyMember);
    Send(GoToRallyPoint);
    pass(1);
    ASSERT_TRUE(View()->troop->GetTroopBattleAgent(0));
    // Up to here the member's troop walks by itself. Once it has waited at the rally point, the
    // march goes on without units of its own; the view stays, but its touchable part is switched
    // off.
    Send(WaitRally);
    Send(GoToTarget);
    EXPECT_FALSE(View()->troop->GetTroopBattleAgent(0));
    EXPECT_FALSE(View()->troop->MoveTransform->active()) << "touches go to what lies below";
}

TEST_F(MarchViews, FireInAHighArc) {
    // Shell and arc live for 9 seconds, longer than the test, so neither can vanish by age before
    // it is looked for.
    LoadSample<CLIENT_EFFECT_INFO>(R"(
        [TABLE]
        KIND  AssetName  Scale  LifeTime
        1     fx_shell   1      9
        2     fx_dust    1      1
        3     fx_arc     1      9)");
    LoadSample<CLIENT_UNIT_PREFAB>(R"(
        [FIELDBATTLEEFFECT]
        ID  KindProjectile  KindExplosion  FireTime  useArcMesh  ArcMeshEffects
        1   1               2              (0)       1           (3))");
    // Compares the beginning of the name, which lets an instance carry a suffix. It gives null
    // when no effect matches, hence the assertions before each use.
    const auto find = [](std::string_view name) -> SceneObject* {
        for (const SceneObject* const object : rootObjects()) {
            for (EffectEntity* const effect : object->getAll<EffectEntity>()) {
                if (effect->object().name.starts_with(name)) return &effect->object();
            }
        }
        return nullptr;
    };
    auto& gun = *new SceneObject("gun");
    FieldTroopEffectManager::PlayEffect(*CLIENT_UNIT_PREFAB::Instance().GetFIELDBATTLEEFFECT(1), gun, {10, 0, 0});
    // After 0.94 seconds the shell is halfway, at x = 5 and 4.33 up. The whole flight thus takes
    // about 1.88 seconds, and the second wait, to 1.92, ends just after the hit: then the dust
    // appears at the target and not before.
    pass(0.94, 0.02);
    ASSERT_TRUE(find("fx_shell"));
    EXPECT_LT(length(find("fx_shell")->position() - Vec3(5, 4.33f, 0)), 0.02f);
    ASSERT_TRUE(find("fx_arc"));
    EXPECT_EQ(find("fx_arc")->get<LineRenderer>()->points.size(), 6U);  // half of the arc
    EXPECT_FALSE(find("fx_dust"));
    pass(0.98, 0.02);
    ASSERT_TRUE(find("fx_dust"));
    EXPECT_EQ(find("fx_dust")->position(), Vec3(10, 0, 0));
}

TEST_F(MarchViews, HoldTheViewOfHimAloneWhoseBaseJumps) {
    // The owner's number goes into the march's ID too, so the jumps of players 7 and 9 are two
    // separate tasks. Finding the view afterwards tells whether the jump still runs.
    const auto jump = [&](std::uint64_t owner, EnumFieldTaskState state) {
        march.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::MoveIsle, owner);
        march.OwnerID = ObjID(EnumCategory::User, 0, owner);
        Send(state);
        return FieldTaskViews::Find(march.GameObjID) != nullptr;
    };
    const auto isHeld = [] { return Held::Is(Hold::Touches) && Held::Is(Hold::Camera); };
    // The other player's jump is shown but holds nothing. Player 7's own jump holds touches and
    // camera together, until that very jump has finished.
    EXPECT_TRUE(jump(9, GoToTarget));
    EXPECT_FALSE(isHeld());
    EXPECT_TRUE(jump(7, GoToTarget));
    EXPECT_TRUE(isHeld());
    EXPECT_FALSE(jump(9, Finish));
    EXPECT_TRUE(isHeld()) << "another's end is none of his";
    pass(1);
    EXPECT_NEAR(GameCameraController::CamGroundPosition().x, 110, 0.5);  // the player sees the base arrive
    EXPECT_FALSE(jump(7, Finish));
    EXPECT_FALSE(isHeld());
}

TEST_F(MarchViews, AlsoComeToOnePlayerAlone) {
    // The event's ID is the player's own, and the path is that of the fixture, from 90 to 110.
    const auto bytes = ToBytes(answer::INFO_DUMMY_FIELD_TASK{.EventID = User::ObjID(), .Path = march.Path});
    DummyFieldTask::Set(*Nested<proto::INFO_DUMMY_FIELD_TASK>(bytes));
    EXPECT_FALSE(DummyFieldTask::Current());  // not before the player has its timed task
    // The march needs both parts: its path, set above, and this timed task, which lasts another
    // minute. Until the second has come, there is no current march.
    User::UserTimedTaskManager().Upsert(*Nested<proto::INFO_TIMEDTASK>(
        ToBytes(answer::INFO_TIMEDTASK{.TaskUID = 1,
                                       .GameObjID = User::ObjID(),
                                       .EndTime = GameTimer::Now().count() + 60'000,
                                       .Acceleration = static_cast<std::int16_t>(EnumAcceleration::AchieveHero)})));
    step();
    const auto dummy = DummyFieldTask::Current();
    ASSERT_TRUE(dummy);
    // Leads the camera to the end of the path, at 110, and lets the troop talk; the talk is over
    // within four seconds.
    FieldTaskViews::LookAtDummy();
    pass(1);
    EXPECT_TRUE(plates.FindHUD<GUI_HUDWarTalk>(dummy->MyObjID));
    EXPECT_NEAR(GameCameraController::CamGroundPosition().x, 110, 1);
    pass(3);
    EXPECT_FALSE(plates.FindHUD<GUI_HUDWarTalk>(dummy->MyObjID));
    SeamlessManager::RefreshLOD(100);
    step();
    EXPECT_FALSE(FieldTaskViews::Find(dummy->MyObjID));  // hidden from far away
    SeamlessManager::RefreshLOD(SeamlessManager::ZoomNear);
    step();
    EXPECT_TRUE(FieldTaskViews::Find(dummy->MyObjID));
    DummyFieldTask::Set(*Nested<proto::INFO_DUMMY_FIELD_TASK>(bytes));  // another march instead
    step();
    // Compares addresses: the view has to hold the new record itself, as one that kept the former
    // march would show an outdated way.
    EXPECT_EQ(&FieldTaskViews::FindTroop(dummy->MyObjID)->March(), DummyFieldTask::Current().get());
    DummyFieldTask::Remove();
    step();
    EXPECT_FALSE(FieldTaskViews::Find(dummy->MyObjID));

    DummyFieldTask::Set(*Nested<proto::INFO_DUMMY_FIELD_TASK>(bytes));
    DummyFieldTask::Remove();  // while the player was at home
    EXPECT_FALSE(DummyFieldTask::Current());
}

}  // namespace
}  // namespace game

/*
 * Checks the guide that leads the player from button to button towards a mission's goal. Rows of
 * CLIENT_MISSION_GUIDE give the steps, and a mission names its guide by GuideKind. The tests send
 * missions, open displays, click and then ask MissionGuideManager for the current step or look at
 * where GUI_MissionGuide points. The manager's state is static, so following buttons is switched
 * on and off by the fixture. Most tests let a frame or more pass after opening a display, since
 * the guide only then takes notice of it.
 */
#include "data/tables/CLIENT_MISSION_GUIDE.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "engine/Named.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/loading/ContentSteps.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/MissionGuideStep.h"
#include "model/missions/MissionWays.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/INFO_BASE.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_PATH.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_FIRST.h"
#include "net/proto/INFO_BASE.h"
#include "net/proto/INFO_FIELD.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guides/GUI_Talk.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/missions/GUI_MissionGuide.h"
#include "ui/system/PopupDisplay.h"
#include "world/camera/TerritoryFocus.h"
#include "world/territory/EmptyTerritoryCVTO.h"
#include "world/territory/TerritoryFixture.h"

namespace game {
namespace {

// The guide table refers to this display and its buttons by text, in MainKey and ControllerName,
// so the names here have to match the rows. btn_Other is in no row and serves as the wrong button.
struct GUI_GuideTarget : PopupDisplay {
    Bound<Button> btn_First{"btn_First"}, btn_Second{"btn_Second"}, btn_Other{"btn_Other"};
};
const Named<GUI_GuideTarget> s_target;
// A window that can be handed to the title bar as its target, so that going back closes it.
struct GUI_GuideWindow : WindowDisplay, IUseWindowTitleMenuBar {
    std::string MainTitle() const override { return "Market"; }
};
const Named<GUI_GuideWindow> s_window;

struct MissionGuide : GameFixture {
    // Missions 1 and 3 share guide 30. Mission 2 is the most urgent, but its guide 31 needs
    // GUI_Closed, which is never opened here, so it can't lead anywhere by itself.
    MissionGuide() {
        LoadSample<COMMON_MISSION_INFO>(R"(
            [TABLE]
            KIND  MissionType  Priority  GuideKind  CompleteCondition
            1     1            5         30         (GuideComplete.1)
            2     1            3         31         -
            3     1            9         30         -
        )");
        LoadSample<CLIENT_MISSION_GUIDE>(R"(
            [TABLE]
            KIND  Index  Type    MainKey          ControllerName
            30    0      BUTTON  GUI_GuideTarget  btn_First
            30    1      BUTTON  GUI_GuideTarget  btn_Second
            31    0      BUTTON  GUI_Closed       btn_First
        )");
        MissionGuideManager::FollowButtons(true);
    }
    ~MissionGuide() override { MissionGuideManager::FollowButtons(false); }
    static answer::INFO_MISSION Mission(int kind, EnumMissionState state) {
        return {.MissionObjID = ObjID(EnumCategory::Mission, kind), .State = static_cast<std::int8_t>(state)};
    }
    static void Set(int kind, EnumMissionState state) {
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = {Mission(kind, state)}});
    }
    // Gives -2 if there is no current step, which can't be taken for an Index of a row.
    static std::int64_t Now() {
        const auto* const step = MissionGuideManager::CurrentStep();
        return step ? step->index : -2;
    }
};

TEST_F(MissionGuide, LeadsFromButtonToButton) {
    for (const int kind : {1, 2, 3}) Set(kind, EnumMissionState::MissionProcessing);
    EXPECT_EQ(Now(), -2) << "no window fits";
    auto* const window = game::Open<GUI_GuideTarget>();
    pass(1);
    EXPECT_EQ(Now(), 0);
    window->btn_First->click();
    EXPECT_EQ(Now(), 1);
    // A button that isn't the awaited one throws the guide back to its first step.
    window->btn_Other->click();
    EXPECT_EQ(Now(), 0) << "from the beginning";
    window->btn_First->click();
    window->btn_Second->click();
    // The condition of mission 1 is GuideComplete, so the last button sends a request. It carries
    // the kind of the guide, 30, not that of the mission.
    const auto* const complete = Asked<proto::GS_FIRST_CONTENTS_GUIDE_COMPLETE_REQ>();
    ASSERT_TRUE(complete) << "following it was the mission";
    EXPECT_EQ(complete->KIND(), 30);
    EXPECT_EQ(Now(), 0);
    // Mission 3 has the same guide, so the step is 0 again. Once 3 is done as well, only mission 2
    // is left, and its window isn't open.
    Set(1, EnumMissionState::MissionCompleted);
    EXPECT_EQ(Now(), 0) << "the next mission's";
    Set(3, EnumMissionState::MissionCompleted);
    EXPECT_EQ(Now(), -2);
}

TEST_F(MissionGuide, PointsAtWhatItWaitsFor) {
    Set(1, EnumMissionState::MissionProcessing);
    const Ref target = Open<GUI_GuideTarget>();
    // The two buttons lie apart in x and y, so the hand can't seem to point at both.
    target->btn_First->object().localPosition = {30, 40, 0};
    target->btn_Second->object().localPosition = {70, 80, 0};
    step();
    const Ref guide = Opened<GUI_MissionGuide>();
    // Only x and y are compared; the depth of the hand may differ from that of the button.
    const auto pointsAt = [&](const Button& button) {
        const Vec3 hand = guide->FocusRoot->position(), there = button.object().position();
        return guide->FocusRoot->active() && hand.x == there.x && hand.y == there.y;
    };
    EXPECT_TRUE(pointsAt(*target->btn_First));
    target->btn_First->click();
    step();
    EXPECT_TRUE(pointsAt(*target->btn_Second));
    const Ref talk = Open<GUI_Talk>({.talks = {{.Text = "Listen"}}});
    step();
    EXPECT_FALSE(guide->FocusRoot->active()) << "somebody speaks";
    talk->Close();
    target->Close();
    step();
    // The guide may be closed or merely hidden, so it is looked up first, and its root is only
    // asked if it is open.
    EXPECT_FALSE(Opened<GUI_MissionGuide>() && guide->FocusRoot->active());
}

TEST_F(MissionGuide, HidesWhileSomebodyIsOnTheWayToTheChaptersMonster) {
    using enum EnumFieldTaskState;
    LoadSample<COMMON_MISSION_INFO>(R"(
        [TABLE]
        KIND  MissionType  ShowType  GuideKind  GotoAction
        1     8            2         30         (Monster.5)
    )");
    // Has to be set before the marches are built, as they take their owner from User::ObjID().
    User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7);
    Set(1, EnumMissionState::MissionProcessing);
    Open<GUI_GuideTarget>();
    MissionGuideManager::SetFromGoToCurrent(1);
    // Each call sends the same task ID, so the march is replaced and there is never a second one.
    // Only the monster's kind and the state change.
    const auto isShown = [&](std::uint64_t monster, EnumFieldTaskState state) {
        answer::INFO_FIELD_TASK march{.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Usual, 1),
                                      .OwnerID = User::ObjID(),
                                      .State = static_cast<std::int8_t>(state),
                                      .DefenderID = ObjID(EnumCategory::Monster, monster, 9)};
        march.Path = answer::INFO_PATH{};
        const auto bytes = ToBytes(march);
        Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(bytes));
        step();
        return Opened<GUI_MissionGuide>()->FocusRoot->active();
    };
    // GotoAction names Monster 5. A march to monster 4 doesn't matter, one to 5 hides the guide,
    // and on the way home the guide shows again.
    EXPECT_TRUE(isShown(4, GoToTarget));
    EXPECT_FALSE(isShown(5, GoToTarget));
    EXPECT_TRUE(isShown(5, ComebackHome));
}

TEST_F(MissionGuide, GoesWhereThePlayerAskedToBeLed) {
    for (const int kind : {1, 2}) Set(kind, EnumMissionState::MissionProcessing);
    auto* const window = game::Open<GUI_GuideTarget>();
    pass(1);
    // The mission is chosen within the click, before the guide judges that button. Taken for a
    // wrong button, it would undo the choice at once.
    window->btn_Other->onClick.add([] { MissionGuideManager::SetFromGoToCurrent(2); });
    window->btn_Other->click();
    EXPECT_EQ(MissionGuideManager::CurrentStep()->kind, 31) << "the button that brought him here doesn't count";
    MissionGuideManager::StageChangeCheck();
    EXPECT_EQ(MissionGuideManager::CurrentStep()->kind, 31) << "he is on his way";
    // Guide 31 still has no open window. Once the journey no longer protects it, the guide falls
    // back to mission 1, whose window is open.
    MissionGuideManager::CheckDragValid();
    EXPECT_EQ(MissionGuideManager::CurrentStep()->kind, 30);
}

TEST_F(MissionGuide, FollowsTheFirstTouchAfterAJourney) {
    Set(1, EnumMissionState::MissionProcessing);
    auto* const window = game::Open<GUI_GuideTarget>();
    pass(1);
    // Here no click is under way. The exemption for the button that started a journey mustn't be
    // left over, or the next click, which is the right one, would be swallowed.
    MissionGuideManager::SetFromGoToCurrent(1);  // on arrival, long after the touch
    window->btn_First->click();
    EXPECT_EQ(Now(), 1);
}

TEST_F(MissionGuide, GoesOnAfterAReconnect) {
    using enum EnumMissionState;
    Set(1, MissionProcessing);
    Set(2, MissionCompleted);
    auto* const window = game::Open<GUI_GuideTarget>();
    pass(1);
    window->btn_First->click();
    // Loads the missions as a whole, as after a new login: a mission that isn't in the list is
    // gone, while one that is still there keeps its step.
    const auto load = [](std::vector<answer::INFO_MISSION> missions) {
        const auto bytes = ToBytes(answer::INFO_BASE{.Mission = std::move(missions)});
        FindContentStep(EnumUserContents::Mission)->Load(*static_cast<const proto::INFO_BASE*>(Root(bytes)));
    };
    load({Mission(1, MissionProcessing), Mission(2, MissionCompleted)});
    EXPECT_EQ(Now(), 1);
    load({Mission(2, MissionCompleted)});
    EXPECT_EQ(Now(), -2) << "the mission has gone";
}

TEST_F(MissionGuide, StaysUntilThePlayerHasComeBack) {
    // Takes the place of the fixture's guide; its last step now waits for a way back.
    LoadSample<CLIENT_MISSION_GUIDE>(R"(
        [TABLE]
        KIND  Index  Type        MainKey          ControllerName
        30    0      BUTTON      GUI_GuideTarget  btn_First
        30    1      BACKBUTTON  GUI_GuideTarget  btn_Second
    )");
    Set(1, EnumMissionState::MissionProcessing);
    auto* const window = game::Open<GUI_GuideTarget>();
    pass(1);
    window->btn_First->click();
    // Completion would end a guide otherwise, but a BACKBUTTON step still has to bring the player
    // back, so the step stays until that button is clicked.
    Set(1, EnumMissionState::MissionCompleted);
    EXPECT_EQ(Now(), 1);
    EXPECT_EQ(MissionGuideManager::GetGuideState(), "(MissionKind : 1 / GuideKind : 30 -Type : BACKBUTTON/ Index : 1)");
    window->btn_Second->click();
    Set(1, EnumMissionState::MissionFinished);
    EXPECT_EQ(Now(), -2);
}

TEST_F(MissionGuide, GoesOnOnceHeHasComeBack) {
    LoadSample<CLIENT_MISSION_GUIDE>(R"(
        [TABLE]
        KIND  Index  Type        MainKey                 ControllerName
        30    0      BUTTON      GUI_GuideTarget         btn_First
        30    1      BACKBUTTON  GUI_WindowTitleMenuBar  m_btnMenuBarGoBack
        30    2      BUTTON      GUI_GuideTarget         btn_Second
    )");
    Set(1, EnumMissionState::MissionProcessing);
    // The step must count the way back by key just like the click on the bar. Both rounds use the
    // same guide, so the first has to end at step 0.
    for (const bool byKey : {false, true}) {
        SCOPED_TRACE(byKey);
        game::Open<GUI_GuideTarget>();
        pass(1);
        Opened<GUI_GuideTarget>()->btn_First->click();
        // The display of the steps before and after is closed meanwhile; that alone mustn't throw
        // the guide back.
        Opened<GUI_GuideTarget>()->Close();
        auto& further = *game::Open<GUI_GuideWindow>();
        const auto& bar = *game::Open<GUI_WindowTitleMenuBar>({.targetDisplay = further});
        pass(1);
        EXPECT_EQ(Now(), 1);
        byKey ? keyPressed(Key::Escape) : bar.m_btnMenuBarGoBack->click();
        pass(1);
        EXPECT_FALSE(further.IsOpened());
        EXPECT_EQ(Now(), 2);
        // The wrong button resets the guide for the second round, which begins with btn_First
        // again.
        game::Open<GUI_GuideTarget>()->btn_Other->click();
        EXPECT_EQ(Now(), 0);
    }
}

TEST_F(MissionGuide, WaitsWhileSomebodySpeaks) {
    Set(1, EnumMissionState::MissionProcessing);
    auto* const window = game::Open<GUI_GuideTarget>();
    pass(1);
    window->btn_First->click();
    // The click that moves the talk on isn't the awaited button either, but unlike btn_Other it
    // leaves the step alone.
    game::Open<GUI_Talk>({.talks = {{.Text = "Well done"}}})->m_Button_Next_Speech->click();
    EXPECT_EQ(Now(), 1);
}

struct MissionGuideAtHome : TerritoryFixture {};

TEST_F(MissionGuideAtHome, PointsAtPlotsBuildingsAndTheirMenus) {
    LoadSample<CLIENT_MISSION_GUIDE>(R"(
        [TABLE]
        KIND  Index  Type              OBJID           OrderType
        30    0      TERRITORY_OBJECT  -               -
        30    1      TERRITORY_OBJECT  (Building.200)  -
        30    2      WORLDMENU         (Building.200)  UpgradeBuilding
    )");
    // Builds a step by hand, without a mission. Kind and index lead to the row, which holds OBJID
    // and OrderType.
    const auto step = [](int index, MissionGuideStep::Type type) {
        return MissionGuideStep{.kind = 30, .index = index, .type = type};
    };
    const MissionGuideStep toPlot = step(0, MissionGuideStep::Type::TerritoryObject);
    const MissionGuideStep toBarrack = step(1, MissionGuideStep::Type::TerritoryObject);
    const MissionGuideStep toMenu = step(2, MissionGuideStep::Type::WorldMenu);
    auto& plot = Add<EmptyTerritoryCVTO>("plot");
    // The plot is there already, but its district is closed, so there is nothing to point at; the
    // building doesn't stand yet.
    EXPECT_FALSE(toPlot.GetTargetInput() || toBarrack.GetTargetInput());
    OpenDistrict(1);
    EXPECT_EQ(toPlot.GetTargetInput(), &plot.object());

    BuildingCVTO& barrack = Stand(eBuildingKind::BARRACK);
    BuildingCVTO& radar = Stand(eBuildingKind::RADARBASE);
    Own(eBuildingKind::BARRACK, eBuildingStatus::Enable);
    Own(eBuildingKind::RADARBASE, eBuildingStatus::Enable);
    EXPECT_EQ(toBarrack.GetTargetInput(), &barrack.object());
    struct Case {
        BuildingCVTO& touched;
        bool isMeant;
    };
    for (const Case& c : {Case{radar, false}, {barrack, true}}) {
        c.touched.object().send("OnClick");
        pass(2);
        // With true only the menu of the building in the row will do. Without it, the same order
        // on the radar's menu is accepted too.
        EXPECT_EQ(toMenu.GetTargetDisplay(true) != nullptr, c.isMeant);
        EXPECT_TRUE(toMenu.GetTargetInput()) << "the same order of another building is as good";
        // Leaves the barrack's menu open, as the order is taken from it below.
        if (c.isMeant) break;
        plates.CloseTerritoryObjectMenu();
        pass(1);
    }
    SceneObject& order = *toMenu.GetTargetInput(true);
    bool isKnown = false;
    // Asked during the click itself, because afterwards the menu is gone. If the step had lost its
    // target by then, the right button would count as a wrong one.
    const Callable<void(UIButtonBase&)> onTouched = [&](UIButtonBase&) { isKnown = toMenu.GetTargetInput() == &order; };
    Button::onClickGlobal.add(onTouched);
    order.get<Button>()->click();
    // The listener is global and refers to locals of this test, so it has to be removed before
    // they end.
    Button::onClickGlobal.remove(onTouched);
    EXPECT_TRUE(isKnown) << "the menu closes first";
}

TEST_F(MissionGuideAtHome, OpensTheMenuOfABuildingThatMakesUnits) {
    OpenDistrict(1);
    Stand(eBuildingKind::BARRACK);
    Own(eBuildingKind::BARRACK, eBuildingStatus::Enable);
    Busy(BuildingContainer::IDOf(eBuildingKind::BARRACK), {.kind = EnumAcceleration::Product_Soldier});
    // Makes sure that the building really is producing; otherwise the test would pass without
    // trying the case it is about.
    ASSERT_TRUE(Util::IsBuildingProducing(static_cast<std::uint64_t>(eBuildingKind::BARRACK)));
    Util::MovToTerritoryBuildingPosition(eBuildingKind::BARRACK, {.showGuide = true});
    // Comes after the move has been asked for, and finds no guide to start. The building's menu
    // has to open all the same.
    MissionGuideManager::SetFromGoToCurrent(99);  // a mission without a guide
    pass(2);
    EXPECT_TRUE(plates.FindObjectMenuDisplay(eWorldObjectOrder::UpgradeBuilding));
}

}  // namespace
}  // namespace game

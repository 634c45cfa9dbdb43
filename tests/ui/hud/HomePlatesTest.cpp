/*
 * Opens the plates that float over an object in the world and checks what they show, how a touch
 * on them reaches that object, and when they close. The tests open a plate over one lab through
 * the manager, let frames go by with step() or pass(), and then read the plate's own fields.
 * Server messages, game events and changes to the player's buildings drive the plates from
 * outside. What a touch has done is read from the lab, which records its orders and clicks.
 */
#include "PlateFixture.h"
#include "core/time/GameTimer.h"
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "tools/TableWriter.h"
#include "ui/hud/GUI_HUDGaugePlate.h"
#include "ui/hud/GUI_HUDLevelPlate.h"
#include "ui/hud/GUI_HUDNoticeIcon.h"
#include "ui/hud/GUI_HUDPuppetTalk2.h"
#include "ui/hud/GUI_HUDTerritoryNamePlate.h"
#include "ui/hud/GUI_HUDTimedTaskPlate.h"
#include "ui/hud/GUI_HUDWorldObjectMenu.h"

namespace game {
namespace {
using enum eWorldObjectOrder;

const ObjID kLab = BuildingContainer::IDOf(eBuildingKind::LAB);

struct HomePlates : PlateFixture {
    WorldThing& lab = Make(kLab);

    // The end is reckoned from now and the beginning back from the end, so a task can be put
    // anywhere in its run. With 30'500 left of 120'000 ms, 89'500 have gone by, which is 0.746 of
    // the whole.
    static void Work(std::int64_t taskID, const ObjID& target, std::int64_t left, std::int64_t length) {
        const std::int64_t end = GameTimer::Now().count() + left;
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .TimedTask = {{.TaskUID = taskID,
                           .GameObjID = target,
                           .BeginTime = end - length,
                           .EndTime = end,
                           .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Upgrade)}}});
    }
};

TEST_F(HomePlates, AClockShowsWhatTakesTime) {
    struct Case {
        const char* name;
        GUI_HUDTimedTaskPlate::PARAM param;
        bool isHero;
        const char* clock;
        float gauge;
    };
    Work(1, kLab, 30'500, 120'000);
    Work(2, ObjID(EnumCategory::Hero, 3, 1), 30'500, 120'000);
    const std::int64_t now = GameTimer::Now().count();
    // The half second above 30 keeps the clock at 00:30 while a frame goes by, since parts of a
    // second are cut off: 75.9 also gives 01:15, not 01:16. A gauge fills with the time gone, 89.5
    // / 120, but a hero's shows the time left, 30.5 / 120 = 0.254. Both lie within the tolerance
    // of 0.02.
    const Case cases[] = {
        {"a building's task", {.timedTaskID = 1}, false, "00:30", 0.75f},
        {"a hero's runs empty", {.timedTaskID = 2}, true, "00:30", 0.25f},
        {"an outpost's", {.BeginTime = now - 89'500, .EndTime = now + 30'500}, false, "00:30", 0.75f},
        {"a part", {.fPercent = 0.4567f}, false, "45.7%", 0.4567f},
        {"a scene's own", {.fPercent = 0.5f, .fTime = 75.9f}, false, "01:15", 0.5f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        auto* const plate = manager.OpenHUD<GUI_HUDTimedTaskPlate>(&lab, c.param);
        step();
        // The plate holds two countdowns, and the category of the task's target decides which is
        // shown, even though both tasks are opened over the lab.
        const Countdown& shown = c.isHero ? plate->m_hero : plate->m_default;
        EXPECT_TRUE(shown.IsShown());
        EXPECT_EQ(shown.Text(), c.clock);
        EXPECT_NEAR(shown.Part(), c.gauge, 0.02f);
        plate->Close();
    }
    auto* const plate = manager.OpenHUD<GUI_HUDTimedTaskPlate>(&lab, {.timedTaskID = 9});
    step();
    EXPECT_FALSE(plate->IsOpened()) << "no such task";
}

TEST_F(HomePlates, ATouchOnANoticeDoesWhatItStandsFor) {
    struct Case {
        eWorldObjectOrder notice;
        std::vector<eWorldObjectOrder> orders;
        int clicks;
        bool stays;
    };
    // An order need not bear the name of its notice: AssignHero gives AssignProduct, and
    // FieldJointAttack gives FieldJoinAttack. Notice is passed on as a click on the object.
    // ProductVehicle and AssignVIPAttend reach the object in neither way, and of these two just
    // the first closes.
    const Case cases[] = {
        {AssignHero, {AssignProduct}, 0, false},
        {AssignSupply, {AssignSupply}, 0, true},
        {CureUnit, {CureUnit}, 0, true},
        {Notice, {}, 1, true},
        {FieldJointAttack, {FieldJoinAttack}, 0, true},
        {ProductVehicle, {}, 0, false},
        {AssignVIPAttend, {}, 0, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.notice));
        auto* const notice = manager.OpenHUD<GUI_HUDNoticeIcon>(&lab, {.operation = c.notice});
        step();
        notice->m_btnAction->click();
        EXPECT_EQ(lab.orders, c.orders);
        EXPECT_EQ(lab.clicks, c.clicks);
        EXPECT_EQ(notice->IsOpened(), c.stays);
        // The lab serves all the cases, and the comparison is with the whole list of orders, so
        // the record has to be emptied each time.
        lab.orders.clear(), lab.clicks = 0;
        notice->Close();
    }
}

TEST_F(HomePlates, AMenuOffersOrdersAndGoesWithTheChosenOne) {
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>(R"(
        [TABLE]
        WorldObjectOrder     IconSpriteKey  NameKey
        UpgradeBuilding      ICON_UP        ORDER_UP
        BuildingInformation  ICON_INFO      ORDER_INFO)");
    // NoneOrder keeps its place in the row: button 1 is hidden and BuildingInformation stays on
    // button 2 instead of moving up.
    manager.OpenTerritoryObjectMenu(&lab, {UpgradeBuilding, NoneOrder, BuildingInformation});
    step();
    auto* const menu = manager.FindHUD<GUI_HUDWorldObjectMenu>(&lab);
    ASSERT_TRUE(menu);
    EXPECT_EQ(menu->m_orders[0].lblName->text, "ORDER_UP");
    EXPECT_FALSE(menu->m_orders.objectAt(1).active());
    EXPECT_EQ(manager.FindObjectMenuDisplay(BuildingInformation), menu);
    EXPECT_EQ(manager.FindObjectMenuDisplay(RepairBuilding), nullptr);
    menu->GetOrderButton(BuildingInformation)->click();
    EXPECT_EQ(lab.orders, std::vector{BuildingInformation});
    EXPECT_FALSE(menu->IsOpened());
}

TEST_F(HomePlates, ABuildingShowsItsNameAndLevel) {
    LoadSample<COMMON_BUILDING_INFO>(R"(
        [DEFAULT]
        KIND  Name      StartLevel  MaxLevel
        2     LAB_NAME  1           30)");
    Build(eBuildingKind::LAB, 7);
    auto* const name = manager.OpenHUD<GUI_HUDTerritoryNamePlate>(&lab);
    auto* const level = manager.OpenHUD<GUI_HUDLevelPlate>(&lab, {.showUpgrade = true});
    EXPECT_EQ(name->m_lblName->text, "LAB_NAME");
    EXPECT_EQ(level->m_lblLevel->text, "7");
    EXPECT_TRUE(level->m_sprUpgrade->active());
    // The open plate follows the building: the new level appears after a step, without opening it
    // again.
    Build(eBuildingKind::LAB, 8);
    step();
    EXPECT_EQ(level->m_lblLevel->text, "8");

    EXPECT_FALSE(name->ShowName());
    auto& hub = GameEventHandler::Instance();
    hub.AddUpdatedEvent(GameEvent::ID::UPDATE_TERRITORY_NAMEPLATE_SHOW);  // the player drags the camera
    step(), step();
    EXPECT_TRUE(name->ShowName());
    hub.AddUpdatedEvent(GameEvent::ID::UPDATE_TERRITORY_NAMEPLATE_HIDE);
    pass(2);
    // HIDE takes effect only after a delay, which is longer than the 2 that have passed. This SHOW
    // has to cancel it, or the name would be gone after the next 5. The HIDE further down has no
    // SHOW after it, and there 5 are enough.
    hub.AddUpdatedEvent(GameEvent::ID::UPDATE_TERRITORY_NAMEPLATE_SHOW);  // and again, before the name has gone
    pass(5);
    EXPECT_TRUE(name->ShowName());
    hub.AddUpdatedEvent(GameEvent::ID::UPDATE_TERRITORY_NAMEPLATE_HIDE);
    pass(5);
    EXPECT_FALSE(name->ShowName());
    User::BuildingContainer().Remove(kLab);
    step();
    EXPECT_FALSE(level->IsOpened());
}

TEST_F(HomePlates, ABoxGoesByItselfAndANewLineShows) {
    using Talk = GUI_HUDPuppetTalk2;
    auto* const talk = manager.OpenHUD<Talk>(&lab, {.eType = Talk::Type::Default, .Message = "Hello", .CloseTime = 2});
    pass(1);
    EXPECT_TRUE(talk->IsOpend());
    pass(2);
    EXPECT_FALSE(talk->IsOpend());
    // The checks below read the pointer from the first opening, so they also prove that the
    // manager uses the same box again, with a new text and a new time to close.
    manager.OpenHUD<Talk>(&lab, {.eType = Talk::Type::Default, .Message = "Hurry", .CloseTime = 2});
    pass(1);
    EXPECT_TRUE(talk->IsOpend());
    EXPECT_EQ(talk->m_lblOneLineTalk->text, "Hurry");
}

TEST_F(HomePlates, GaugesGlideAndArriveBeforeTheyGo) {
    // A RightGauge of 2 shows as 1, a full bar.
    auto* const gauge = manager.OpenHUD<GUI_HUDGaugePlate>(&lab, {.LeftGauge = 1, .RightGauge = 2});
    EXPECT_EQ(gauge->m_progRight->value, 1);
    gauge->SetGauge(0, 1);
    // The close is asked for while the left bar still has to go from 1 to 0. Halfway, at about
    // 0.5, the plate must still be open; it closes only after the bar has had time to arrive.
    gauge->ReserveClose();
    pass(0.5);
    EXPECT_NEAR(gauge->m_progLeft->value, 0.5f, 0.1f);
    EXPECT_TRUE(gauge->IsOpened());
    pass(1);
    EXPECT_FALSE(gauge->IsOpened());
}

}  // namespace
}  // namespace game

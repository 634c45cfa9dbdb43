// Tests soldiers, machines and their squads, played with the whole client.
#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/troops/UnitContainer.h"
#include "model/troops/UnitFigures.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/INFO_UNIT.h"
#include "peer/battles/BattleStandIn.h"
#include "requests/Base.h"
#include "requests/Field.h"
#include "requests/Troops.h"
#include "ui/system/GUIScene.h"
#include "ui/troops/GUI_UnitProductWindow.h"

namespace game {
namespace {

// Some tests touch their way through the windows, others send requests or feed in notices of the
// server with Receive and then look at the model.
struct SmallWorldOfTroops : SmallWorld {};

TEST_F(SmallWorldOfTroops, ShowsASocketOnceItIsOpen) {
    SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, true, true);
    ASSERT_TRUE(Shows("Your headquarters has grown")) << seen;
    Wait(3);
    // Two improvements are made, one of health and one of damage, each with the same four touches
    // after its name. They are the "2 done" of the next check.
    for (const char* const touch : {"Back", "Barrack", "Train", "Better health", "Improve", "Yes", "Go on", "Not now",
                                    "Better damage", "Improve", "Yes", "Go on", "Not now"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Shows("A bonus opens with 5 improvements, 2 done")) << seen;
    // A bonus that needs 2 improvements is open by now, so it must no longer be announced as one
    // to come.
    EXPECT_EQ(seen.find("opens with 2 improvements"), seen.npos) << seen;

    const auto& window = *GUIScene::Instance()->GetDisplay<GUI_UnitProductWindow>();
    // A copy of the text, because the label itself changes when the buffs are exchanged.
    const std::string before = window.stats[GUI_UnitProductWindow::MaxLife].lbl_abilityValue_ADD->text;
    ASSERT_TRUE(Touch("About this bonus") && Touch("Exchange the buffs") && Touch("Yes")) << seen;
    EXPECT_TRUE(Until([&] {
        return window.stats[GUI_UnitProductWindow::MaxLife].lbl_abilityValue_ADD->text != before;
    })) << "health has lost its buff";
}

TEST_F(SmallWorldOfTroops, HasPlacesForWhoDefendsTheBase) {
    ASSERT_TRUE(Touch("HEROCAMP") && Touch("Who defends you")) << seen;
    EXPECT_TRUE(Shows("0 of 2 places are taken")) << seen;
}

TEST_F(SmallWorldOfTroops, SaysWhyTheBarracksWindowHasClosed) {
    for (const char* const touch : {"Barrack", "Train", "Recruit", "Barrack", "Train", "Finish for"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    constexpr const char* kWhy = "Barrack: the order is ready, and the window has closed.";
    ASSERT_TRUE(Shows(kWhy)) << seen;
    // Without this, the next check would find the words of the first time. Pressing "Less", which
    // belongs to the closed window, has to bring the reason again.
    seen.clear();
    terminal->Press("Less");
    EXPECT_TRUE(Shows(kWhy)) << seen;
}

TEST_F(SmallWorldOfTroops, OrdersNoMoreThanHeHasReadOrChosen) {
    const ObjID recruit(EnumCategory::Soldier, 1);
    // Sets the food he has and repeats the number of recruits unchanged, so only what he can
    // afford differs.
    const auto bring = [&](std::int64_t food) {  // as squads do that come home
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Assets = {{.KIND = static_cast<std::int64_t>(EnumResourcePoint::Food), .Value = food}},
            .Units = {{.ContentID = static_cast<std::int64_t>(recruit.ContentID()),
                       .Count = User::UnitContainer().GetCount(EnumCategory::Soldier, 1)}}});
    };
    // A recruit costs 100 food, so 500 are enough for 5 and the window proposes that many.
    bring(500);
    ASSERT_TRUE(Touch("Barrack") && Touch("Train") && Shows("Recruit 5 of them, and pay: Food 500")) << seen;
    Wait(2);
    bring(1000);
    Wait(1);
    // With 1,000 food the proposal has grown from 5 to 10 since he read it. The press must not
    // order 10 unseen, but show the new number and price first.
    terminal->Press("Recruit");
    ASSERT_TRUE(Shows("It costs more by now.") && Shows("Recruit 10 of them")) << seen;
    ASSERT_TRUE(Touch("Write")) << seen;
    // The same 10, but now he has chosen it himself.
    terminal->Press("10");
    Wait(2);
    bring(1500);
    Wait(1);
    // 1,500 food would be enough for 15, yet a number he chose stays as it is.
    EXPECT_EQ(GUIScene::Instance()->GetDisplay<GUI_UnitProductWindow>()->count.Count(), 10) << seen;
}

TEST_F(SmallWorldOfTroops, RepairsWhatADefeatHasDamaged) {
    const ObjID tank(EnumCategory::Vehicle, 1), first(EnumCategory::Squad, 0, 1);
    // Counts the machines at home. In this test it goes from 5 to 0 while they are away or under
    // repair, and then to 1.
    const auto home = [] { return User::UnitContainer().GetCount(EnumCategory::Vehicle); };
    for (const auto& [building, place] :
         {std::pair(eBuildingKind::HEAD_QUARTER, 1), {eBuildingKind::VEHICLE_FACTORY, 205}}) {
        // Until repeats the request itself, so one that is turned down is sent again in a later
        // frame.
        ASSERT_TRUE(Until([&] { return SendHandle::SendGS_BUILDING_UPGRADE_REQ(building, place, {}, true, true); }))
            << seen;
    }
    SendHandle::SendGS_BUILDING_PRODUCT_ASSIGN_REQ(eBuildingKind::VEHICLE_FACTORY, EnumCategory::Vehicle, 1, 5);
    ASSERT_TRUE(Until([&] { return home() == 5; })) << seen;
    SendHandle::SendGS_SQUAD_REGISTER_REQ(first, {tank.ModValue1(5)});
    SendHandle::SendGS_FIELD_TASK_CREATE_REQ(
        {.targetID = ObjID(EnumCategory::IsleUser, 1, 1), .kind = EnumFieldTaskKind::Move, .squadIDs = {first}});
    // Of the five tanks one comes to the repair shop. The other four don't return, which is why
    // only 1 is expected at the end.
    ASSERT_TRUE(Until([&] { return Util::GetUnitCountInHospital(EnumCategory::Vehicle) == 1; })) << seen;
    // The repair has to outlast his absence: the tank is still waiting afterwards and not yet at
    // home.
    ComeBack();
    EXPECT_EQ(home(), 0) << "it isn't ready";
    ASSERT_TRUE(Touch("Speed up: Repair shop") && Touch("Speed up") && Touch("Use them")) << seen;
    EXPECT_TRUE(Shows("Your machines are as good as new: 1")) << seen;
    EXPECT_TRUE(Until([&] { return home() == 1; })) << seen;
}

TEST_F(SmallWorldOfTroops, MakesSoldiersStrongerByResearch) {
    // What buffs add to the damage of the first soldier, without its base. If the figure is
    // missing, the result is 0 both before and after, and the test fails instead of passing by
    // chance.
    const auto damage = [] {
        for (const UnitFigure& figure : FiguresOf(ObjID(EnumCategory::Soldier, 1))) {
            if (figure.stat == EnumBuffCategory::BaseDamage) return figure.buffed - figure.base;
        }
        return 0.0;
    };
    const double before = damage();
    SendHandle::SendGS_BUILDING_LEARN_REQ(1, 2, {}, true);
    EXPECT_TRUE(Until([&] { return damage() > before; })) << seen;
}

}  // namespace
}  // namespace game

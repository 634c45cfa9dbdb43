/*
 * Checks the prison camp window: the order of its cells, and the requests for labor, release, bail
 * and collecting from all. Capture feeds prisoners in as a labor acknowledgement, and the window
 * sorts them ahead of the free cells and the one still to be opened. Row numbers therefore change
 * with the state, and a test has to know who stands where before it clicks. Some requests are kept
 * without a reply, to see that a second tap sends nothing.
 */
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_BUILDING_POWCAMP_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/Holdings.h"
#include "net/answer/GS_PLUNDER.h"
#include "net/answer/INFO_AtkPlunder.h"
#include "net/proto/GS_PLUNDER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_PrisonCampWindow.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

using Window = GUI_PrisonCampWindow;

struct Prison : GameFixture {  // a camp of level 1 with two cells; heroes 1 and 2 bring in 300 and 500 food
    Prison() {
        // Level 2 holds two prisoners just like level 1, so the first level that brings more cells
        // is 3. That is the number the window shows, in a single cell, although the capacity grows
        // by two.
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  SubLevel  Properties
            104   1      0         (Capacity.1005:BASE:2)
            104   2      0         (Capacity.1005:BASE:2)
            104   3      0         (Capacity.1005:BASE:4)
            [DEFAULT]
            KIND  Name  MaxLevel
            104   Camp  3
            [CONST]
            DEFAULT_SUBLEVEL  0)");
        // Rarity links a hero to the food: Ann has 1 and brings in 300, Bob has 2 and brings in
        // 500. The camp rows are for level 9, the level that Capture gives to its prisoners.
        LoadSample<COMMON_HERO_INFO>("[DEFAULT]\nKIND Name Rare\n1 Ann 1\n2 Bob 2");
        LoadSample<COMMON_BUILDING_POWCAMP_INFO>(
            "[TABLE]\nRare Level LaborResource\n1 9 (Resource.1:300)\n2 9 (Resource.1:500)");
        Build(eBuildingKind::POWCAMP, 1);
    }
    // Tests fill this by position, so the order of the fields matters: {2, false, 50} is Bob, not
    // bailed out, resting for 50 seconds.
    struct Prisoner {
        int hero = 1;
        bool isBail = false;
        int rest = 0;  // seconds until the prisoner can work again
    };
    // Adds or updates the prisoners named and leaves the others as they were, so a test can change
    // one at a time. Times are in milliseconds, hence rest * 1'000, and a next labor time of 0
    // means that the prisoner can work at once.
    static void Capture(const std::vector<Prisoner>& prisoners) {
        const std::int64_t now = GameTimer::Now().count();
        answer::GS_PLUNDER_LABOR_ACK message;
        for (const auto& [hero, isBail, rest] : prisoners) {
            message.AtkPlunders.push_back({.PlunderID = IDOf(hero),
                                           .GameObjID = ObjID(EnumCategory::Hero, hero, hero),
                                           .State = isBail,
                                           .LV = 9,
                                           .Name = "Owner",
                                           .NextLaborTime = rest ? now + rest * 1'000 : 0,
                                           .StartTime = now,
                                           .CompleteTime = now + 100'000,
                                           .Rewards = {ObjID(EnumCategory::Resource, 4, 70)}});
        }
        Receive(message);
        step();
    }
    // Differs from the hero's own ID, 91 for hero 1, so a request that carried the hero instead of
    // the plunder would fail the check.
    static ObjID IDOf(int hero) { return ObjID(EnumCategory::Hero, 90 + hero, 90 + hero); }
    static std::string Cells(const Window& window) {  // "Bob free 3": a prisoner, a free cell, one from level 3 on
        std::string all;
        for (int i = 0; i < window.sheet_list->ItemCount(); ++i) {
            const auto& cell = *window.sheet_list->GetItemData<Window::Cell>(i);
            all += (i ? " " : "");
            all += !cell.prisoner.IsEmpty() ? Row(window, i).lbl_heroName->text
                   : cell.openLevel         ? std::to_string(cell.openLevel)
                                            : "free";
        }
        return all;
    }
    // Takes a position, not a hero. After a Capture the same index may belong to someone else.
    static Window::Block& Row(const Window& window, int index) {
        return *window.sheet_list->GetSheetBlockHandler<Window::Block>(index);
    }
};

TEST_F(Prison, ShowsWhoIsHeldAndWhatIsFree) {
    const auto& window = *Open<Window>();
    EXPECT_EQ(Cells(window), "free free 3");
    EXPECT_FALSE(window.btn_AcquireAll->isEnabled());
    Capture({{1}, {2}});
    EXPECT_EQ(Cells(window), "Bob Ann 3") << "who brings in more comes first";
    // Bob is still held from the call before. Ann moves ahead of him once bailed out, and of the
    // two cells only his is taken, so one is free again.
    Capture({{1, true}});
    EXPECT_EQ(Cells(window), "Ann Bob free 3") << "who is bailed out takes no cell";
    EXPECT_EQ(Row(window, 0).lbl_cost->text, "70");
    // Ann goes back to being held while Bob is bailed out, then she is bailed out too. The bail
    // button has to follow the prisoner through these changes of place.
    Capture({{1}, {2, true}});
    Capture({{1, true}});
    EXPECT_TRUE(Row(window, 1).btn_bail->active() && Row(window, 0).btn_bail->active()) << "wherever they stand";
}

TEST_F(Prison, ClosesWithoutReopeningWhatWasBeforeIt) {
    HistoryManager::Instance().Push_History("GUI_MissionWindow", {});
    // Going back must close the window without opening the mission window that lies in the
    // history.
    Open<Window>()->OnGoBackFromTitleMenu();
    EXPECT_FALSE(scene->IsDisplayOpened("GUI_MissionWindow"));
}

TEST_F(Prison, LetsThemWorkAndGo) {
    server.Faults().Add("silent:GS_PLUNDER_LABOR_REQ=9");
    server.Faults().Add("silent:GS_PLUNDER_PAROLE_REQ=9");
    const auto& window = *Open<Window>();
    // Bob stands in row 0, as he brings in more, and has to rest. Ann in row 1 can work.
    Capture({{1}, {2, false, 50}});
    Row(window, 0).btn_obtain->click();
    EXPECT_TRUE(HasAskedNothing()) << "he has to rest";
    for (int taps = 0; taps < 2; ++taps) Row(window, 1).btn_obtain->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_PLUNDER_LABOR_REQ>()->PlunderID()), IDOf(1));
    EXPECT_TRUE(HasAskedNothing());

    Row(window, 0).btn_release->click();
    EXPECT_NE(Box(), "");
    EXPECT_TRUE(HasAskedNothing());
    // The release goes out only after the first button of the message box is pressed.
    Press(Buttons().front());
    EXPECT_EQ(ObjID(Asked<proto::GS_PLUNDER_PAROLE_REQ>()->PlunderID()), IDOf(2));
    // The state ForceDeleted is what takes Bob off the list and frees his cell.
    Answer(answer::GS_PLUNDER_PAROLE_ACK{
        .AtkPlunders = {{.PlunderID = IDOf(2), .State = static_cast<int>(EnumAtkPlunderState::ForceDeleted)}}});
    step();
    EXPECT_EQ(Cells(window), "Ann free 3");
}

TEST_F(Prison, CollectsFromAllWhoHaveSomething) {
    const auto& window = *Open<Window>();
    // The only prisoner is resting, so collecting from all gives a toast and no request.
    Capture({{1, false, 50}});
    window.btn_AcquireAll->click();
    EXPECT_NE(Toast(), "");
    EXPECT_TRUE(HasAskedNothing());
    // Bob's bail can be collected although he has 50 seconds to rest, and being bailed out puts
    // him in row 0.
    Capture({{2, true, 50}});
    Row(window, 0).btn_bail->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_PLUNDER_BAIL_REWARD_REQ>()->PlunderID()), IDOf(2));
    window.btn_AcquireAll->click();
    EXPECT_TRUE(HasAskedNothing()) << "that hero isn't paid for twice";
    // The refusal ends the wait for Bob's bail, so collecting from all finds something again,
    // though Ann is still resting.
    Refuse(ePACKET_ID::GS_PLUNDER_BAIL_REWARD_ACK, 31);
    window.btn_AcquireAll->click();
    EXPECT_TRUE(Asked<proto::GS_PLUNDER_EXPLOIT_REQ>());
}

}  // namespace
}  // namespace game

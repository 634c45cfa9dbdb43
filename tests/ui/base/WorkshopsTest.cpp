/*
 * Tests the two windows in which a building makes something: books in the market and missiles in
 * the missile center. Both fixtures load small tables, report a building and its resources, and
 * use Work to simulate a task that is under way. The tests then compare cost, time and buttons
 * with those numbers and check which request goes out. Asked and CountAsked take away what they
 * report, so a count after them covers just what came later. A new table or buff has to be in
 * place before the window opens, as the tests don't refresh it for that.
 */
#include "core/time/GameTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MISSILE_PRODUCT_INFO.h"
#include "model/Holdings.h"
#include "model/buffs/CUserBuffManager.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_BUILDING.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_KeyItemWindow.h"
#include "ui/base/GUI_MissileCenterWindow.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/items/GUI_ItemUseWindow.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

struct Workshops : GameFixture {
    // Reports a running task of the building that began a minute ago. Its number is fixed at 3, so
    // a test ends it by reporting 3 as deleted, and a second call stands for the same task.
    static void Work(const ObjID& building, int kind, EnumAcceleration work, int seconds) {  // seconds 0: it ends now
        const auto now = GameTimer::Now().count();
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.TimedTask = {{.TaskUID = 3,
                                                                .GameObjID = building,
                                                                .BeginTime = now - 60'000,
                                                                .EndTime = now + seconds * 1'000,
                                                                .Acceleration = static_cast<std::int16_t>(work),
                                                                .KIND = kind}}});
    }
};

struct Crafts : Workshops {  // a market of level 2, which makes three books at a time; other goods need a higher level
    Crafts() {
        LoadSample<COMMON_CONST_INFO>("[CONST]\nABLE_TO_USE_ITEM_PRODUCTION_ACCEL 1");
        // Each level tells something else about the list: craft 9 is made at level 1 alone and is
        // gone at level 2, craft 1 is made now, and craft 2 first appears at level 3 and again at
        // level 4.
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  SubLevel  Products
            4     1      0         (Craft.9:1)
            4     2      0         (Craft.1:3)
            4     3      0         (Craft.1:3)(Craft.2:1)
            4     4      0         (Craft.2:1)
            [CONST]
            DEFAULT_SUBLEVEL  0)");
        // Craft 1 names the same resource twice on purpose: 60 and 40 have to appear as one cost
        // of 100 for each piece, which makes 300 for the three pieces of level 2.
        LoadSample<COMMON_ITEM_CRAFT_INFO>(R"(
            [TABLE]
            KIND  Type                   Product    Consumptions                    Properties
            1     CraftItem_KeyResource  (Item.11)  (Resource.1:60)(Resource.1:40)  (TimeProduct.610:BASE:20)
            2     CraftItem              (Item.12)  (Resource.1:10)                 -
            9     CraftItem              (Item.11)  -                               -)");
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name Type\n11 Book NORMAL\n12 Tome NORMAL");
        Build(eBuildingKind::MARKET, 2);
        Give(EnumResourcePoint::Food, 500);
    }
    // The position has to match the place in the market's ID below, or the window wouldn't find
    // the tasks that Work reports for it.
    static GUI_KeyItemWindow& OpenWindow() { return *Open<GUI_KeyItemWindow>({.buildingPosition = 4}); }
    static constexpr auto kProduct = EnumAcceleration::Product_Item;
    const ObjID market{EnumCategory::Building, 4, 4};
};

TEST_F(Crafts, TellWhatTheyTakeAndAreAskedForOnce) {
    const Ref window = &OpenWindow();
    std::string listed;
    for (const auto* row : window->m_sheetItem->GetAllItemDatas<GUI_KeyItemWindow::Recipe>()) {
        listed += std::to_string(row->craft.KIND()) + ":" + std::to_string(row->openLevel) + " ";
    }
    // An entry reads kind:level. Level 0 stands for what can be made now, and for the others it is
    // the lowest level that makes them, so craft 2 shows 3 and not 4.
    EXPECT_EQ(listed, "1:0 2:3 ") << "what only lower levels made isn't offered any more";
    EXPECT_EQ(window->m_lblSelectItem->text, "Book");
    // One book takes 20 seconds and three are made at a time, so the window shows 60 seconds.
    EXPECT_EQ(window->m_lblTime->text, "01:00");
    const auto* const cost = window->m_sheetRequirement->GetSheetBlockHandler<GUI_KeyItemWindow::CostBlock>(0);
    EXPECT_NE(cost->lblRequirementValue->text.find("500/ 300"), std::string::npos) << cost->lblRequirementValue->text;
    EXPECT_EQ(cost->sprCheck->spriteName, "able_icon");

    EXPECT_TRUE(tap(*window->m_sheetItem->FindBlockGameObjectAt(1)));
    EXPECT_EQ(window->m_lblSelectItem->text, "Tome");
    EXPECT_FALSE(window->m_btnProduction->isEnabled()) << "of a higher level";
    // Back to the book, because the button stays closed for the tome and no request could go out.
    EXPECT_TRUE(tap(*window->m_sheetItem->FindBlockGameObjectAt(0)));

    // The request names the craft and not the item it yields, and carries the three pieces of the
    // level. The window closes with the request, without waiting for an answer, and the choice is
    // kept in the local data.
    for (int taps = 0; taps < 2; ++taps) window->m_btnProduction->click();
    const auto* const asked = Asked<proto::GS_BUILDING_PRODUCT_REQ>();
    EXPECT_EQ(ObjID(asked->ProductID()).ContentID(), ObjID::MakeContentID(EnumCategory::Craft, 1));
    EXPECT_EQ(asked->ProductCount(), 3);
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_BUILDING_PRODUCT_REQ), 0);
    EXPECT_FALSE(window->IsOpened());
    EXPECT_EQ(ObjID(LocalData::SaveHQSelectItem).KIND(), 1u);
}

TEST_F(Crafts, LeadToWhatIsLackingAndBack) {
    // 100 food are too little for the 300 needed. The button can still be clicked here, but it
    // leads to a message and not to a request; the way to more food is the tap on the cost itself.
    Give(EnumResourcePoint::Food, 100);
    auto& window = OpenWindow();
    window.m_btnProduction->click();
    EXPECT_NE(Toast(), "");
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_TRUE(tap(*window.m_sheetRequirement->FindBlockGameObjectAt(0)));
    step();
    EXPECT_TRUE(Opened<GUI_ItemUseWindow>());
    // The craft window has to be noted as the previous one, or going back from the items would not
    // lead to it.
    EXPECT_TRUE(HistoryManager::Instance().CheckPreviousWindow<GUI_KeyItemWindow>());
}

TEST_F(Crafts, AreSpedUpOrCancelledUntilTheyAreDone) {
    Work(market, 1, kProduct, 89);
    const Ref window = &OpenWindow();
    // With a task under way the label shows the time left instead of the time a new one would
    // take. 89 seconds are 01:29, and comparing four characters leaves room for the seconds that
    // may pass while the window opens.
    EXPECT_EQ(window->m_lblTime->text.substr(0, 4), "01:2") << window->m_lblTime->text;
    // The same button that starts a production offers to speed it up while one is running.
    window->m_btnProduction->click();
    step();
    EXPECT_TRUE(Opened<GUI_TimedTaskAccelerationPopup>());
    scene->CloseDisplay<GUI_TimedTaskAccelerationPopup>();
    step();

    window->m_btnCancel->click();
    EXPECT_NE(Box(), "");
    // Clicking cancel just asks the player; the request must wait until he has pressed the button
    // of the message.
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_BUILDING_PRODUCT_CANCEL_REQ), 0);
    Press(Buttons().front());
    EXPECT_TRUE(Asked<proto::GS_BUILDING_PRODUCT_CANCEL_REQ>());
    EXPECT_FALSE(window->IsOpened());

    OpenWindow();
    // The cancel request was never answered, so task 3 still ran when the window opened again. Now
    // the server reports its end, and a window about a finished task has to close by itself.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.DeletedTaskUID = {3}});
    step();
    EXPECT_FALSE(window->IsOpened()) << "the books are done";
}

struct Missiles : Workshops {  // a center with room for two missiles, of which the player has one
    Missiles() {
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  SubLevel  Properties
            6     1      0         (Capacity.510:BASE:2)(SalvoFire.510:BASE:1)
            [CONST]
            DEFAULT_SUBLEVEL  0)");
        // The arrow can be made at level 1. The bolt needs level 3, which the center reported by
        // Hold doesn't have, so it can be looked at but not made.
        LoadSample<COMMON_MISSILE_PRODUCT_INFO>(R"(
            [TABLE]
            KIND  Name   Tier  Requirements    Consumptions      Properties
            1     Arrow  1     (Building.6:1)  (Resource.3:100)  (TimeProduct.510:BASE:60)(Harm.510:BASE:1250)
            2     Bolt   2     (Building.6:3)  (Resource.3:50)   (TimeProduct.510:BASE:90))");
        Hold(1);
        Give(EnumResourcePoint::Iron, 100);
    }
    // Reports the center again with this number of arrows in store. The number takes the place in
    // the ID that is the position for a building, and each call replaces the earlier store.
    static void Hold(int missiles) {
        const ObjID held = ObjID(EnumCategory::Missile, 1, missiles);
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Buildings = {{.BuildingID = ObjID(EnumCategory::Building, 6, 6),
                           .LV = 1,
                           .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
                           .Description = ToBytes(answer::INFO_BUILDING_DESC_MISSILE{.Goods = {held}})}}});
    }
};

TEST_F(Missiles, AreMadeOneAtATimeWhileThereIsRoom) {
    // The window stays open through all cases, so this also shows that it follows each change.
    // When a missile is being made, its own entry shows the time left, 300 seconds or 05:00, while
    // another entry keeps its normal time; the button is closed in both.
    const auto& window = *Open<GUI_MissileCenterWindow>();
    const struct {
        const char* name;
        int held, iron, working;  // working: the missile that is being made
        std::size_t chosen;
        bool usable;
        const char* time;
    } cases[] = {
        {"room and iron", 1, 100, 0, 0, true, "01:00"},   {"too little iron", 1, 99, 0, 0, false, "01:00"},
        {"full", 2, 100, 0, 0, false, "01:00"},           {"one is being made", 1, 100, 1, 0, false, "05:00"},
        {"another one is", 1, 100, 2, 0, false, "01:00"}, {"of a higher level", 1, 100, 0, 1, false, "01:30"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // The task of the case before has to go first. Otherwise a case without a working missile
        // would still find the center busy.
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.DeletedTaskUID = {3}});
        if (c.working) {
            Work(ObjID(EnumCategory::Building, 6, 6), c.working, EnumAcceleration::Product_Missile, 300);
        }
        Hold(c.held);
        Give(EnumResourcePoint::Iron, c.iron);
        step();
        EXPECT_TRUE(tap(*window.m_sheetItemList->FindBlockGameObjectAt(static_cast<int>(c.chosen))));
        EXPECT_EQ(window.m_btnExec->isEnabled(), c.usable);
        EXPECT_EQ(window.m_lblExecTime->text, c.time);
    }
}

TEST_F(Missiles, TakeTheTimeOfUnitsOfTheirTier) {
    // Two buffs that shorten the time differ just in their target. The arrow is of tier 1 and
    // takes the buff for units of tier 1, 60 - 20 = 40 seconds; if the one for missiles counted
    // too, the window would show 33.
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget   Properties
        1     Passive  Own        (Unit.1)     (TimeProduct.510:ADD:-20)
        2     Passive  Own        (Missile.1)  (TimeProduct.510:ADD:-7))");
    User::CUserBuffManager().Grant({eBuffContributor::VIP},
                                   std::vector{ObjID(EnumCategory::Buff, 1), ObjID(EnumCategory::Buff, 2)});
    EXPECT_EQ(Open<GUI_MissileCenterWindow>()->m_lblExecTime->text, "00:40");
}

TEST_F(Missiles, CostWhatTheWindowShows) {
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget   Properties
        1     Passive  Own        (Missile.1)  (ConsumeResourceProduct.510:DIS:8000))");
    User::CUserBuffManager().Grant({eBuffContributor::VIP}, std::vector{ObjID(EnumCategory::Buff, 1)});
    // The arrow costs 100 iron without the buff, and 90 wouldn't do. Both the mark at the cost and
    // the button must therefore reckon with the lowered price; if one of them used the price of
    // the table, they would contradict each other.
    Give(EnumResourcePoint::Iron, 90);
    const auto& window = *Open<GUI_MissileCenterWindow>();
    const auto* const cost = window.m_sheetRequirements->GetSheetBlockHandler<GUI_MissileCenterWindow::CostBlock>(0);
    EXPECT_TRUE(cost->sprCheck->active()) << cost->lblRequirementValue->text;
    EXPECT_TRUE(window.m_btnExec->isEnabled());
}

TEST_F(Missiles, AreAskedForOnceAndRemembered) {
    Give(EnumResourcePoint::Iron, 500);
    const Ref window = Open<GUI_MissileCenterWindow>();
    for (int taps = 0; taps < 2; ++taps) window->m_btnExec->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_BUILDING_PRODUCT_REQ>()->ProductID()).ContentID(),
              ObjID::MakeContentID(EnumCategory::Missile, 1));
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_BUILDING_PRODUCT_REQ), 0);
    EXPECT_FALSE(window->IsOpened());

    // The window is the same object each time, which is why the old reference still shows its
    // text. A kind given on opening chooses the bolt for this visit, but doesn't replace the
    // memory of the arrow, which was the last one asked for.
    Open<GUI_MissileCenterWindow>({.KIND = 2});
    EXPECT_EQ(window->m_lblMissileName->text, "Bolt") << "to which the way led back";
    scene->CloseDisplay<GUI_MissileCenterWindow>();
    Open<GUI_MissileCenterWindow>();
    EXPECT_EQ(window->m_lblMissileName->text, "Arrow");
}

}  // namespace
}  // namespace game

/*
 * Tests the popup that shortens a running task with items or gold. Work sets when task 3 ends,
 * Have sets the stock of the two items, and OpenPopup opens the popup for that task. A test then
 * selects a row and a count, clicks, and inspects the request. Counts follow from the time left,
 * as a Small cuts 600 s, a Large 3600 s and one gold 60 s. News from the server is followed by a
 * step before its effect on the popup is read.
 */
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/Holdings.h"
#include "model/player/AdHistoryContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/answer/GS_ADVERTISE.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "platform/shop/FilledShop.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_AccelerationInfoPopup.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

using Popup = GUI_TimedTaskAccelerationPopup;
using Type = Popup::ItemData::Type;

struct Acceleration : GameFixture {  // a building that is ready in two and a half hours
    Acceleration() {
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            TIME_VALUE_PER_GOLD        60
            ACCELERATOR_GOLD_KIND      50
            ALL_ACCELERATOR_KIND       51
            ACCELERATOR_ALL_OVER_TIME  3000)");
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Name   Type         Properties
            1     Small  ACCELERATOR  (Accelerator.1:ADD:-600)
            2     Large  ACCELERATOR  (Accelerator.1:ADD:-3600)
            50    Gold   NORMAL       (Accelerator.1:ADD:-60)
            51    All    NORMAL       -)");
        // 151 minutes less the half minute that Work takes off are 9030 s: 15.05 Small, 2.5 Large
        // or 150.5 gold.
        Work(151);
        User::AdHistoryContainer().SetLastRefreshTime(RealTimer::UtcNow());
    }
    // Sends the task under the same TaskUID again, so a later call moves the end of the task
    // already there. The half minute taken off keeps the rest between two whole minutes, so the
    // counts don't tip over within the first frames. With minutes at -1 the end lies 90 s in the
    // past.
    static void Work(int minutes, eBuildingKind building = eBuildingKind::LAB,
                     EnumAcceleration work = EnumAcceleration::Upgrade) {
        const auto now = GameTimer::Now().count();
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .TimedTask = {{.TaskUID = 3,
                           .GameObjID = ObjID(EnumCategory::Building, building, building),
                           .BeginTime = now - 60'000,
                           .EndTime = now + minutes * 60'000 - 30'000,
                           .Acceleration = static_cast<std::int16_t>(work)}}});
    }
    // These are new totals, not additions: Have(16, 0) after Have(20, 0) means that four are gone.
    static void Have(int small, int large) {
        Receive(
            answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 1, 1), .Count = small},
                                                       {.ItemID = ObjID(EnumCategory::Item, 2, 2), .Count = large}}});
    }
    Popup& OpenPopup() {
        EXPECT_TRUE(Popup::DoOpenByCondition(3));
        step();
        return *Opened<Popup>();
    }
    // Lists the rows, each with the count proposed when it is selected: "All 1, Small 15".
    static std::string Proposals(Popup& popup) {
        std::string text;
        for (int i = 0; i < popup.m_sheetItem->ItemCount(); ++i) {
            popup.m_sheetItem->SelectItemAt(i);
            step();
            const auto* const row = popup.m_sheetItem->GetSheetBlockHandler<Popup::Block>(i);
            text += (i ? ", " : "") + row->m_lblName->text + " " + std::to_string(popup.count.Count());
        }
        return text;
    }
};

TEST_F(Acceleration, ProposesWhatItTakes) {
    // Within the stock, items are proposed rounded down and gold rounded up: 15 Small, 2 Large,
    // 151 gold. The row for all appears if the items alone cover the 9030 s: three Large cut 10800
    // s, two only 7200. Gold doesn't help there, and what the player has none of gets no row.
    const struct {
        const char* name;
        int small, large, gold;
        const char* rows;
    } cases[] = {
        {"small ones do the rest", 20, 10, 0, "All 1, Small 15, Large 2"},
        {"only large ones", 0, 3, 0, "All 1, Large 2"},
        {"too few", 0, 2, 0, "Large 2"},
        {"gold", 0, 0, 99, "SHOP_GOLD_NAME 99"},
        {"more gold than it takes", 1, 0, 999, "Small 1, SHOP_GOLD_NAME 151"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Have(c.small, c.large);
        Give(EnumResourcePoint::Gold, c.gold);
        Popup& popup = OpenPopup();
        EXPECT_EQ(Proposals(popup), c.rows);
        popup.Close();
    }
}

TEST_F(Acceleration, BeginsAnewEachTime) {
    Have(0, 2);
    Popup& popup = OpenPopup();
    popup.count.Select(1);
    EXPECT_EQ(OpenPopup().count.Count(), 2) << "while it is open";
    popup.count.Select(1);
    popup.Close();
    OpenPopup().m_btnAcceleration->click();  // opened again before it had disappeared
    // Value1 is the count in an item's ObjID. It has to be the fresh proposal of 2, not the 1
    // selected before closing.
    EXPECT_EQ(ObjID(Asked<proto::GS_TIMEDTASK_ACCELERATION_REQ>()->AccelItem()[0]).Value1(), 2);
}

TEST_F(Acceleration, SpendsOnceForATap) {
    Have(20, 0);
    Popup& popup = OpenPopup();
    // Twenty Small cover the whole time, so row 0 is the row for all and Small comes second.
    popup.m_sheetItem->SelectItemAt(1);
    popup.count.Select(4);
    popup.m_btnAcceleration->click();
    // Clicked before the answer, so it must be neither sent nor kept for later.
    popup.m_btnAcceleration->click();
    const auto* const request = Asked<proto::GS_TIMEDTASK_ACCELERATION_REQ>();
    ASSERT_EQ(request->AccelItem().size(), 1u);
    EXPECT_EQ(ObjID(request->AccelItem()[0]), ObjID(EnumCategory::Item, 1, 4));
    Answer(answer::GS_TIMEDTASK_ACCELERATION_ACK{});
    EXPECT_TRUE(HasAskedNothing());
    Have(16, 0);
    // Four Small cut 40 minutes, from 151 to 111. Going by the time left, 11 would be proposed.
    Work(111);
    step();
    EXPECT_EQ(popup.count.Count(), 4);  // the count that was used last is proposed again
    Work(-1);
    User::UserTimedTaskManager().EndTimedOut();
    step();
    EXPECT_FALSE(popup.IsOpened());
}

TEST_F(Acceleration, SpendsLittleElseIfTheChosenItemIsUsedUp) {
    Have(1, 0);
    Give(EnumResourcePoint::Gold, 999);
    Popup& popup = OpenPopup();
    popup.m_btnAcceleration->click();
    ASSERT_TRUE(Asked<proto::GS_TIMEDTASK_ACCELERATION_REQ>());
    Answer(answer::GS_TIMEDTASK_ACCELERATION_ACK{});
    Have(0, 0);
    Work(141);
    step();
    popup.m_btnAcceleration->click();  // meant for the item
    // Gold is the row that remains, and 8430 s would take 141 of it. A hasty tap may cost just
    // one, so the count drops to 1 here.
    EXPECT_EQ(ObjID(Asked<proto::GS_TIMEDTASK_ACCELERATION_REQ>()->AccelItem()[0]), ObjID(EnumCategory::Item, 50, 1));
}

TEST_F(Acceleration, ProposesEnoughOfTheNextItemOnceTheChosenOneIsUsedUp) {
    Have(1, 2);
    Popup& popup = OpenPopup();
    popup.m_btnAcceleration->click();
    Answer(answer::GS_TIMEDTASK_ACCELERATION_ACK{});
    Have(0, 2);
    Work(141);
    step();
    // From one item to another the full proposal holds, unlike with gold: 8430 s are 2.3 Large,
    // rounded down to 2.
    EXPECT_EQ(popup.count.Count(), 2);
}

TEST_F(Acceleration, SpendsNoMoreThanIsStillNeeded) {
    Have(20, 0);
    Popup& popup = OpenPopup();
    const auto saved = [&] { return std::string(popup.m_lblAccelerationTime->text); };
    // The row for all has to cover the whole time and so rounds up: 15.05 Small become 16.
    EXPECT_EQ(saved(), Util::TimeSpanSecToDigitalString(16 * 600)) << "all that it takes";
    pass(10 * 60, 60);  // the player thinks about it
    EXPECT_EQ(saved(), Util::TimeSpanSecToDigitalString(15 * 600));
    popup.m_sheetItem->SelectItemAt(1);
    // 15 is the most that 8430 s can use, as 14.05 is rounded up. Five minutes later 8130 s need
    // 13.55, so the chosen count is cut to 14, and the request carries that.
    popup.count.Select(15);
    pass(5 * 60, 60);
    EXPECT_EQ(saved(), Util::TimeSpanSecToDigitalString(14 * 600));
    popup.m_btnAcceleration->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_TIMEDTASK_ACCELERATION_REQ>()->AccelItem()[0]).Value1(), 14);
}

TEST_F(Acceleration, ListsAllBeforeTheyAreSpent) {
    // Neither kind is enough alone, with 3000 s from the Small and 7200 from the Large, so both
    // are listed and both are sent.
    Have(5, 2);
    Popup& popup = OpenPopup();
    popup.m_btnAcceleration->click();
    step();
    auto& list = *Opened<GUI_AccelerationInfoPopup>();
    EXPECT_EQ(list.m_sheetItem->ItemCount(), 2);
    EXPECT_TRUE(HasAskedNothing());
    list.m_tgCheck->value = true;
    list.m_btnUse->click();
    EXPECT_EQ(Asked<proto::GS_TIMEDTASK_ACCELERATION_REQ>()->AccelItem().size(), 2u);
    EXPECT_TRUE(LocalData::NotUse_AccelerationList.Value());
    // The stored setting would outlast the test, so it is put back.
    LocalData::NotUse_AccelerationList = false;
}

TEST_F(Acceleration, AsksBeforeMuchIsWasted) {
    Have(0, 9);
    Work(5);
    // One Large cuts 3600 s where 300 are planned for. The 3300 s lost exceed the 3000 of
    // ACCELERATOR_ALL_OVER_TIME, hence the box.
    const AccelerationPlan plan = PlanAcceleration(EnumAcceleration::Upgrade, 300);
    // True doesn't mean that a request went out, since the box still has to be confirmed. The
    // unknown task 99 below gives false.
    EXPECT_TRUE(Popup::SendPacket_AllAcceleration(3, plan, true));
    EXPECT_NE(Box(), "");
    EXPECT_TRUE(HasAskedNothing());
    Press(Buttons().front());
    EXPECT_TRUE(Asked<proto::GS_TIMEDTASK_ACCELERATION_REQ>()->UseComplete());
    EXPECT_FALSE(Popup::SendPacket_AllAcceleration(99, plan, true));
}

TEST_F(Acceleration, WhoHasNothingBuysGoldAndComesBack) {
    const struct {
        const char* name;
        eBuildingKind building;
        EnumAcceleration work;
        // The window to come back to depends on the work: this popup for an upgrade, the
        // production window for soldiers.
        const char* window;
    } cases[] = {
        {"an upgrade", eBuildingKind::BARRACK, EnumAcceleration::Upgrade, "GUI_TimedTaskAccelerationPopup"},
        {"units", eBuildingKind::BARRACK, EnumAcceleration::Product_Soldier, "GUI_UnitProductWindow"},
    };
    const FilledShop shop;
    Build(eBuildingKind::BARRACK, 1);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Work(150, c.building, c.work);
        OpenPopup().m_btnAcceleration->click();
        EXPECT_NE(Box(), "");
        Press(Buttons().front());
        pass(1);
        HistoryManager::Instance().UndoUIHistory();
        pass(1);
        EXPECT_TRUE(scene->IsDisplayOpened(c.window));
        // Otherwise a window left open by one case could let the next one pass.
        scene->CloseAllWindowExceptMainScreenWindows();
    }
}

TEST_F(Acceleration, TakesAnAdvertSoManyTimesADay) {
    LoadSample<COMMON_ADVERTISE_INFO>(R"(
        [ITEMTYPETABLE]
        KIND  Type  Rewards
        1     2     (Item.1:1)
        [CONST]
        AD_BUILDING_ACCEL_LIMIT_CNT   2
        AD_ACCEL_TYPE_VIEW_COOL_TIME  600)");
    // RewardFlag carries how many adverts were taken and EndTime when the last one was; the cool
    // time of 600 s runs from there.
    const auto watched = [](int times, int secondsAgo) {
        Receive(answer::GS_ADVERTISE_ACCEL_REWARD_ACK{
            .AdvertiseReward =
                answer::INFO_ADVERTISE_REWARD{.AdvertiseRewardID = ObjID(EnumAdvertiseType::Accelerator, 7, 1),
                                              .AdvertiseType = static_cast<int>(EnumAdvertiseType::Accelerator),
                                              .AdvertiseKind = 7,
                                              .EndTime = RealTimer::Now().time_since_epoch() / 1s - secondsAgo,
                                              .RewardFlag = times},
            .Command = 2});
        step();
    };
    auto& popup = OpenPopup();
    EXPECT_TRUE(popup.m_lblAdViewButton->text.ends_with("(0/2)")) << popup.m_lblAdViewButton->text;
    for (int taps = 0; taps < 2; ++taps) popup.m_btnAdView->click();
    EXPECT_EQ(Asked<proto::GS_ADVERTISE_ACCEL_REWARD_REQ>()->TaskUID(), 3);
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_FALSE(popup.m_btnAdView->isEnabled());

    watched(1, 30);
    EXPECT_FALSE(popup.m_btnAdView->isEnabled()) << "not twice in a row";
    // 30 of 600 s are over, so about 09:30 is left. Comparing just the minutes leaves room for a
    // second's difference.
    EXPECT_NE(popup.m_lblAdViewButton->text.find("09:"), std::string::npos) << popup.m_lblAdViewButton->text;
    watched(1, 601);
    EXPECT_TRUE(popup.m_btnAdView->isEnabled());
    // The cool time is over, but two of two adverts are used up. A click is still answered, with a
    // toast in place of a request.
    watched(2, 601);
    EXPECT_FALSE(popup.m_btnAdView->isEnabled());
    popup.m_btnAdView->click();
    EXPECT_EQ(Toast(), "E_ADTIMEDTASK_ALREADY_USE");
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(Acceleration, TheLastMomentsCostNothing) {
    // One gold is now worth more time than the 9030 s left, so the rest is free: the click asks to
    // finish the task and spends nothing.
    LoadSample<COMMON_CONST_INFO>("[CONST]\nTIME_VALUE_PER_GOLD 99999999");
    OpenPopup().m_btnAcceleration->click();
    EXPECT_TRUE(Asked<proto::GS_TIMEDTASK_FINISH_REQ>());
}

TEST_F(Acceleration, OpensOnlyForWorkThatGoesOn) {
    EXPECT_FALSE(Popup::DoOpenByCondition(99));
    EXPECT_EQ(Toast(), "COMMON_UI_ERROR_ACCELERATOR_CANNOT_FIND_TARGET");
}

}  // namespace
}  // namespace game

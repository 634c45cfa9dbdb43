/*
 * Runs the buff popup, its purchase and log windows and its daily price refresh against small
 * tables and simulated server messages. A test puts assets in by message or by Give, lets frames
 * pass so that the lists fill, clicks, and takes the request that was sent. What can be bought
 * depends on the gold from the fixture, while the price requests depend on the real clock, which
 * two tests move by a day.
 */
#include "core/time/GameTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_BUILDING_CATSLE_BUFF_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "handlers/Receive.h"
#include "model/Holdings.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_INVEN.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_INVEN.h"
#include "net/proto/GS_USER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_BuffLogPopup.h"
#include "ui/base/GUI_BuffPopup.h"
#include "ui/shop/GUI_PurchaseConfirmationPopup.h"

namespace game {
namespace {

using Popup = GUI_BuffPopup;

struct BuffItems : GameFixture {  // two items for quicker marches, one of them no longer sold, and one for heroes
    BuffItems() {
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Name   Type  Group  AcceptToUseWhenEmpty  Consumptions
            1     Quick  BUFF  30     true                  (Resource.5:100)
            2     Old    BUFF  30     true                  (Resource.5:50)
            3     Hero   BUFF  41     true                  (Resource.5:900))");
        LoadSample<CLIENT_BUILDING_CATSLE_BUFF_INFO>(R"(
            [TABLE]
            ItemKind  Group  ShowState  Sort
            1         30     0          2
            2         30     1          1
            3         41     0          1
            [TABTABLE]
            TabGroup  TabName
            41        Heroes
            30        Marches
            50        Nothing)");
        Give(EnumResourcePoint::Gold, 500);
    }
    static void Hold(int item, int count) {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Items = {{.ItemID = ObjID(EnumCategory::Item, item, item), .Count = count}}});
    }
    // Tab names come first, each followed by a space, then the item kinds with nothing between
    // them: 21 means item 2 before item 1. That reads clearly only while kinds have one digit.
    static std::string Listed(const Popup& popup) {
        std::string all;
        for (const auto* tab : popup.sheetTabButtons->GetAllItemDatas<Popup::TabData>())
            all += std::string(tab->name) + " ";
        for (const auto* item : popup.sheetBuffList->GetAllItemDatas<UsableItem>()) all += std::to_string(item->kind);
        return all;
    }
    static ItemUseRow& Row(const Popup& popup, int index) {
        return *popup.sheetBuffList->GetSheetBlockHandler<ItemUseRow>(index);
    }
};

TEST_F(BuffItems, AreUsedOrBoughtAndLeadToGoldAndBack) {
    const Ref popup = Open<Popup>();
    step();
    // Item 2 is missing as its ShowState is 1 and none is held, and the third tab because no item
    // has group 50. Marches, group 30, precedes Heroes, group 41, although the table names them
    // the other way round.
    EXPECT_EQ(Listed(*popup), "Marches Heroes 1");
    Row(*popup, 0).btn_buy->click();
    step();
    Opened<GUI_PurchaseConfirmationPopup>()->btn_Buy->click();
    EXPECT_EQ(Asked<proto::GS_INVEN_USE_BUFF_REQ>()->ItemKIND(), 1);
    Answer(answer::GS_INVEN_USE_BUFF_ACK{});

    Hold(2, 1);
    step();
    // Item 2 stands first because its Sort is 1 and item 1's is 2.
    EXPECT_EQ(Listed(*popup), "Marches Heroes 21") << "he still has one";
    Row(*popup, 0).btn_use->click();
    EXPECT_EQ(Asked<proto::GS_INVEN_USE_BUFF_REQ>()->ItemKIND(), 2);

    EXPECT_TRUE(tap(*popup->sheetTabButtons->FindBlockGameObjectAt(1)));
    step();
    EXPECT_EQ(Listed(*popup), "Marches Heroes 3");
    // Hero costs 900 and the fixture gives 500, so the click leads to the gold shop instead of a
    // confirmation.
    Row(*popup, 0).btn_buy->click();
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_GOLD_SHOP");
}

TEST_F(BuffItems, TellOfEarlierShields) {
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name\n7 Peace\n8 Truce");
    // Dividing by 1s leaves a plain count of whole seconds, the unit of the log's times: 9,000 -
    // 1,800 = 7,200.
    const std::int64_t now = RealTimer::Now().time_since_epoch() / 1s;
    Receive(answer::GS_USER_SHIELD_LOG_NFY{
        .ShieldLog = {
            {.ShieldID = 1, .ShieldKIND = 7, .BeginTime = now - 9'000, .EndTime = now - 1'800, .IntervalTime = 7'200},
            {.ShieldID = 2, .ShieldKIND = 8, .BeginTime = now - 60, .EndTime = now + 90'000, .IntervalTime = 90'060}}});
    const auto& log = *Open<GUI_BuffLogPopup>();
    step();
    const auto name = [&](int row) {
        return log.sheet_Log->GetSheetBlockHandler<GUI_BuffLogPopup::Block>(row)->lbl_Name->text;
    };
    // The shield that began later takes row 0, though the message has it second. It runs for
    // another 90,000 seconds and gets a different text from the one that ended 1,800 seconds ago.
    EXPECT_EQ(name(0),
              Util::TextFormat("COMMON_BUFFLOG_USEBUFF_USETYPE", GUI_BuffLogPopup::IntervalText(90'060), "Truce"));
    EXPECT_EQ(name(1), Util::TextFormat("COMMON_BUFFLOG_USEBUFF_TYPE", GUI_BuffLogPopup::IntervalText(7'200), "Peace"));
}

TEST_F(BuffItems, AskForTheNewDaysPricesOnce) {
    Give(EnumResourcePoint::ItemBuffSquadMoveSpeed, 1);  // the number of today's purchases
    const Ref popup = Open<Popup>();
    server.Faults().Add("silent:GS_USER_PING_REQ=99");  // a ping's answer would set the clock
    pass(1.5);
    EXPECT_TRUE(HasAskedNothing());
    // A whole day ahead is another date at whatever hour the test runs; the 1.5 seconds before it
    // show that the same day asks for nothing.
    RealTimer::Instance().Set(RealTimer::Now() + 24h);
    pass(3);
    EXPECT_EQ(Asked<proto::GS_USER_DAILYASSET_REFRESH_REQ>()->Kind(),
              static_cast<std::int64_t>(EnumResourcePoint::ItemBuffSquadMoveSpeed));
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(BuffItems, AskForNoPricesThatNeverRise) {
    LoadSample<COMMON_ITEM_INFO>(R"(
        [TABLE]
        KIND  Name  Type  Group  AcceptToUseWhenEmpty  Consumptions
        4     Load  BUFF  35     true                  (Resource.5:100))");
    LoadSample<CLIENT_BUILDING_CATSLE_BUFF_INFO>(R"(
        [TABLE]
        ItemKind  Group  ShowState  Sort
        4         35     0          1
        [TABTABLE]
        TabGroup  TabName
        35        Loads)");
    const Ref popup = Open<Popup>();
    step();
    // Loading the tables anew replaces the fixture's rows, so no item of group 30 is left to ask a
    // price for.
    EXPECT_EQ(Listed(*popup), "Loads 4");
    server.Faults().Add("silent:GS_USER_PING_REQ=99");  // a ping's answer would set the clock
    RealTimer::Instance().Set(RealTimer::Now() + 24h);
    pass(3);
    EXPECT_TRUE(HasAskedNothing());
}

}  // namespace
}  // namespace game

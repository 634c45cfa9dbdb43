// The player's bag: what lies where, what its use brings, and what is new.
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/CLIENT_PACKAGE_INFO.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_ITEM_TICKET_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "model/Holdings.h"
#include "model/items/InventoryContainer.h"
#include "net/answer/GS_INVEN.h"
#include "net/answer/GS_SEASON.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_ITEM.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_INVEN.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopFixture.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/GUI_InventoryWindow.h"
#include "ui/items/GUI_ItemListNoticePopup.h"
#include "ui/items/GUI_ItemListPopup.h"
#include "ui/items/GUI_ItemUsePopup.h"
#include "ui/messages/GUI_ToastMessageItem.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

using Window = GUI_InventoryWindow;

// Begins with tables and a stock of 12 of each item from 1 to 8. Several tests load a table again
// to give the same kinds another meaning; the stock stays, so Item(1) is bread in one test and a
// hero's shard in another.
struct BagOfAPlayer : GameFixture {
    BagOfAPlayer() {
        LoadSample<COMMON_CONST_INFO>("[CONST]\nPACKAGE_USE_COUNT_MAX 10\nMAX_COUNT_NUDGE 99\n");
        LoadSample<CLIENT_RESOURCE_INFO>("[TABLE]\nKIND Name\n1 Food");
        // Within a tab, items lie by rising ITEM_SORTING_GROUP: Choice 3, Squad 4, Bread 5, Hat 6.
        // Steel belongs to the materials. Shard, Gun and Secret test what the first tab leaves
        // out: the first two by their Type, the last by Invisible.
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Type         Name    Function  ITEM_SORTING_GROUP  UseOneAtATime  Invisible  Properties             ItemUseDesc
            1     RESOURCE     Bread   2         5                   false          0          (Resource.1:50)        "{0} {1}"
            2     UNIT         Squad   2         4                   false          0          (Soldier.1:5)          "{0} {1}"
            3     SELECTBOX    Choice  1         3                   true           0          (Item.1:2),(Item.4:1)  -
            4     MATERIAL     Steel   4         1                   false          0          -                      -
            5     PIECE        Shard   1         1                   false          0          -                      -
            6     GUN          Gun     1         1                   false          0          -                      -
            7     RESOURCE     Secret  1         1                   false          1          -                      -
            8     CUSTOMIZING  Hat     7         6                   true           0          (Customizing.9:1)      -
            9     COUPON       Voucher 0         1                   true           0          -                      -)");
        LoadSample<COMMON_PACKAGE_INFO>("[TABLE]\nKIND Name\n1 Crate");
        LoadSample<CLIENT_PACKAGE_INFO>("[TABLE]\nKIND ITEM_SORTING_GROUP function\n1 9 2");
        // The voucher, kind 9, is not given: coupons come into the bag from PaymentManager and not
        // from the inventory. Give sets the number held and doesn't add to it, so a later
        // Give(Item(1), 5) leaves 5 and not 17.
        for (int kind = 1; kind <= 8; ++kind) Give(Item(kind), 12);
    }
    // The last part of the ID is fixed for each kind, so that giving an item again changes the
    // same stack instead of starting a second one.
    static ObjID Item(int kind) { return ObjID(EnumCategory::Item, kind, 100 + kind); }
    static ObjID Crate() { return ObjID(EnumCategory::Package, 1, 300); }
    // Needs an open bag whose current tab holds the thing, since the row is looked up in the list
    // that is shown. The step afterwards lets the window take over the new choice before a test
    // reads it.
    void Tap(const ObjID& thing) {
        auto& sheet = *Opened<Window>()->sheetItemList;
        const int row = sheet.FindItemIndexByData<BagItem>([&](const BagItem& each) { return each.id == thing; });
        EXPECT_TRUE(tap(*sheet.FindBlockGameObjectAt(row)));
        step();
    }
    // Reads the data of the list and not its tiles, so rows without a tile count too. A new thing
    // ends in "! " and another in a space, which is why the expected texts end in a space.
    std::string Names() const {
        std::string names;
        for (const BagItem* each : Opened<Window>()->sheetItemList->GetAllItemDatas<BagItem>()) {
            names += InventoryContainer::GetItemName(each->id) + (each->isNew ? "! " : " ");
        }
        return names;
    }
    std::string Told() const {
        const auto toast = Opened<GUI_ToastMessageItem>();
        return toast ? toast->lblTitle->text + ": " + toast->lblContent->text : "";
    }
};

TEST_F(BagOfAPlayer, ShowsEachThingInItsTabAndForgetsWhatIsNew) {
    const auto mark = [](int kind) {
        return answer::INFO_NEWMARK{.NewMarkID = ObjID(EnumNewMark::Item, kind, 0), .Value = 1};
    };
    // Kinds 1 to 3 lie in the first tab and 4 among the materials, so the first tab counts 3.
    // Choice is selected on opening and has already lost its mark in the list, but is still in the
    // count.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.NewMarks = {mark(1), mark(2), mark(3), mark(4)}});
    Window& bag = *Open<Window>();
    EXPECT_EQ(Names(), "Choice Squad! Bread! Hat ");
    EXPECT_EQ(bag.obj_tabGroupNew[0].lblCount->text, "3") << "with the one that he looks at first";
    Tap(Item(1));
    EXPECT_EQ(Names(), "Choice Squad! Bread Hat ") << "he has looked at it";
    // Only Squad still bears a mark in the list, yet the count says 2: it runs one behind the
    // names, just as it did on opening.
    EXPECT_EQ(bag.obj_tabGroupNew[0].lblCount->text, "2");
    // Leaving the tab forgets all its marks with a single request, that of Squad too, which he
    // never tapped.
    bag.tabs.Tab(1)->click();
    step();
    EXPECT_EQ(Names(), "Steel ");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_USER_NEWMARK_DELETE_REQ), 1);
    EXPECT_FALSE(bag.obj_tabGroupNew.objectAt(0).active()) << "though the server hasn't answered";
    Answer(answer::GS_USER_NEWMARK_DELETE_ACK{.NewMarkID = {mark(1).NewMarkID, mark(2).NewMarkID, mark(3).NewMarkID}});
    step();
    // The same mark comes back after it was deleted. What the bag hid ahead of the answer must not
    // stay hidden now, or new pieces of a known item would go unnoticed.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.NewMarks = {mark(2)}});
    step();
    EXPECT_EQ(bag.obj_tabGroupNew[0].lblCount->text, "1") << "he has got more of it";
}

using BagOfABuyer = ShopFixture;

TEST_F(BagOfABuyer, KeepsHisCouponsWhenOneIsOverAndLeadsToTheShop) {
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Type Name\n9 COUPON Voucher");
    LocalData::ServerID = 1;
    RuntimeData::HomeServerID = RuntimeData::CurrServerID();
    // The server knows just coupon 6, while the local list set below also holds coupon 5, which
    // ended an hour ago. The bag shows both at first and drops to one when this answer arrives.
    answers["CouponList"] = R"({"ResultCode": 0, "CouponInfos": [{"UniqueID": 6, "ItemKind": 9}]})";
    const DateTime now = RealTimer::UtcNow();
    PaymentManager::Instance().CouponInfos = {{.ItemKind = 9, .EndTime = now - 1h, .UniqueID = 5},
                                              {.ItemKind = 9, .EndTime = now + 1h, .UniqueID = 6}};
    const Ref bag = Open<Window>();
    EXPECT_EQ(bag->sheetItemList->ItemCount(), 2) << "until the server says which are left";
    EXPECT_TRUE(Until([&] { return bag->sheetItemList->ItemCount() == 1; }));
    EXPECT_EQ(bag->btn_Use->GetTitleText(), "COMMON_UI_BUTTON_MOVE_SHOP");
    EXPECT_TRUE(tap(*bag->btn_Use));
    EXPECT_TRUE(LedTo("GUI_ShopWindow"));
    EXPECT_FALSE(bag->IsOpened());
    // LocalData is static and outlives the test, so the next one would otherwise start with this
    // server.
    LocalData::ServerID = 0;
}

TEST_F(BagOfAPlayer, LeadsToWhereAThingIsOfUse) {
    // The case without a workshop opens this tooltip, which needs a layout to be built from.
    WriteResource("ui/GUI_ToolTip_One.json", R"({"components": ["GUI_ToolTip"]})");
    // MOVE_BASE_RANDOM_ITEM singles out item 4, an item of Type NORMAL, as the one that moves the
    // base.
    LoadSample<COMMON_CONST_INFO>("[CONST]\nPACKAGE_USE_COUNT_MAX 10\nMOVE_BASE_RANDOM_ITEM 4\n");
    LoadSample<COMMON_ITEM_INFO>(R"(
        [TABLE]
        KIND  Type      Name   Function
        1     PIECE     Shard  1
        2     TICKET    Draw   1
        3     TICKET    Name   1
        4     NORMAL    Move   1
        5     MATERIAL  Plate  3
        6     EVENT     Shell  8
        7     MATERIAL  Ore    4)");
    // A ticket leads to the place that consumes it: row 3 takes item 2, which opens the draw, and
    // row 1 takes item 3, which opens the change of name.
    LoadSample<COMMON_ITEM_TICKET_INFO>("[TABLE]\nKIND Consumptions\n1 (Item.3:1)\n3 (Item.2:1)");
    // A crate costs 99 of item 7 and the player has 12, so opening it ends in a toast.
    LoadSample<COMMON_PACKAGE_INFO>("[TABLE]\nKIND Name Consumptions\n1 Crate (Item.7:99)");
    LoadSample<CLIENT_MISSION_SPECIAL_EVENT>("[EXCHANGE_EVENT]\nKIND UI_Type Tab_TitleText\n1 102 MARKET");
    Give(Crate(), 2);
    const auto none = [] {};
    const auto build = [] { Build(eBuildingKind::EQUIPMENT_FACTORY, 1); };
    // Puts the exchange event on the schedule. Its KIND 1 matches the row loaded above, and its
    // GroupID marks it as an exchange; without such an entry, the same item just tells that the
    // event has ended.
    const auto trade = [] {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .MissionSchedule = {{.GroupID = static_cast<int>(EnumEventCategory::Event_Item_Exchange),
                                 .KIND = 1,
                                 .DataBaseID = 9,
                                 .EndTime = 9'000'000'000,
                                 .Properties = R"({"Item":[{"ContentID":302000000000000003,"Count":1,"Limit":2,
                                     "Consumption":[{"ContentID":400000000000000006,"Count":1}]}]})"}}});
    };
    // Closes and Returns both shut the bag. They differ in the history: after Returns, the bag is
    // the window to go back to.
    enum Bag { Stays, Closes, Returns };
    const struct {
        const char* name;
        BagTab tab;
        ObjID thing;
        const char *window, *toast;
        Bag bag;
        // What this sets up remains for the later cases. The case without a workshop therefore has
        // to come before the one that builds it, and the event that is over before the one that
        // goes on.
        std::function<void()> before;
    } cases[] = {
        {"a hero whom he lacks", BagTab::HeroPieces, Item(1), "GUI_BarWindow", "", Returns, none},
        {"a draw", BagTab::Items, Item(2), "GUI_DirectingGachaWindow", "", Closes, none},
        {"another name", BagTab::Items, Item(3), "GUI_CommanderNickNameChangePopup", "", Stays, none},
        {"a move", BagTab::Items, Item(4), "", "COMMON_NOTICE_NEED_MISSION_TO_FIELD", Stays, none},
        {"a box without its key", BagTab::Items, Crate(), "", "COMMON_UI_ERROR_PACKAGE_OPEN_ITEM", Stays, none},
        {"without a workshop", BagTab::Materials, Item(5), "GUI_ToolTip_One", "", Stays, none},
        {"with one", BagTab::Materials, Item(5), "GUI_EquipmentLaboratoryWindow", "", Returns, build},
        {"to be mixed", BagTab::Materials, Item(7), "GUI_ItemMixPopup", "", Stays, none},
        {"an event that is over", BagTab::Items, Item(6), "", "E_EXCHANGE_EVENT_ITEMEND", Stays, none},
        {"one that goes on", BagTab::Items, Item(6), "GUI_EventPopup", "", Stays, trade},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        c.before();
        const Ref bag = Open<Window>({.tab = c.tab, .item = c.thing});
        // The table doesn't say which button belongs to a thing: whatever the bag has made active
        // is pressed, so a button that is wrongly shown would be pressed too.
        for (const auto& button : {bag->btn_Use, bag->btn_Make, bag->btn_Event}) {
            if (button->active()) button->click();
        }
        EXPECT_EQ(Toast(), c.toast);
        if (*c.window) EXPECT_TRUE(scene->IsDisplayOpened(c.window));
        EXPECT_EQ(bag->IsOpened(), c.bag == Stays);
        EXPECT_EQ(HistoryManager::Instance().CheckPreviousWindow<Window>(), c.bag == Returns);
        // The cases share the scene, the history and the toasts. A bag left in the history would
        // make the next check for Returns succeed, and an old toast could be taken for the next
        // one.
        scene->CloseDisplay(c.window);
        scene->CloseDisplay<Window>();
        HistoryManager::Instance().ClearUIStack();
        ToastMessage::RemoveAll();
        step();
    }
}

TEST_F(BagOfAPlayer, TellsOnceASeasonThatAPassMakesPointsWorthMore) {
    // Three tables are tied together by their numbers: the item gives resource 13003, season 3
    // collects that resource, and its two passes are the shop packages 51 and 52, which are added
    // below.
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Type Name Function Properties\n1 SEASONPASS Star 1 (Resource.13003:5)");
    LoadSample<COMMON_PASS_SEASON_INFO>(
        "[SEASONINFO]\nSEASON ResourceKIND PurchaseKIND PlusPurchaseKIND\n3 13003 51 52");
    Receive(answer::GS_SEASON_PASS_NFY{.SeasonPassInfo = answer::INFO_SEASON_PASS{.Season = 3, .BeginTime = 1'000}});
    for (const int kind : {51, 52}) {
        ServerShopPackageInfoEx row;
        row.CASHPACK_KIND = kind;
        PaymentManager::PackageShop().Add({.row = row});
    }
    const Ref bag = Open<Window>();
    // The first use shows just the notice and sends nothing. Once it is closed, the second use
    // goes to the server without asking again.
    bag->btn_Use->click();
    EXPECT_TRUE(LedTo("GUI_NoticePopup"));
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_INVEN_USE_SEASON_PASS_REQ), 0);
    scene->CloseDisplay("GUI_NoticePopup");
    step();
    bag->btn_Use->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_INVEN_USE_SEASON_PASS_REQ), 1);
    // The shop and the remembered notice are shared by all tests. If the alarm stayed set, the
    // notice would not come up when this test runs again.
    PaymentManager::PackageShop().AllClear();
    LocalData::SeasonPassPieceUseAlarm = 0;
}

TEST_F(BagOfAPlayer, AsksForEachUseOnce) {
    const struct {
        int kind;
        ePACKET_ID request;
    } cases[] = {{1, ePACKET_ID::GS_INVEN_USE_RESOURCE_REQ},
                 {2, ePACKET_ID::GS_INVEN_USE_UNIT_REQ},
                 {8, ePACKET_ID::GS_INVEN_USE_CUSTOMIZING_REQ}};
    Window& bag = *Open<Window>();
    for (const auto& c : cases) {
        SCOPED_TRACE(c.kind);
        Tap(Item(c.kind));
        bag.btn_Use->click();
        // No answer has come yet, so this click must not send a second request.
        bag.btn_Use->click();
        EXPECT_EQ(CountAsked(c.request), 1);
        // Takes the place of the server's answer. A use blocks all further ones until it is
        // answered, so without this the next kind in the loop could not ask at all.
        RuntimeData::ReleaseInventoryPacket();
    }
    // The hat was tapped last, and its row has UseOneAtATime set, so the count begins at 1
    // although 12 are held.
    EXPECT_EQ(bag.item->lbl_packageCountInfo->text, "1/12") << "one at a time";
    Tap(Item(3));
    bag.btn_Use->click();
    step();
    const auto choice = Opened<GUI_ItemListNoticePopup>();
    EXPECT_FALSE(choice->btn_Confirm->isEnabled());
    // Row 1 is the second choice in the Properties of item 3, (Item.4:1), which is why kind 4 is
    // expected in the request. Until a row is tapped, the button to confirm is off.
    EXPECT_TRUE(tap(*choice->sheet_Item->FindBlockGameObjectAt(1)));
    choice->btn_Confirm->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_INVEN_USE_SELECTITEM_REQ>()->SelectItemID()).KIND(), 4u);
}

TEST_F(BagOfAPlayer, TellsWhatAUseHasBroughtAndGoesOnToTheNext) {
    Window& bag = *Open<Window>({.item = Item(1)});
    bag.count.Select(4);
    bag.btn_Use->click();
    EXPECT_EQ(Asked<proto::GS_INVEN_USE_RESOURCE_REQ>()->Count(), 4);
    // The answer carries the number used in the ID itself, through ModValue1. The toast multiplies
    // it by the item's worth: 4 loaves at 50 each give Food +200. The stack goes from 12 to 8, and
    // the chosen 4 stays as it is.
    Answer(answer::GS_INVEN_USE_RESOURCE_ACK{.Consumption = Item(1).ModValue1(4),
                                             .Item = {{.ItemID = Item(1), .Count = 8}}});
    step();
    EXPECT_EQ(Told(), "Bread: Food +200");
    EXPECT_EQ(bag.item->lbl_packageCountInfo->text, "4/8") << "he may go on";
    // With the stack gone, the list closes up. The bag stays at the same row, so after Choice,
    // Squad and Bread it now shows Hat.
    Give(Item(1), 0);
    step();
    EXPECT_EQ(bag.item->lbl_packageTitle->text, "Hat") << "what has come into its place";
}

TEST_F(BagOfAPlayer, OpensAsManyPackagesAsItShows) {
    // PACKAGE_USE_COUNT_MAX is 10, so 10 of the 25 are chosen at the start, and the request has to
    // name the same number.
    Give(Crate(), 25);
    Window& bag = *Open<Window>({.item = Crate()});
    EXPECT_EQ(bag.item->lbl_packageCountInfo->text, "10/25");
    bag.btn_Use->click();
    EXPECT_EQ(Asked<proto::GS_INVEN_USE_PACKAGE_REQ>()->Count(), 10);
    // Squad is now the selected thing, but the popup must still be headed "Crate": its title has
    // to follow what the answer says was consumed and not the selection.
    Tap(Item(2));  // before the answer
    // Item 4 stands in both lists. It gets one row that is marked as lucky, so the popup has 2
    // rows and not 3.
    Answer(answer::GS_INVEN_USE_PACKAGE_ACK{
        .Consumption = Crate().ModValue1(10),
        .Rewards = {ObjID(EnumCategory::Item, 4, 1), ObjID(EnumCategory::Resource, EnumResourcePoint::Food, 500)},
        .LuckyRewards = {ObjID(EnumCategory::Item, 4, 1)}});
    step();
    const auto list = Opened<GUI_ItemListPopup>();
    EXPECT_EQ(list->m_lbl_Title->text, "Crate");
    ASSERT_EQ(list->m_Sheet->ItemCount(), 2);
    EXPECT_TRUE(list->m_Sheet->GetItemData<ListedContent>(0)->isLucky);
    EXPECT_EQ(list->m_Sheet->GetSheetBlockHandler<ListedContentBlock>(1)->m_Title->text, "Food") << "not an item";
}

TEST_F(BagOfAPlayer, WearsEquipmentWhereNothingElseIsWorn) {
    // The two pieces differ in Pos, so neither would take the other's place. Kind 2 has the higher
    // sorting group, 5 against 3, and is expected at the top.
    LoadSample<COMMON_ITEM_EQUIP_INFO>("[TABLE]\nKIND LV Type Pos ITEM_SORTING_GROUP\n1 1 2 1 3\n2 1 2 2 5");
    LoadSample<CLIENT_ITEM_EQUIP_INFO>("[TABLE]\nKIND HEROKIND SpritePortraitKey\n1 0 HELMET\n2 0 BOOTS");
    // The ID depends on the kind alone. Sending a kind again replaces what is known of that piece,
    // which is how the lock is set later while the bag is open.
    const auto have = [](int kind, bool isLocked) {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Items = {{.ItemID = ObjID(EnumCategory::Equipment, kind, kind),
                       .Count = 1,
                       .Description = ToBytes(answer::INFO_ITEM_DESC_EQUIPMENT{.LV = 1, .Locked = isLocked})}}});
    };
    have(1, false);
    have(2, false);
    Window& bag = *Open<Window>({.tab = BagTab::Equipment});
    EXPECT_EQ(bag.sheetItemList->GetItemData<BagItem>(0)->id.KIND(), 2u) << "the best comes first";
    EXPECT_TRUE(bag.equipment.object().active());
    have(2, true);
    step();
    const auto& tile = *bag.sheetItemList->GetSheetBlockHandler<BagBlock>(0)->itemSlot;
    EXPECT_TRUE(tile->Layout().goEquipLock->active()) << "it follows what he does with the piece";
    // Nothing is worn in this place, so the request goes out at once, without a popup to compare
    // two pieces. A locked piece can still be worn.
    bag.m_btnUse->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_COMMANDER_INVEN_EQUIP_REQ>()->AttachEquip()).KIND(), 2u);
}

TEST_F(BagOfAPlayer, BeginsWithAsManyAsHeNeeds) {
    using Popup = GUI_ItemUsePopup;
    // One loaf is worth 50 and the player has 30 food. Without a need the popup starts at 1 and
    // shows 30 + 50 = 80. For a need of 120 he lacks 90, which takes 2 loaves. With a single loaf
    // it starts at 1, and the text changes to the one for too few. With none, the count is 0 and
    // the sum stays at 30.
    const struct {
        const char* name;
        int held;
        Popup::PARAM param;
        const char *count, *after;
    } cases[] = {
        {"to have more", 5, {.kind = 1}, "1 / 5", "80"},
        {"he lacks 90", 5, {1, Popup::RESOURCE_LACK, 120}, "2 / 5", "COMMON_UI_RESOURCE_CHARGE_DESC_002"},
        {"too few", 1, {1, Popup::RESOURCE_LACK, 120}, "1 / 1", "COMMON_UI_RESOURCE_CHARGE_DESC_003"},
        {"none", 0, {.kind = 1}, "0 / 0", "30"},
    };
    Give(EnumResourcePoint::Food, 30);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Give(Item(1), c.held);
        const Popup& popup = *Open<Popup>(c.param);
        EXPECT_EQ(popup.m_lbl_Count->text, c.count);
        EXPECT_EQ(popup.m_lbl_ValueCondition->text, c.after);
        popup.m_btn_Use->click();
        if (c.held > 0) {
            EXPECT_TRUE(Asked<proto::GS_INVEN_USE_RESOURCE_REQ>()->UseOnlyInPossession()) << "he was asked for no gold";
        } else {
            EXPECT_EQ(CountAsked(ePACKET_ID::GS_INVEN_USE_RESOURCE_REQ), 0);
        }
        // The popup closes as soon as the request is sent. Where there is nothing to use, the
        // click sends nothing and the popup stays open.
        EXPECT_NE(scene->IsDisplayOpened<Popup>(), c.held > 0);
        Answer(answer::GS_INVEN_USE_RESOURCE_ACK{});  // until this answer, no other item is used
        scene->CloseDisplay<Popup>();
        step();
    }
}

}  // namespace
}  // namespace game

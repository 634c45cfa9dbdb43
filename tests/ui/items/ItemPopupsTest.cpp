// Popups in which the player looks at items, buys, exchanges or mixes them.
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_EQUIPMENT_REAWARD_INFO.h"
#include "data/tables/COMMON_ITEM_BULLET_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/GS_CRAFT.h"
#include "net/proto/GS_EXCHANGE.h"
#include "net/proto/GS_INVEN.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/GUI_ItemBuyPopup.h"
#include "ui/items/GUI_ItemExchangePopup.h"
#include "ui/items/GUI_ItemListBasicPopup.h"
#include "ui/items/GUI_ItemMixPopup.h"

namespace game {
namespace {

// Items 1 and 2 hold food, while 3 and 4 are the two ends of one recipe that turns ten Ore into
// one Steel. The sums expected below come from these rows, so a changed price or amount here
// changes several tests.
struct ItemPopups : GameFixture {
    ItemPopups() {
        LoadSample<CLIENT_RESOURCE_INFO>("[TABLE]\nKIND Name\n5 Gold");
        // Bread gives 10 of resource 1 and costs 300 gold, which is resource 5; Sack gives 1000
        // and has no price.
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Type      Name    Properties         Consumptions      Recipe
            1     RESOURCE  Bread   (Resource.1:10)    (Resource.5:300)  -
            2     RESOURCE  Sack    (Resource.1:1000)  -                 -
            3     MATERIAL  Ore     -                  -                 (Craft.7:1)
            4     MATERIAL  Steel   -                  -                 -)");
        LoadSample<COMMON_ITEM_CRAFT_INFO>(
            "[TABLE]\nKIND Type Consumptions Product\n7 CraftItem (Item.3:10) (Item.4:1)");
    }
    static ObjID Item(int kind, int count = 0) { return ObjID(EnumCategory::Item, kind, count); }
    static ObjID Gold(int amount) { return ObjID(EnumCategory::Resource, EnumResourcePoint::Gold, amount); }
};

// A plain list adds up what is alike and shows food boxes by their content: 100 * 10 + 5 * 1000 =
// 6,000. An item without a count adds one, so 2, 3 and Item(4) give 6 Steel. A random list drops
// an equal entry but keeps different amounts apart. The tooltip shows the two equipment rewards,
// which have no name in these tables, and leaves out the Steel.
TEST_F(ItemPopups, ListWhatBelongsTogetherInOneRow) {
    LoadSample<COMMON_EQUIPMENT_REAWARD_INFO>("[TABLE]\nKIND equipmentKIND Random LV\n1 9 1 0\n2 9 0 2");
    LoadSample<COMMON_ITEM_EQUIP_INFO>("[TABLE]\nKIND LV\n9 1\n9 2");
    const ObjID anyLevel(EnumCategory::EquipmentReward, 1), second(EnumCategory::EquipmentReward, 2);
    using enum eRewardPreviewType;
    const struct {
        const char* name;
        std::vector<ObjID> contents;
        eRewardPreviewType type;
        const char* rows;
    } cases[] = {
        {"boxes of food",
         {Item(1, 100), Item(2, 5), Gold(300)},
         List,
         "COMMON_BUFF_DISPLAY_RESOURCE_FOOD 6,000; Gold 300; "},
        {"the same twice", {Item(4, 2), Item(4, 3), Item(4)}, List, "Steel 6; "},
        {"one of them", {Item(4, 2), Item(4, 2), Item(4, 3), Item(1, 2)}, Random, "Steel 2; Steel 3; Bread 20; "},
        {"equipment alone", {Item(4, 2), anyLevel, second}, Tooltip, " 1;  1; "},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const auto& popup = *Open<GUI_ItemListBasicPopup>({.m_ItemIDList = c.contents, .m_SortType = c.type});
        std::string rows;
        for (int i = 0; i < popup.m_SheetItem->ItemCount(); ++i) {
            const auto& row = *popup.m_SheetItem->GetSheetBlockHandler<GUI_ItemListBasicPopup::Block>(i);
            rows += row.m_Title->text + " " + row.m_ItemCount->text + "; ";
        }
        EXPECT_EQ(rows, c.rows);
        EXPECT_EQ(popup.m_lbl_SubTitle->text, "COMMON_REWARD_LIST_POPUP_NOTICE");
    }
}
// The callback belongs to one opening. The second opening passes none, and if the popup kept the
// old one, closed would reach 2.
TEST_F(ItemPopups, TellOnceThatTheListHasClosed) {
    int closed = 0;
    Open<GUI_ItemListBasicPopup>({.m_OKCallBack = [&] { ++closed; }});
    Escape();
    Open<GUI_ItemListBasicPopup>();
    Escape();
    EXPECT_EQ(closed, 1);
}

// A tap on an item with contents shows them in the same window: list and row are taken before the
// tap and read again after it. The first list counts as closed at that moment, so its callback has
// run although the window is still there.
TEST_F(ItemPopups, ListWhatIsInAThingThatIsListed) {
    LoadSample<COMMON_ITEM_INFO>(R"(
        [TABLE]
        KIND  Type    Name   NameDesc  RewardPreviewType  Properties
        4     NORMAL  Steel  Hard      0                  -
        5     NORMAL  Crate  Heavy     1                  (Item.4:2))");
    int closed = 0;
    Open<GUI_ItemListBasicPopup>({.m_ItemIDList = {Item(5)}, .m_OKCallBack = [&] { ++closed; }});
    const auto list = Opened<GUI_ItemListBasicPopup>();
    const auto& row = *list->m_SheetItem->GetSheetBlockHandler<GUI_ItemListBasicPopup::Block>(0);
    EXPECT_TRUE(tap((*row.m_ItemSlot)->object()));
    step();
    EXPECT_EQ(list->m_lbl_Title->text, "Crate");
    EXPECT_EQ(row.m_Title->text + " " + row.m_ItemCount->text, "Steel 2");
    EXPECT_EQ(closed, 1) << "as the first list";
}

// 1000 gold at 300 apiece pays for three, so a wish for 9 is cut to 3 and the label shows 900.
// While the inventory is locked a click leaves the popup open with its choice; after the release
// the same click sends the 3.
TEST_F(ItemPopups, SellAsManyAsThePlayerCanPayFor) {
    Give(EnumResourcePoint::Gold, 1000);
    GUI_ItemBuyPopup& popup = *Open<GUI_ItemBuyPopup>({.resource = EnumResourcePoint::VIPPoint, .itemKind = 1});
    EXPECT_EQ(popup.m_lbl_UseGold->text, "300");
    popup.count.Select(9);
    EXPECT_EQ(popup.m_lbl_UseGold->text, "900");
    RuntimeData::LockInventoryPacket();  // another item is being used
    popup.m_btn_Buy->click();
    EXPECT_TRUE(popup.IsOpened());
    RuntimeData::ReleaseInventoryPacket();
    popup.m_btn_Buy->click();
    EXPECT_FALSE(popup.IsOpened());
    const auto asked = Asked<proto::GS_INVEN_USE_RESOURCE_REQ>();
    EXPECT_EQ(asked->Count(), 3);
    EXPECT_FALSE(asked->UseOnlyInPossession());
}
// The price depends on the bullets the player has. Before he is given any, the popup shows Bread's
// own price of 300; with 2 in ItemRifleBullet it uses row 2 of the bullet table, 50 gold, which is
// one more than he owns.
TEST_F(ItemPopups, LeadToTheShopWhoLacksTheGoldForBullets) {
    LoadSample<COMMON_ITEM_BULLET_INFO>("[TABLE]\nKIND Consumptions\n2 (Resource.5:50)");
    Give(EnumResourcePoint::Gold, 49);
    bool isLed = false;
    const GUI_ItemBuyPopup& popup = *Open<GUI_ItemBuyPopup>(
        {.resource = EnumResourcePoint::CommanderRifleBullet, .itemKind = 1, .cbGoldShop = [&] { isLed = true; }});
    EXPECT_EQ(popup.m_lbl_UsePointGold->text, "300");
    Give(EnumResourcePoint::ItemRifleBullet, 2);  // which rifle the player has
    step();
    EXPECT_EQ(popup.m_lbl_UsePointGold->text, "50");
    popup.m_btn_PointBuy->click();
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_GOLD_SHOP");
    Press(Buttons().front());
    step();
    EXPECT_TRUE(isLed);
    EXPECT_FALSE(popup.IsOpened());
}

TEST_F(ItemPopups, BringBulletsForAnAdvertAsOftenAsADayAllows) {
    const auto allow = [](const char* adverts) {
        LoadSample<COMMON_ADVERTISE_INFO>("[CONST]\nAD_SNIPERMODE_LIMIT_CNT " + std::string(adverts) +
                                          "\n[ITEMTYPETABLE]\nKIND Type\n9 4");
    };
    allow("1");
    const GUI_ItemBuyPopup::PARAM bullets{.resource = EnumResourcePoint::CommanderRifleBullet, .itemKind = 1};
    const Ref popup = Open<GUI_ItemBuyPopup>(bullets);
    popup->advert->click();
    EXPECT_EQ(Asked<proto::GS_ADVERTISE_ITEM_REWARD_REQ>()->Command(), 1);
    EXPECT_FALSE(popup->IsOpened());
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE);
    allow("0");
    Open<GUI_ItemBuyPopup>(bullets);
    // The Ref from the first opening serves for the second too, as the same popup object is opened
    // again. With a limit of 0 the click ends in a toast and the popup stays.
    popup->advert->click();
    EXPECT_EQ(Toast(), "E_AD_REWARD_ALREADY");
    EXPECT_TRUE(popup->IsOpened());
}

// The most is the lowest of what the costs allow and what the event has left, and it stays at 1
// where that gives nothing. 23 Ore at 5 allow 4; a limit of 5 with 3 already used leaves 2; 30 Ore
// can't be paid, so the count is 1.
TEST_F(ItemPopups, ExchangeAsOftenAsTheEventAndThePlayerAllow) {
    const auto counter = EnumResourcePoint(20001);
    // Here 50 tells the stack and 23 how many are in it; in a cost such as Item(3, 5) that third
    // value is the amount.
    Give(ObjID(EnumCategory::Item, 3, 50), 23);
    Give(ObjID(EnumCategory::Item, 4, 51), 12);
    Give(counter, 3);
    const struct {
        const char* name;
        GUI_ItemExchangePopup::PARAM param;
        // In the third case the two Steel costs have to be added first: 2 + 3 = 5 out of 12 allow
        // 2. Checked one by one they would allow 4.
        int most;
    } cases[] = {
        {"what he has", {1, Gold(5), {Item(3, 5)}, 10, counter}, 4},
        {"what is left", {1, Gold(5), {Item(3, 5)}, 5, counter}, 2},
        {"twice the same", {1, Gold(5), {Item(4, 2), Item(4, 3), Item(3, 1)}, 10, counter, true}, 2},
        {"too little", {1, Gold(5), {Item(3, 30)}, 10, counter}, 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        GUI_ItemExchangePopup& popup = *Open<GUI_ItemExchangePopup>(c.param);
        popup.count.Select(99);
        EXPECT_EQ(popup.count.Count(), c.most);
        EXPECT_EQ((*popup.m_Item_Slot)->Layout().lblCount->text, std::to_string(5 * c.most));
        (c.param.isCollection ? popup.m_btn_useCollect : popup.m_btn_useExchange)->click();
        EXPECT_EQ(Asked<proto::GS_EXCHANGE_REQ>()->Count(), c.most);
        EXPECT_FALSE(popup.IsOpened());
        session.ClearQueuePackets(true);  // the session no longer waits for the answer
    }
}

// Leftover Ore isn't offered: of 25 only 20 make whole Steel, hence 20 / 20. With 7, too few for
// one, the label shows the real 7 in colour beside the 10 that one takes.
TEST_F(ItemPopups, MixWholeProductsAlone) {
    Give(ObjID(EnumCategory::Item, 3, 50), 25);
    GUI_ItemMixPopup& popup = *Open<GUI_ItemMixPopup>({.selectItem = Item(3, 50)});
    EXPECT_EQ(popup.lblAfterItemName->text + " " + popup.lblTotalCount->text, "Steel 20 / 20");
    popup.lblInputSliderCount->value = "0";
    popup.lblInputSliderCount->submit();
    popup.btnCreate->click();
    EXPECT_TRUE(HasAskedNothing());
    popup.lblInputSliderCount->value = "2";
    popup.btnCreate->click();
    // The second click comes before any answer. One request is read below, and the count at the
    // end of the test finds no other.
    popup.btnCreate->click();
    const auto asked = Asked<proto::GS_CRAFT_ITEM_REQ>();
    EXPECT_EQ(asked->KIND(), 7);
    EXPECT_EQ(asked->Count(), 2);
    // Give sets the holding and doesn't add to it: the label then reads 7, not 32.
    Give(ObjID(EnumCategory::Item, 3, 50), 7);
    step();
    EXPECT_EQ(popup.lblTotalCount->text, "10 / [C64931]7[-]");
    popup.lblInputSliderCount->value = "5";
    // A typed count is corrected at once, without submit. One is the floor even when the Ore
    // doesn't reach for it, and the button is switched off instead.
    EXPECT_EQ(*popup.lblInputSliderCount->value, "1") << "what one takes";
    EXPECT_FALSE(popup.btnCreate->isEnabled());
    Open<GUI_ItemMixPopup>({.selectItem = Item(4, 51)});
    EXPECT_EQ(popup.lblBeforItemName->text + popup.lblAfterItemName->text, "Steel") << "nothing is made of it";
    popup.btnCreate->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_CRAFT_ITEM_REQ), 0);
}

}  // namespace
}  // namespace game

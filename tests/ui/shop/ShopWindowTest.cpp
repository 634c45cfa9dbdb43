/*
 * Drives the shop window and its popups as a player would, by opening, tapping and pressing
 * Escape, and compares what they show or ask the server for. Tests in the first half edit the
 * packages, tabs, coupons and banners that PaymentManager holds, call RefreshGUI for a window that
 * is already open, let a frame pass and then read the page back. The second half feeds boxes and
 * mails to the popups that list contents. Both halves rest on the sample tables loaded in the
 * fixture constructors, since these run before each test body opens anything.
 */
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Device.h"
#include "handlers/Receive.h"
#include "net/answer/GS_MAIL.h"
#include "net/proto/GS_MAIL.h"
#include "net/proto/GS_PRODUCT.h"
#include "platform/shop/ShopFixture.h"
#include "tools/TableWriter.h"
#include "ui/items/ListedContent.h"
#include "ui/shop/GUI_BoxPackagePopup.h"
#include "ui/shop/GUI_CouponConfirmPopup.h"
#include "ui/shop/GUI_CouponListPopup.h"
#include "ui/shop/GUI_ItemPurchasePopup.h"
#include "ui/shop/GUI_ShopPurchaseCompletePopup.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {
namespace {

struct ShopWindow : ShopFixture {
    ShopWindow() { LoadSample<CLIENT_SHOP_PACKAGE_INFO>("[CONST]\nMAX_PURCHASE_GROUP_COUNT  3"); }
    // Hands out the shop's own record and not a copy, so a write through the pointer is what the
    // next refresh draws. The kind has to be one that the samples offer, such as 5001, 6001 or
    // 6002.
    static Ptr<PackageShopData> Package(int kind) { return PaymentManager::PackageShop().GetbyKind(kind); }
    // Changes which kind of rows a tab is drawn with. The tab must be among the loaded ones,
    // because the search result is dereferenced at once, and an open window follows only after
    // RefreshGUI.
    void LayOut(int tab, int form) {
        auto& tabs = PaymentManager::Instance().m_ShopTabInfos;
        std::ranges::find(tabs, tab, &ShopTabInfoEx::TAB_KIND)->FORM_TYPE = form;
    }
    // The chosen tab, then the product of each row and how many products the row holds: "Gold: 6001/2".
    std::string Shown() const {
        const auto shop = Opened<GUI_ShopWindow>();
        const auto* const tab =
            shop->Sheet_TabList->GetItemData<GUI_ShopWindow::Tab>(shop->Sheet_TabList->GetSelectedItemIndex());
        // Without a chosen tab the result is "nothing", and a tab without a page gives its title
        // alone, as in "Gold:". Both differ from any expected text with rows, so a missing page
        // fails the comparison instead of crashing it.
        std::string shown = tab ? tab->title + ":" : "nothing";
        if (!shop->CurrentPage()) return shown;
        for (const ShopRow* row : shop->CurrentPage()->list->GetAllItemDatas<ShopRow>())
            shown += " " + std::to_string(row->Kind()) + "/" + std::to_string(row->kinds.size());
        return shown;
    }
};

// The window isn't closed between the cases, so they also show that an open window moves to
// another tab when it is asked for something else. Kind 1 isn't in the shop, and the Gold tab with
// both its rows is expected for it instead of an empty page.
TEST_F(ShopWindow, LeadsToWhatIsAskedFor) {
    const struct {
        const char* name;
        void (*open)();
        const char* shown;
    } cases[] = {
        {"a package", [] { GUI_ShopWindow::OpenPackage(5001); }, "Supplies and helpers: 5001/1"},
        {"a monthly product, while it is open", [] { GUI_ShopWindow::OpenPackage(701); }, "For a month: 701/1"},
        {"a group", [] { GUI_ShopWindow::OpenTabGroup(GroupCode::GOLD_SHOP); }, "Gold: 6001/1 6002/1"},
        {"what isn't offered", [] { GUI_ShopWindow::OpenPackage(1); }, "Gold: 6001/1 6002/1"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        c.open();
        step();
        EXPECT_EQ(Shown(), c.shown);
    }
    Escape();
    EXPECT_FALSE(Opened<GUI_ShopWindow>());
    Open<GUI_ShopWindow>();
    EXPECT_EQ(Shown(), "Gold: 6001/1 6002/1") << "the first one again";
}

TEST_F(ShopWindow, KeepsItsPlaceWhenTheCatalogueChanges) {
    // An equal pack type puts both products into one row, which turns "6001/1 6002/1" into a
    // single entry with a count of 2.
    Package(6001)->PackagePackType = Package(6002)->PackagePackType = 1;
    GUI_ShopWindow::OpenPackage(6002);
    step();
    EXPECT_EQ(Shown(), "Gold: 6002/2");
    // The row is fetched before the price changes and read after the refresh, so this same row
    // object has to take the new price. A list that built its rows anew would leave the old text
    // here.
    const Ref row = Opened<GUI_ShopWindow>()->CurrentPage()->list->GetSheetBlockHandler<PackageRow>(0);
    Package(6002)->NecessaryCoin = 80;
    PaymentManager::RefreshGUI();
    step();
    EXPECT_EQ(Shown(), "Gold: 6002/2");
    EXPECT_EQ(row->btnPurchase->mLbl_GemPrice->text, "80");
    // The row's first tab belongs to 6001. Tapping it swaps the product of the row and leaves both
    // products in it, hence 6001/2.
    EXPECT_TRUE(tap(*row->tabs->mBtn_Tabs[0].button));
    EXPECT_EQ(Shown(), "Gold: 6001/2");

    // A bought product leaves its row, so the count falls from 2 to 1 and the row falls back to
    // the product that remains.
    Package(6002)->bBuyItem = true;
    PaymentManager::RefreshGUI();
    step();
    EXPECT_EQ(Shown(), "Gold: 6001/1");
    Package(6001)->bBuyItem = true;
    PaymentManager::RefreshGUI();
    step();
    EXPECT_EQ(Shown(), "Supplies and helpers: 5001/1") << "the last offer of the tab is gone, and so is the tab";
}

TEST_F(ShopWindow, ATabIsNewUntilHeHasSeenIt) {
    // The next line moves 6001 into the free group, so the first tab has to take that group in as
    // well to go on offering it.
    PaymentManager::Instance().m_ShopTabInfos[0]._groups.push_back(GroupCode::FREE_PACKAGE);
    Package(6001)->GroupCode = GroupCode::FREE_PACKAGE;  // a free package is new until it is taken
    // Looks the block up at every call, because the window is closed and reopened during the test
    // and a kept mark could belong to an earlier state.
    const auto isNew = [this](int tab) {
        return Opened<GUI_ShopWindow>()
            ->Sheet_TabList->GetSheetBlockHandler<GUI_ShopWindow::TabBlock>(tab)
            ->m_newMark->active();
    };
    GUI_ShopWindow::OpenPackage(5001);
    step();
    EXPECT_TRUE(isNew(0));
    // Tapping the first tab removes its mark, and tapping the second shows that the mark doesn't
    // return once the first is left.
    for (const int tab : {0, 1}) {
        EXPECT_TRUE(tap(*Opened<GUI_ShopWindow>()->Sheet_TabList->FindBlockGameObjectAt(tab)));
        step();
        EXPECT_FALSE(isNew(0));
    }
    // Having seen a tab counts for one opening of the window. The package hasn't been taken, so
    // the mark is back after the window was closed and opened again.
    Escape();
    GUI_ShopWindow::OpenPackage(5001);
    step();
    EXPECT_TRUE(isNew(0));
    Package(5001)->bBuyItem = true;  // closes the tab, so that the first one is chosen
    PaymentManager::RefreshGUI();
    step();
    // The first tab was chosen by the window and not by a tap. Moving on to another tab shows that
    // this counts as having seen it too.
    EXPECT_TRUE(tap(*Opened<GUI_ShopWindow>()->Sheet_TabList->FindBlockGameObjectAt(1)));
    step();
    EXPECT_FALSE(isNew(0));
}

TEST_F(ShopWindow, LaysTabsOutInTheirWay) {
    Package(6001)->GroupCode = Package(6002)->GroupCode = GroupCode::COIN_SHOP;
    LayOut(6000, UIFormType::COIN_SHOP);
    // With this off, the tap on a row below leads straight to a message box, which Box() reads.
    PaymentManager::Instance().Settings.MultiPurchaseEnable = false;
    PaymentManager::Instance().CouponInfos.resize(1);  // a coupon, which doesn't count here
    const Ref shop = Open<GUI_ShopWindow>();
    UISheet& gold = *shop->CurrentPage()->list;
    EXPECT_TRUE(tap(*gold.GetSheetBlockHandler<GemGoldRow>(1)));
    EXPECT_NE(Box(), "") << "asks whether to spend gems";
    // The question would otherwise stay open above the shop during the taps that follow.
    MessageBox::RemoveAll();

    auto& banners = PaymentManager::Instance().BannerInfos;
    // The banner names two kinds. The shop has no kind 1, so its button must lead to 5001.
    banners = {{.BannerID = 3, .BannerType = BannerType::PRODUCT, .BannerInfo = {.m_nPaymentKind = {1, 5001}}},
               {.BannerID = 5, .BannerType = BannerType::PURCHASE_GUIDE}};
    banners[0].BannerInfo.m_nShopEventBannerImageURL = web.Url("/shop/portraits/none");
    for (const int form : {UIFormType::EVENT_BANNER, UIFormType::PURCHASE_GUIDE_BANNER}) {
        LayOut(6000, form);
        PaymentManager::RefreshGUI();
        for (int frames = 0; frames < 2; ++frames) step();  // the page, then its rows
        UISheet& list = *shop->CurrentPage()->list;
        // Two banners are set, yet each form lists just the one of its own type. The check stops
        // the test on failure because row 0 is read next.
        ASSERT_EQ(list.ItemCount(), 1);
        // The handler is null when the row is of another type, which tells the guide's round from
        // the banner's.
        if (const Ref guide = list.GetSheetBlockHandler<PurchaseGuideRow>(0)) {
            EXPECT_TRUE(tap(*guide->Button_CopyUserKey));
            EXPECT_EQ(engine::device().clipboard, "1001");
        } else {
            EXPECT_TRUE(tap(*list.GetSheetBlockHandler<BannerRow>(0)->Button_Purchase));
            EXPECT_EQ(Shown(), "Supplies and helpers: 5001/1");
            // The purchase button has led away to another tab. The next round changes the layout
            // of the Gold tab and reads the current page, so that tab must be chosen again.
            GUI_ShopWindow::OpenTabGroup(GroupCode::GOLD_SHOP);
        }
    }
}

TEST_F(ShopWindow, SellsWhatALevelBrings) {
    LayOut(6000, UIFormType::LEVELUP_SHOP);
    PaymentManager::Instance().m_ShopTabInfos[0]._groups.push_back(GroupCode::LEVELUP_SHOP);
    // 6001 is bought and 6002 is locked. In the ordinary layout a bought product disappears, while
    // this one has to keep its row.
    Package(6001)->bBuyItem = Package(6001)->IsBuyComplete = Package(6002)->IsLock = true;
    const Ref shop = Open<GUI_ShopWindow>();
    EXPECT_EQ(Shown(), "Gold: 6001/1 6002/1") << "bought ones stay";
    EXPECT_TRUE(shop->CurrentPage()->list->GetSheetBlockHandler<LevelUpRow>(0)->btnPurchase->mBtn_NormalPrice->active())
        << "and show what they cost";
    const Ref locked = shop->CurrentPage()->list->GetSheetBlockHandler<LevelUpRow>(1);
    EXPECT_FALSE(locked->btnPurchase->mBtn_NormalPrice->isEnabled());
    // The price button of a locked row is disabled, so a separate button leads to the details.
    // There a dimmed button takes the place of the one that buys.
    EXPECT_TRUE(tap(*locked->btn_Locked));
    step();
    const auto details = Opened<GUI_BoxPackagePopup>();
    EXPECT_FALSE(details->btn_Purchase->active());
    EXPECT_TRUE(details->btn_Dimmed->active());
}

TEST_F(ShopWindow, TakesTheCouponThatWasChosen) {
    const DateTime now = RealTimer::UtcNow();
    auto& coupons = PaymentManager::Instance().CouponInfos;
    // All three are for the same item and differ in what the test tells apart: the first ran out
    // an hour ago, the others take off 50 and 15 percent.
    coupons = {{.ItemKind = 1, .EndTime = now - 1h, .DiscountRate = 90, .UniqueID = 11},
               {.ItemKind = 1, .EndTime = now + 1h, .DiscountRate = 50, .UniqueID = 12},
               {.ItemKind = 1, .EndTime = now + 1h, .DiscountRate = 15, .UniqueID = 13}};
    Package(6002)->NecessaryCoin = 99;
    Package(6002)->UseCoupon = true;
    EXPECT_TRUE(Util::OfferCoupons(6002));
    step();
    Opened<GUI_CouponConfirmPopup>()->btn_Coupon->click();
    step();
    const auto list = Opened<GUI_CouponListPopup>();
    EXPECT_EQ(list->sheet_List->ItemCount(), 2) << "one has expired";
    EXPECT_TRUE(tap(*list->sheet_List->FindBlockGameObjectAt(1)));
    // Removes the 50 percent coupon, which stood before the chosen one. The chosen coupon moves
    // from index 1 to 0 among the valid ones, so a choice remembered by its position would now be
    // lost or wrong.
    coupons.erase(coupons.begin() + 1);
    engine::pass(1.5);
    list->btn_SelectedConfirm->click();
    step();
    const auto chosen = Opened<GUI_CouponConfirmPopup>();
    // 15 percent off 99 leaves 84.15, shown as 84.
    EXPECT_EQ(chosen->lbl_PriceBefore->text + " " + chosen->lbl_Price->text, "99 84");
    chosen->btn_confirm->click();
    step();
    const auto several = Opened<GUI_ItemPurchasePopup>();
    EXPECT_EQ(several->m_lbl_Purchase->text, "84");
    several->count.Select(2);
    // The first costs 84 with the coupon and the second its full 99, together 183. A discount on
    // both would give 168.
    EXPECT_EQ(several->m_lbl_Purchase->text, "183") << "it holds for one of them";
    several->m_btn_Use->click();
    EXPECT_NE(Box(), "");
    Press(Buttons().front());
    // The request names the coupon by its unique ID, so it is still 13 although the coupon's place
    // in the list has changed.
    EXPECT_EQ(Asked<proto::GS_PRODUCT_PURCHASE_REQ>()->CouponUnique(), 13);
}

// Contents of boxes

struct Boxes : ShopFixture {
    // The last number is the amount: two sacks and 500 gems. A sack holds 1000 of a resource, so
    // the two are listed as 2,000 when their contents are shown.
    const ObjID box{EnumCategory::Item, 1, 2}, gems{EnumCategory::Gem, 0, 500};
    Boxes() {
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Type      Name  Properties
            1     RESOURCE  Sack  (Resource.1:1000))");
    }
    // Joins the lines of a list, each ended by "|". Headings are known by their item data and give
    // their text, while other lines give the amount drawn in their block, as in "Day 1|2|Day
    // 2|500|".
    static std::string Listed(const UISheet& list) {
        std::string lines;
        for (int i = 0; i < list.ItemCount(); ++i) {
            const auto* const title = list.GetItemData<ContentTitle>(i);
            lines += (title ? title->text : list.GetSheetBlockHandler<ListedContentBlock>(i)->m_ItemCount->text) + "|";
        }
        return lines;
    }
};

TEST_F(Boxes, TellWhatIsInThemToEachWhoWaits) {
    int told = 0;
    const auto* const popup =
        Open<GUI_BoxPackagePopup>({.contents = {{.items = {box, gems}}}, .onClosed = [&] { ++told; }});
    EXPECT_EQ(Listed(*popup->sheet_List), "2,000|500|");
    // Opens the popup again while it is shown. The new contents replace the old ones, and whoever
    // waited for the first is told at once, which makes told 1. The false for "Day 1" lists the
    // box itself, so its line reads 2 and not 2,000.
    Open<GUI_BoxPackagePopup>(
        {.contents = {{"Day 1", {box}, false}, {"Day 2", {gems}}}, .onClosed = [&] { told += 10; }});
    EXPECT_EQ(told, 1);
    EXPECT_EQ(Listed(*popup->sheet_List), "Day 1|2|Day 2|500|");
    Escape();
    // 1 from the first caller and 10 from the second, so each was told exactly once.
    EXPECT_EQ(told, 11);
}

TEST_F(Boxes, SellWhatTheyShow) {
    Util::ShowPackageDetail(6002);
    step();
    const auto popup = Opened<GUI_BoxPackagePopup>();
    EXPECT_EQ(popup->lbl_Price->text, "100");
    EXPECT_TRUE(tap(*popup->btn_Purchase));
    // The gold arrives some time after the tap, so frames run until it is there. By then the popup
    // must have closed by itself.
    EXPECT_TRUE(Until([this] { return payments.Gold(7) == 300; }));
    EXPECT_FALSE(popup->IsOpened());

    Open<GUI_BoxPackagePopup>({.offer = GUI_BoxPackagePopup::Offer{ProductType::PACKAGE, 1}});
    EXPECT_FALSE(popup->btn_Purchase->active()) << "the shop doesn't have it";
}

TEST_F(Boxes, ComeByMailAndAreTakenTogether) {
    // Lies ahead of the present, so that neither mail runs out before its rewards are taken.
    const auto soon = RealTimer::UtcNow().time_since_epoch().count() / 1000 + 60;
    const auto canReceive = static_cast<std::int8_t>(EnumMailRewardsState::CanReceive);
    const answer::INFO_MAIL first{.MailID = 8, .RewardState = canReceive, .EndTime = soon, .Rewards = {box}};
    const answer::INFO_MAIL second{.MailID = 9, .RewardState = canReceive, .EndTime = soon, .Rewards = {gems, box}};
    Receive(answer::GS_MAIL_INFO_ACK{.Mail = {first, second}});
    const auto* const popup = Open<GUI_ShopPurchaseCompletePopup>({{8}, ProductType::PACKAGE, "gold.500"});
    EXPECT_EQ(Listed(*popup->sheet_List), "2,000|");
    Open<GUI_ShopPurchaseCompletePopup>({{9}, ProductType::PACKAGE, "gold.for.coins"});
    // The second mail is added to the first. The two boxes of each make four, 4 times 1000 is
    // 4,000, and equal rewards share one line.
    EXPECT_EQ(Listed(*popup->sheet_List), "4,000|500|") << "bought while the first was shown";
    // Nothing has been requested from this popup yet, so the answer can't be its own and mustn't
    // close it.
    Answer(answer::GS_MAIL_RECEIVE_REWARD_ACK{});
    EXPECT_TRUE(popup->IsOpened()) << "those were the rewards of another mail";
    popup->Button_Receive->click();
    // The second click comes before the answer. One request with both mails must go out, and
    // HasAskedNothing further down proves that no second one followed.
    popup->Button_Receive->click();
    EXPECT_EQ(Asked<proto::GS_MAIL_RECEIVE_REWARD_REQ>()->MailIDs().size(), 2u);
    Answer(answer::GS_MAIL_RECEIVE_REWARD_ACK{});
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_FALSE(popup->IsOpened());
}

TEST_F(Boxes, ThatWereTakenBeforeALoginAreNotOfferedAgain) {  // the answer was lost with the connection
    answer::INFO_MAIL mail{.MailID = 8,
                           .RewardState = static_cast<std::int8_t>(EnumMailRewardsState::CanReceive),
                           .EndTime = RealTimer::UtcNow().time_since_epoch().count() / 1000 + 60,
                           .Rewards = {box}};
    Receive(answer::GS_MAIL_INFO_ACK{.Mail = {mail}});
    const auto* const popup = Open<GUI_ShopPurchaseCompletePopup>({{8}, ProductType::PACKAGE, "gold.500"});
    // Raises the event that follows a login, upon which the popup must ask for the mails again. It
    // stays open until the answer says what became of them.
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    step();
    ASSERT_TRUE(Asked<proto::GS_MAIL_INFO_REQ>());
    EXPECT_TRUE(popup->IsOpened());
    // The same mail comes back as already received. Nothing is left to take, so the popup has to
    // go without a click.
    mail.RewardState = static_cast<std::int8_t>(EnumMailRewardsState::AlreadyReceive);
    Answer(answer::GS_MAIL_INFO_ACK{.Mail = {mail}});
    step();
    EXPECT_FALSE(popup->IsOpened());
}

}  // namespace
}  // namespace game

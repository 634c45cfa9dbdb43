/*
 * Tests the shop windows whose contents change while they are open: flash sales, the limited shop,
 * the dollar shop and the roulette's ladder of rewards. The Sales fixture puts packages straight
 * into PaymentManager, each with its sale or event data, and the tests then let time pass, deliver
 * notices from the server or mark packages as bought. What counts is that a page stays in view
 * when its neighbours go, that sold or fetched things are marked at once, and that a window closes
 * when it has nothing left to offer.
 */
#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "handlers/Receive.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_USER.h"
#include "platform/shop/PaymentManager.h"
#include "platform/web/HttpImageDownloadManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/controls/WebPicture.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/shop/GUI_AdditionalRewardPopup.h"
#include "ui/shop/GUI_FlashSalePopup.h"
#include "ui/shop/GUI_LimitedShopPopup.h"
#include "ui/shop/GUI_S1Shop.h"
#include "ui/shop/GUI_WeeklyShop.h"
#include "ui/shop/PageIndicator.h"

namespace game {
namespace {

struct Sales : GameFixture {
    // Taken once, so the end times in a test are all measured from the same moment.
    const DateTime now = RealTimer::UtcNow();
    Sales() {
        PaymentManager::SetReadyStore(true);
        LoadSample<CLIENT_SHOP_PACKAGE_INFO>(R"([CONST]
            MAX_PURCHASE_GROUP_COUNT       3
            LIMITEDSHOP_SERVER_REMAIN_100  "left100"
            LIMITEDSHOP_SERVER_REMAIN_80   "left80"
            LIMITEDSHOP_SERVER_REMAIN_60   "left60"
            LIMITEDSHOP_SERVER_REMAIN_20   "left20"
            LIMITEDSHOP_SERVER_REMAIN_0    "left0")");
    }
    ~Sales() override { PaymentManager::Reset(); }

    static Ptr<PackageShopData> Package(int kind) { return PaymentManager::PackageShop().GetbyKind(kind); }
    // Add gets the sale by pointer, and the sale dies with this call, so Add must copy whatever it
    // wants to keep. The same goes for the events below.
    static void SellFlash(int kind, DateTime end) {
        const UserFlashSaleInfoGet sale{.ProductKind = kind, .EndTime_UTC = end};
        ServerShopPackageInfoEx row{.CASHPACK_KIND = kind};
        row.SUB_GROUP_CODES.push_back({SubGroupCode::FLASH_SALE_ALL});
        PaymentManager::PackageShop().Add({.row = row, .flashSale = &sale});
    }
    // A limited product is kept in two places that must agree on kind and end: the package with
    // its event, and the counts in LimitProductInfos. A stock of 5 becomes 95 sold out of 100, a
    // stock of 0 makes it sold out. Products with the same nonzero pack share one page.
    void SellLimited(int kind, DateTime end, int stock, int pack = 0) {
        ExEventPackageInfo event;
        event.PackageKind = kind;
        event.EndTime = end;
        ServerShopPackageInfoEx row{.CASHPACK_KIND = kind};
        row.PACKAGE_PACK_TYPE = pack;
        row.SUB_GROUP_CODES.push_back({SubGroupCode::LIMIT_SHOP});
        PaymentManager::PackageShop().Add({.row = row, .event = &event});
        PaymentManager::Instance().LimitProductInfos.push_back({.PackageKind = kind,
                                                                .UserLimitPurchaseCount = 2,
                                                                .ServerLimitPurchaseCount = 100,
                                                                .ServerNowCount = 100 - stock,
                                                                .EndTime_UTC = end});
    }
    // The sub group decides which shop lists the package, and the track goes in as the event's
    // type. Without steps the package is simply for sale.
    void SellForPoints(int kind, int subGroup, int track, std::vector<UserPurchaseEvent> steps) {
        ExEventPackageInfo event;
        event.PackageKind = kind;
        event.EventType = track;
        event.EndTime = now + 1h;
        for (const auto& step : steps) event.PurchaseEventInfo.push_back(step);
        ServerShopPackageInfoEx row{.CASHPACK_KIND = kind};
        row.SUB_GROUP_CODES.push_back({subGroup});
        PaymentManager::PackageShop().Add({.row = row, .event = &event});
    }
    // With 25 points, Step(10, 25, true) is reached but taken, Step(20, 25, false) can be fetched,
    // and Step(30, 25, false) is still ahead: it has CanReward false yet keeps a CanRewardCount of
    // 1.
    static UserPurchaseEvent Step(int goal, int points, bool isTaken) {
        const bool isReached = points >= goal;
        return {.PurchaseEvent = {.GoalValue = goal, .Items = "(Item." + std::to_string(goal) + ":1)"},
                .CanReward = isReached && !isTaken,
                .CanRewardCount = isTaken ? 0 : 1,
                .TotalUserPoint = points};
    }
};

// Flash sales

struct FlashSale : Sales {
    // Goes by the product and not by the page's index, as the index shifts when an earlier offer
    // ends.
    static int Shown() {  // the product whose page is in view
        const UISheet& pages = *scene()->sheetProduct;
        return pages.GetItemData<GUI_FlashSalePopup::ItemData>(pages.FocusedItemIndex())->ProductKind;
    }
    static Ref<GUI_FlashSalePopup> scene() { return GUIScene::Instance()->GetDisplay<GUI_FlashSalePopup>(); }
};
TEST_F(FlashSale, StaysWithItsOfferWhenAnotherEnds) {
    SellFlash(3, now + 20s);
    SellFlash(2, now + 10s);
    SellFlash(5, now + 30s);
    SellFlash(4, now + 30s);
    const Ref popup = Open<GUI_FlashSalePopup>({.MainProductKIND = 3});
    const auto arrows = [&] {
        return std::string(popup->btn_arrowL->active() ? "<" : "") + (popup->btn_arrowR->active() ? ">" : "");
    };
    // The offers are sorted by their end, and by kind where the ends are equal: 2, 3, 4, 5,
    // although 5 was added before 4.
    EXPECT_EQ(popup->sheetProduct->GetItemData<GUI_FlashSalePopup::ItemData>(2)->ProductKind, 4);
    EXPECT_EQ(Shown(), 3);
    EXPECT_EQ(arrows(), "<>");
    // Offer 2 has ended after its 10 seconds. Offer 3 moves from index 1 to 0 and has to stay in
    // view, now without an arrow to the left.
    engine::pass(11);
    EXPECT_EQ(popup->sheetProduct->ItemCount(), 3);
    EXPECT_EQ(Shown(), 3);
    EXPECT_EQ(arrows(), ">");
    popup->btn_arrowR->click();
    engine::pass(1);
    EXPECT_EQ(Shown(), 4);
    // The event carries no product, so the popup has to find out from this flag which offer is
    // gone.
    Package(4)->bBuyItem = true;
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::UI_PAYMENT_COMPLETE);
    step();
    EXPECT_EQ(Shown(), 5) << "what comes after the one that he has bought";
    // More than 30 seconds have passed by now, so the last offer is over too. The popup closes and
    // won't open again without offers.
    engine::pass(20);
    EXPECT_FALSE(Opened<GUI_FlashSalePopup>());
    EXPECT_FALSE(Open<GUI_FlashSalePopup>());
}

// The limited shop

struct LimitedShop : Sales {
    std::string Pages() const {  // the product of each page; brackets for the page in view
        const UISheet& pages = *Opened<GUI_LimitedShopPopup>()->mSheet_Product;
        std::string shown;
        for (int i = 0; i < pages.ItemCount(); ++i) {
            const std::string kind = std::to_string(pages.GetItemData<ShopRow>(i)->Kind());
            shown += i == pages.FocusedItemIndex() ? "[" + kind + "] " : kind + " ";
        }
        return shown;
    }
    Ref<GUI_LimitedShopPopup::Block> Page(int index) const {
        return Opened<GUI_LimitedShopPopup>()->mSheet_Product->GetSheetBlockHandler<GUI_LimitedShopPopup::Block>(index);
    }
};
TEST_F(LimitedShop, KeepsItsPagesWhileOthersBuy) {
    SellLimited(1, now + 50s, 0);
    SellLimited(2, now + 40s, 5);
    SellLimited(3, now + 30s, 5, 7);
    SellLimited(4, now + 20s, 5, 7);
    SellLimited(5, now - 10s, 5);  // it has ended, but the shop still lists it
    GUI_LimitedShopPopup::OpenUI();
    step();
    // Products 3 and 4 belong to pack 7 and share a page, which shows 4 because it ends sooner.
    // Product 1 is sold out and comes last, and 5 is left out as it has ended.
    EXPECT_EQ(Pages(), "2 [4] 1 ");
    // Sells out both products of the pack. The page in view must not jump to the end of the list
    // under the player's hands; it only gets the mark for sold out.
    for (const int kind : {3, 4})
        Receive(answer::GS_USER_SHOP_LIMITED_REFRESH_NFY{.NowPurchaseCount = 100, .PackageKind = kind});
    step();
    EXPECT_EQ(Pages(), "2 [4] 1 ");
    EXPECT_TRUE(Page(1)->mGoPurchased->active());
    // Product 4 has ended, so the pages are built anew. The pack now shows 3, which moves behind 2
    // since it is sold out, and the view follows it there.
    engine::pass(21);
    EXPECT_EQ(Pages(), "2 1 [3] ") << "of the pack that he looked at";
    // 51 seconds in all, one more than the longest offer lasts.
    engine::pass(30);
    EXPECT_FALSE(Opened<GUI_LimitedShopPopup>());
}
TEST_F(LimitedShop, TellsHowManyAreLeft) {
    SellLimited(1, now + 50s, 100);
    GUI_LimitedShopPopup::OpenUI();
    step();
    // Of 100 pieces, the notice is that of the lowest step that isn't below what is left: 90 left
    // gives left100, 50 left gives left60, and a single one still gives left20. Only 0 gives
    // left0, which also marks the page and disables the button.
    const struct {
        int sold;
        const char* notice;
        bool isGone;
    } cases[] = {{10, "left100", false}, {20, "left80", false}, {50, "left60", false},
                 {80, "left20", false},  {99, "left20", false}, {100, "left0", true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.sold);
        Receive(answer::GS_USER_SHOP_LIMITED_REFRESH_NFY{.NowPurchaseCount = c.sold, .PackageKind = 1});
        step();
        EXPECT_EQ(Page(0)->mLblNotice->text, c.notice);
        EXPECT_EQ(Page(0)->mGoPurchased->active(), c.isGone);
        EXPECT_NE(Page(0)->mUi_PurchaseButton->mBtn_NormalPrice->isEnabled(), c.isGone);
    }
}

// Rewards for purchases

TEST_F(Sales, GiveRewardsForPoints) {
    // With 25 points the three steps are, in order, taken, ready and not yet reached.
    SellForPoints(1, SubGroupCode::ONE_DALLAR_SHOP, EventPackageType::PERIOD_PURCHASE_EVENT,
                  {Step(10, 25, true), Step(20, 25, false), Step(30, 25, false)});
    SellForPoints(2, SubGroupCode::ONE_DALLAR_SHOP, 0, {});
    Package(1)->bBuyItem = true;
    // A number of its own for the middle step, so that the request can be told to be for this one.
    PaymentManager::PackageShop().GetbyKind(1)->EventPackageInfo->PurchaseEventInfo[1].PurchaseEvent.RewardKind = 6;
    const Ref shop = Open<GUI_S1Shop>();
    EXPECT_EQ(shop->Sheet_PackageList->GetItemData<PointPackage>(0)->kind, 2) << "what is sold out comes last";
    const auto touch = [&](int step) {
        shop->Sheet_RewardList->GetSheetBlockHandler<DollarReward>(step)
            ->itemReward->wrapper->SLOT()
            .btnItemSlot->click();
    };
    // Four taps, one request: step 0 is taken, step 2 is ahead, and the second tap on step 1 comes
    // before the answer to the first.
    for (const int step : {0, 2, 1, 1}) touch(step);
    EXPECT_EQ(Asked<proto::GS_USER_PURCHASE_EVENT_REWARD_REQ>()->RewardKind(), 6);
    EXPECT_TRUE(HasAskedNothing()) << "the others are taken or ahead, and a second tap comes too soon";
    Answer(answer::GS_USER_PURCHASE_EVENT_REWARD_ACK{.Index = 1, .PackageKind = 1});
    step();
    EXPECT_TRUE(shop->Sheet_RewardList->GetItemData<PurchasePointReward::ItemData>(1)->isReceived);
    EXPECT_TRUE(Opened<GUI_RewardItemDirector>());
    touch(1);
    EXPECT_TRUE(HasAskedNothing());
    // With the packages gone, the refresh has to close the shop instead of leaving an empty list.
    PaymentManager::PackageShop().AllClear();
    PaymentManager::RefreshGUI();
    step();
    EXPECT_FALSE(Opened<GUI_S1Shop>());
}
// 5 points out of the 20 needed fill a quarter of the bar.
TEST_F(Sales, ShowHowFarASingleRewardIs) {
    SellForPoints(1, SubGroupCode::ONE_DALLAR_SHOP, EventPackageType::PERIOD_PURCHASE_EVENT, {Step(20, 5, false)});
    const Ref shop = Open<GUI_S1Shop>();
    EXPECT_TRUE(shop->Progress_Reward->active());
    EXPECT_EQ(shop->Progress_Reward->value, 0.25f);
}
TEST_F(Sales, LetGoOfPicturesThatNobodyShowsAnyMore) {
    engine::setDataFolder(folder + "/files");  // pictures are stored beside this folder
    std::string picture(52, '\0');
    picture[8] = 6;  // the picture's format
    for (const int kind : {1, 2}) {
        SellForPoints(kind, SubGroupCode::ONE_DALLAR_SHOP, 0, {});
        const std::string name = std::to_string(kind);
        Package(kind)->PackageImages = {"", name};
        // Written to where the download manager keeps its files, so the pictures can be loaded
        // from disk.
        WriteFile(HttpImageDownloadManager::GetLocalPathForFile(name + "_aos.pvr"), picture);
    }
    // A widget outside the shop that shows package 1's picture all along, so that picture must
    // outlive the shop window.
    auto& other = GUIScene::Instance()->object().findOrMake("other").add<engine::TextureWidget>();
    Util::TextureFromPackageShopData(&other, nullptr, *Package(1), ShopImageIndex::SmallImage);
    // These references must not keep a texture alive: they turn false once it is destroyed, and
    // the checks below rest on that.
    engine::Ref<engine::Texture> pictures[2];
    // The second round shows that a picture let go of can be loaded again, and that opening and
    // closing the shop doesn't use up the hold of the other widget.
    for (const char* const time : {"first", "again"}) {
        SCOPED_TRACE(time);
        const Ref shop = Open<GUI_S1Shop>();
        for (const int row : {0, 1}) {
            const Ref block = shop->Sheet_PackageList->GetSheetBlockHandler<DollarPackageRow>(row);
            // Loading takes a while, so the texture isn't there as soon as the shop opens.
            ASSERT_TRUE(waitUntil([&] { return bool(block->_tex_Bg->texture); }));
            pictures[row] = block->_tex_Bg->texture;
        }
        shop->btn_Exit->click();
        // Gives the closed window and its unused picture time to be destroyed before the check.
        engine::pass(1);
        EXPECT_TRUE(pictures[0]) << "somebody else shows it";
        EXPECT_FALSE(pictures[1]);
    }
    HttpImageDownloadManager::Instance().ClearAll();
}
TEST_F(Sales, ShowTheLadderOfARoulette) {
    // All three steps are reached with 30 points, but only the last is still to be fetched.
    SellForPoints(1, SubGroupCode::ROULETTE_SHOP, EventPackageType::ROULETTE_PURCHASE_EVENT,
                  {Step(10, 30, true), Step(20, 30, true), Step(30, 30, false)});
    const Ref popup = Open<GUI_AdditionalRewardPopup>({.PackageKind = 1});
    EXPECT_EQ(popup->lbl_Point->text, "30");
    EXPECT_FALSE(popup->FinalReward->go_Received->active());
    const Ref last = popup->sheetRewardList->GetSheetBlockHandler<GUI_AdditionalRewardPopup::RewardBlock>(2);
    last->btn_Reward->click();
    EXPECT_TRUE(Asked<proto::GS_USER_PURCHASE_EVENT_REWARD_REQ>());
    Answer(answer::GS_USER_PURCHASE_EVENT_REWARD_ACK{.Index = 2, .PackageKind = 1});
    EXPECT_EQ(Toast(), "COMMON_ROULETTE_REWARD_GET");
    // The last step is shown twice, in the list and as the large final reward. The one answer has
    // to mark both, and at once, since no frame runs in between.
    EXPECT_TRUE(last->reward->go_Received->active());
    EXPECT_TRUE(popup->FinalReward->go_Received->active()) << "the large one, too";
}

}  // namespace
}  // namespace game

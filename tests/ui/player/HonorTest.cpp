// The player's honor: what each level brings, the daily reward, and points for sale.
#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_VIP_INFO.h"
#include "model/Holdings.h"
#include "model/player/UserVIPData.h"
#include "net/answer/GS_VIP.h"
#include "net/proto/GS_INVEN.h"
#include "platform/shop/PaymentManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/GUI_ItemListPopup.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/player/GUI_CommanderHonorMainPopup.h"
#include "ui/player/GUI_HonerLevelupWindow.h"
#include "ui/player/GUI_HonorCashPopup.h"
#include "ui/player/GUI_HonorPurchasePopup.h"
#include "ui/shop/GUI_ShopWindow.h"

namespace game {
namespace {

using Popup = GUI_CommanderHonorMainPopup;

// The levels need 100, 400 and 900 points, and he has 100 towards the next step.
struct Honor : GameFixture {  // a player of level 2 of 3
    Honor() {
        // Levels 1 and 2 share a buff, while level 3 replaces it and adds two more. Level 1 has no
        // package. The rewards are all of item 5 but differ in number.
        LoadSample<COMMON_VIP_INFO>(R"(
            [TABLE]
            KIND  VIP_LEVEL  VIP_EXP_POINT  VIP_DAILY_REWARDS  VIP_PACKAGEKIND  VIP_REWARD    VIP_BUFF
            1     1          100            (Resource.2:10)    0                (Item.5:1)    (Buff.1)
            2     2          400            (Resource.2:20)    72               (Item.5:2)    (Buff.1)
            3     3          900            (Resource.2:30)    73               (Item.5:3)    (Buff.2)(Buff.3)(Buff.4))");
        // Of the multiplied values 1000 is shown as +10%, 1500 as +15% and 500 as +5%. The last
        // buff is added and has no percentage: it is either active or not.
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget  Properties
            1     Passive  Own        (Building)  (TimeUpgrade.101:MUL:1000)
            2     Passive  Own        (Building)  (TimeUpgrade.101:MUL:1500)
            3     Passive  Own        (Building)  (BaseDamage:MUL:500)
            4     Passive  Own        -           (ExistReceiveAll:ADD:1))");
        LoadSample<CLIENT_BUFF_CONTENT_INFO>(R"(
            [BUFFINFO]
            KIND  BuffEffectID       BuffTarget  Type     Recipient  Textkey
            1     (TimeUpgrade.101)  (Building)  Passive  Own        BUILDING
            2     (BaseDamage)       (Building)  Passive  Own        DAMAGE
            3     (ExistReceiveAll)  -           Passive  Own        GIFTS)")
            .PostLoad();
        // Only MEDAL is a RESOURCE, so it alone is listed where points are for sale, at a price of
        // 30.
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Name   Type      Properties        Consumptions
            5     GIFT   -         -                 -
            6     MEDAL  RESOURCE  (Resource.6:100)  (Resource.5:30))");
        User::UserVIPData().LV = 2;
        Give(EnumResourcePoint::VIPPoint, 100);
    }
    // Makes the shop ready and gives it one pack. The kind decides where it shows: 73 is the
    // package of level 3, and 1 belongs to no level.
    static void Sell(int kind) {
        PaymentManager::SetReadyStore(true);
        PaymentManager::PackageShop().Add({.row = {.CASHPACK_KIND = kind}});
    }
    // Reads the cells, so each row must be in view. A row is "title now", then " > next" if there
    // is a next value, and "!" if the buff is new, as in "DAMAGE - > +5%!".
    static std::string Buffs(const Popup& popup) {  // the rows as the player reads them
        std::string all;
        for (int i = 0; i < popup.sheet_buffList->ItemCount(); ++i) {
            const auto* const row = popup.sheet_buffList->GetSheetBlockHandler<Popup::BuffBlock>(i);
            all += row->lbl_buffTitle->text + " " + row->lbl_buffPrevious->text;
            if (row->lbl_buffNext->active()) all += " > " + row->lbl_buffNext->text;
            all += row->lbl_buffNew->active() ? "!\n" : "\n";
        }
        return all;
    }
};

TEST_F(Honor, GivesItsRewardOnceADay) {
    Popup& popup = *Open<Popup>();
    EXPECT_TRUE(popup.go_dailyRewardNudge->active());
    popup.btn_dailyReward->click();
    popup.btn_dailyReward->click();  // before the answer
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_VIP_DAILY_REWARD_REQ), 1);
    // Dividing by 1s turns the duration into a plain number of seconds, the unit in which the
    // server tells the time of the reward.
    const std::int64_t later = RealTimer::UtcNow().time_since_epoch() / 1s + 3'600;
    Answer(answer::GS_VIP_DAILY_REWARD_ACK{.Info = {{.LV = 2, .RewardedTime = later}},
                                           .Rewards = {ObjID(EnumCategory::Item, 5, 1)}});
    step();
    EXPECT_TRUE(scene->IsDisplayOpened<GUI_RewardItemDirector>()) << "it flies to him";
    EXPECT_FALSE(popup.go_dailyRewardNudge->active());
    // With today's reward taken, the button sends nothing.
    popup.btn_dailyReward->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_VIP_DAILY_REWARD_REQ), 0);

    // Two days back from an hour ahead is 47 hours ago, so a day has ended in between at whatever
    // hour the test runs.
    User::UserVIPData().RewardedTime = later - 2 * 86'400;  // another day has begun
    // Nothing is received here. The open popup has to find out by itself, within about a second,
    // that the reward is due again.
    pass(1.1);
    EXPECT_TRUE(popup.go_dailyRewardNudge->active());
    popup.btn_dailyReward->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_VIP_DAILY_REWARD_REQ), 1);
}

TEST_F(Honor, ComparesALevelWithTheNext) {
    // This is the package of level 3. That of his own level 2 isn't sold, so the popup first shows
    // none.
    Sell(73);
    Popup& popup = *Open<Popup>();
    EXPECT_EQ(popup.honor.points->text, "100 / 400");
    // 100 of 400 points fill a quarter of the bar.
    EXPECT_FLOAT_EQ(popup.honor.bar->value, 0.25f);
    // Only BUILDING exists at both levels, from 1000 to 1500, and so has no "!". The other two
    // come with level 3: a percentage that is missing reads "-", a switch reads as deactivated.
    EXPECT_EQ(Buffs(popup),
              "GIFTS COMMON_BUFF_DEACTIVATE > COMMON_BUFF_ACTIVE!\nDAMAGE - > +5%!\nBUILDING +10% > +15%\n");
    EXPECT_TRUE(popup.go_packageNone->active());

    // Rows count from 0, so this is level 3.
    auto* const last = popup.sheet_honorList->GetSheetBlockHandler<Popup::LevelBlock>(2);
    EXPECT_TRUE(tap(*last->btn_honor)) << "he may look at what he hasn't reached";
    step();
    // After the last level there is none to compare with, so the rows show its values alone.
    EXPECT_EQ(Buffs(popup), "GIFTS COMMON_BUFF_ACTIVE\nDAMAGE +5%\nBUILDING +15%\n");
    EXPECT_EQ(popup.lbl_afterLevel->text, "-");
    EXPECT_TRUE(popup.go_rewardNone->active());
    // The package is on sale, but he is still at level 2 and can't buy it.
    EXPECT_TRUE(popup.package->lbl_packageLock->active());
    EXPECT_FALSE(popup.package->btn_packagePurchase->active());

    // His level stays the same, yet the message takes the popup from the level he was looking at
    // back to his own.
    Receive(answer::GS_VIP_UPDATE_NFY{.Info = {{.LV = 2}}});
    step();
    EXPECT_EQ(popup.lbl_beforeLevel->text, HonorTitle(2)) << "his own again";
}

TEST_F(Honor, IsBoughtForGold) {
    const ObjID medal(EnumCategory::Item, 6, 9);
    // The pack fits no level. It is here because the gold shop opens only once the store is ready
    // and has goods.
    Sell(1);
    Open<Popup>()->btn_honorPurchase->click();
    const auto popup = Opened<GUI_HonorPurchasePopup>();
    // Fetches the cell anew each time, since the list may be rebuilt after the holdings change.
    const auto row = [&] { return popup->sheet_useItem->GetSheetBlockHandler<GUI_HonorPurchasePopup::Block>(0); };
    step();
    ASSERT_EQ(popup->sheet_useItem->ItemCount(), 1);
    EXPECT_EQ(row()->lbl_buyPrice->text, "30");

    // As long as he has medals, the row offers to use one instead of buying.
    Give(medal, 2);
    step();
    EXPECT_FALSE(row()->btn_buyItem->active());
    row()->btn_useItem->click();
    const auto* const request = Asked<proto::GS_INVEN_USE_RESOURCE_REQ>();
    ASSERT_TRUE(request);
    EXPECT_EQ(ObjID(request->ItemID()), medal);
    // One click uses one medal, though he has two.
    EXPECT_EQ(request->Count(), 1);

    // Without medals the row sells them again. He has nothing to pay the 30 with, so the box
    // offers the way to the gold shop.
    Give(medal, 0);
    step();
    row()->btn_buyItem->click();
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_GOLD_SHOP");
    Press(Buttons().front());
    step();
    ASSERT_TRUE(scene->IsDisplayOpened<GUI_ShopWindow>());
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_HonorPurchasePopup>());
    // The way back has to restore both, the honor popup and the purchase popup above it.
    Opened<GUI_ShopWindow>()->OnGoBackFromTitleMenu();
    step();
    EXPECT_TRUE(scene->IsDisplayOpened<Popup>() && scene->IsDisplayOpened<GUI_HonorPurchasePopup>());
}

TEST_F(Honor, IsOfferedForMoneyUntilHeHasIt) {
    // Accepts the notice and gives back the popup with the offer, or null if a toast came instead.
    const auto offer = [&] {
        Open<GUI_GuildJoinNoticePopup>(HonorOffer())->btn_Join->click();
        step();
        return Opened<GUI_HonorCashPopup>();
    };
    // Announces that all gifts can be received at once, which is what the offer is meant to bring
    // him.
    const auto rise = [&] {
        GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::DISPATCH_RECEIVEALL_GUILD_GIFT);
        step();
    };
    EXPECT_FALSE(offer());
    EXPECT_EQ(Toast(), "SHOP_RECONNECT_MESSAGE2(-3)") << "the shop's goods aren't known yet";
    ToastMessage::RemoveAll();
    ServerShopPackageInfoEx row{.CASHPACK_KIND = 50020};
    // The group code marks the pack as one for honor. Its kind serves to find it again below.
    row.SUB_GROUP_CODES.push_back({SubGroupCode::VIP_SHOP});
    PaymentManager::PackageShop().Add({.row = row});
    EXPECT_TRUE(offer());
    rise();
    EXPECT_FALSE(Opened<GUI_HonorCashPopup>()) << "he has what it was for";
    Open<GUI_GuildJoinNoticePopup>(HonorOffer())->btn_Create->click();
    rise();
    EXPECT_FALSE(Opened<GUI_GuildJoinNoticePopup>()) << "nor does he need it for gold";
    // A pack already bought is refused with a toast of its own, unlike one that the shop doesn't
    // know.
    PaymentManager::PackageShop().GetbyKind(50020)->bBuyItem = true;
    EXPECT_FALSE(offer());
    EXPECT_EQ(Toast(), "COMMON_UI_ALREADY_BOUGH_PACKAGE_GOODS");
}
// The number changes first, then the buffs appear row by row, and closing the window shows the
// rewards.
TEST_F(Honor, RisesBeforeHisEyes) {
    User::UserVIPData().LV = 3;
    GUI_HonerLevelupWindow& window = *Open<GUI_HonerLevelupWindow>({.prevLV = 1, .curLV = 3});
    // A row may have no cell yet, which counts as not seen.
    const auto isSeen = [&](int row) {
        const auto* const block = window._BuffSheet->GetSheetBlockHandler<HonorBuffRow>(row);
        return block && block->_Root_Block->active();
    };
    pass(1);
    // The old level still stands after one second, the new one after two. The first row follows by
    // 2.9 seconds and the third by 3.5.
    EXPECT_EQ(window._LabelLevel->text, "1");
    pass(1);
    EXPECT_EQ(window._LabelLevel->text, "3");
    EXPECT_FALSE(isSeen(0));
    pass(0.9);
    EXPECT_TRUE(isSeen(0) && !isSeen(2));
    pass(0.6);
    EXPECT_TRUE(isSeen(2));
    window._ButtonOK->click();
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_HonerLevelupWindow>());
    // Levels 2 and 3 give two and three of item 5. They stay separate entries, and the reward of
    // level 1, where he began, isn't among them.
    EXPECT_EQ(Opened<GUI_ItemListPopup>()->m_Sheet->ItemCount(), 2) << "of both levels that he has passed";
}

}  // namespace
}  // namespace game

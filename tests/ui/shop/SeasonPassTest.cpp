/*
 * Tests the season pass window and the popups that sell passes, tiers and points, using small
 * invented tables and hand-made server messages. Two fixtures put passes on sale, load the tables,
 * and give the client a schedule and some points. The tests then open a window, tap its buttons,
 * and compare the texts shown with the requests that went out. Time is moved on by hand, so the
 * end of a season or of an animation can be checked to the second. The shop's state is static and
 * outlives a test, so both fixtures reset it when they go.
 */
#include "core/InputBlock.h"
#include "core/content/Defines.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_PASS_BATTLE_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_REWARD_INFO.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "events/ClientEvents.h"
#include "handlers/Receive.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_PASS.h"
#include "net/answer/GS_POINT.h"
#include "net/answer/GS_PRODUCT.h"
#include "net/answer/GS_SEASON.h"
#include "net/proto/GS_PASS.h"
#include "net/proto/GS_PRODUCT.h"
#include "net/proto/GS_SEASON.h"
#include "platform/shop/PaymentManager.h"
#include "terminal/Screen.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/shop/GUI_PassUnlockPopup.h"
#include "ui/shop/GUI_PointPurchasePopup.h"
#include "ui/shop/GUI_RechargeGemPopup.h"
#include "ui/shop/GUI_SeasonPassWindow.h"
#include "ui/shop/GUI_SeasonPurchaseWindow.h"
#include "ui/shop/GUI_TierPurchasePopup.h"
#include "ui/system/HistoryManager.h"
#include "world/sound/SoundManager.h"

namespace game {
namespace {

using enum EnumMissionState;
// These must match ResourceKIND and DailyResourceKIND in the season table below; otherwise the
// points given here would belong to no pass.
constexpr auto kPoints = static_cast<EnumResourcePoint>(13'001), kDailyPoints = static_cast<EnumResourcePoint>(13'002);

// The season most tests start from: season 1 has just begun, the pass isn't bought, and 25 points
// have been earned. Tests change the shop's entry through `pass` and reload a table where they
// need other numbers.
struct SeasonPass : GameFixture {
    const Ptr<PackageShopData> pass;
    // Package 91 is sold in the initialiser because `pass` is const. Package 92 is the season's
    // PlusPurchaseKIND and has to be on sale too, or the window refuses to open.
    SeasonPass() : pass(Sell(91)) {
        Sell(92);
        // Mission 502 is the one with PremiumState 1, so it can be rewarded only to those who have
        // bought the pass. The ordering tests rest on that difference.
        LoadSample<COMMON_PASS_SEASON_INFO>(R"(
            [SEASONINFO]
            SEASON  PurchaseKIND  PlusPurchaseKIND  ResourceKIND  DailyResourceKIND  DailyRewardKIND
            1       91            92                13001         13002              30
            [TABLE]
            Season  KIND  MissionKIND  PremiumState
            1       1     501          0
            1       2     502          1
            1       3     503          0
            1       4     504          0)");
        // Tier 3 is the odd one: it has no normal reward and is marked ExtraTier, so it is
        // labelled "2+" rather than 3.
        LoadSample<COMMON_PASS_SEASON_REWARD_INFO>(R"(
            [TIER]
            KIND  PassTier  NeedPoint  Reward      PremiumRewards  BigReward  ExtraTier
            1     1         10         (Item.1:1)  (Item.11:1)     2          0
            1     2         20         (Item.2:1)  (Item.12:1)     2          0
            1     3         40         -           (Item.13:1)     3          1)");
        LoadSample<COMMON_MISSION_INFO>(R"(
            [TABLE]
            KIND  Rewards
            501   (Resource.13001:10)
            502   (Resource.13001:10)
            503   (Resource.13001:10)
            504   (Resource.13001:10))");
        Begin(EnumSeasonPassMissionType::Daily);
        // Two rewards wait, one mission is still running and one is done with. That gives the list
        // something of each sort to put in order.
        Set({{501, MissionCompleted}, {502, MissionCompleted}, {503, MissionProcessing}, {504, MissionFinished}});
        // 25 points pass the thresholds 10 and 20 but not 40, so the player stands at tier 2 with
        // 25 - 20 = 5 of the 40 - 20 = 20 points to the next.
        Give(kPoints, 25);
    }
    ~SeasonPass() override { PaymentManager::Reset(); }

    // Adds a product that has nothing but its kind, and returns the shop's own entry. Whatever a
    // test then sets on it, such as bBuyItem, is what the windows see.
    static Ptr<PackageShopData> Sell(int kind) {
        PaymentManager::PackageShop().Add({.row = {.CASHPACK_KIND = kind}});
        return PaymentManager::PackageShop().GetbyKind(kind);
    }
    // Sends the two messages a running season needs: the season with its missions, and the
    // schedule entry of its event. `type` says whether the missions count as daily or weekly ones.
    static void Begin(EnumSeasonPassMissionType type) {  // a season of one minute, then a break of one minute
        // The clock counts in milliseconds while the messages carry seconds, hence the division.
        const std::int64_t now = RealTimer::UtcNow().time_since_epoch().count() / 1000;
        // The missions are sent in falling order, so a list that merely kept the server's order
        // would show up in the ordering test.
        Receive(answer::GS_SEASON_PASS_NFY{
            .SeasonPassInfo = answer::INFO_SEASON_PASS{.Season = 1,
                                                       .HistoryData = {{.HistoryID = 5,
                                                                        .Type = static_cast<std::int32_t>(type),
                                                                        .HistoryNum = 1,
                                                                        .Missions = {504, 503, 502, 501}}},
                                                       .BeginTime = now,
                                                       .ActiveEndTime = now + 60,
                                                       .SeasonEndTime = now + 120}});
        // KIND 77 is on purpose not the season's number 1: requests for tier rewards must carry a
        // content ID made from the schedule's kind, and equal numbers would hide a mix-up.
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .MissionSchedule = {{.GroupID = static_cast<int>(EnumEventCategory::Event_Season_PassEvent),
                                 .KIND = 77,
                                 .DataBaseID = 1,
                                 .EndTime = now + 120}}});
    }
    // Turns pairs of kind and state into the records that the server sends, with the kind wrapped
    // in a mission ObjID. It serves both the starting states and the answers of single tests.
    static std::vector<answer::INFO_MISSION> Records(std::vector<std::pair<int, EnumMissionState>> states) {
        std::vector<answer::INFO_MISSION> missions;
        for (const auto& [kind, state] : states)
            missions.push_back(
                {.MissionObjID = ObjID(EnumCategory::Mission, kind), .State = static_cast<std::int8_t>(state)});
        return missions;
    }
    // Mission states arrive with the answer to a reward request, so this sends one although
    // nothing was asked. Missions that aren't named in it are not part of the message.
    static void Set(std::vector<std::pair<int, EnumMissionState>> states) {
        Receive(answer::GS_SEASON_PASS_MISSION_REWARD_ACK{.Missions = Records(std::move(states))});
    }
    // Reads the data behind the daily list rather than its visible rows, so the result doesn't
    // depend on how far the list is scrolled. Each kind is followed by a space, the last one too.
    static std::string Listed(const GUI_SeasonPassWindow& window) {
        std::string kinds;
        for (const auto* each : window.pages[GUI_SeasonPassWindow::Daily].list->GetAllItemDatas<SeasonMission>())
            kinds += std::to_string(each->kind) + " ";
        return kinds;
    }
};

// Without the pass, 502 is completed but can't be taken, so it sinks below the running 503. Once
// the pass is bought it moves to the top, before 501. The finished 504 stays last both times.
TEST_F(SeasonPass, ListsWhatWaitsFirst) {
    const Ref window = Open<GUI_SeasonPassWindow>();
    window->tabs.Select(GUI_SeasonPassWindow::Daily);
    EXPECT_EQ(Listed(*window), "501 503 502 504 ") << "one waits for those who have the pass";
    // Setting the field tells nobody, so the window has to be redrawn by hand before the new order
    // can be read.
    pass->bBuyItem = true;
    window->Redraw();
    EXPECT_EQ(Listed(*window), "502 501 503 504 ");
}

// The points of a reward are known as soon as the answer comes, but the label waits until they
// have flown to it. The total goes from 25 to 35, so the label goes from 5/20 to 15/20.
TEST_F(SeasonPass, CountsPointsOnceTheyHaveLanded) {
    const Ref window = Open<GUI_SeasonPassWindow>();
    window->tabs.Select(GUI_SeasonPassWindow::Daily);
    step();
    EXPECT_EQ(window->m_lblCurTire->text + ": " + window->m_lblCurPointPerNextPoint->text, "2: 5/20");
    const Ref row = window->pages[GUI_SeasonPassWindow::Daily].list->GetSheetBlockHandler<SeasonMissionRow>(0);
    // The second tap comes before any answer. It must neither send a second request nor add the
    // mission to the first one twice.
    row->btn_receive->click();
    row->btn_receive->click();
    EXPECT_EQ(Asked<proto::GS_SEASON_PASS_MISSION_REWARD_REQ>()->Mission().size(), 1u);
    Answer(answer::GS_SEASON_PASS_MISSION_REWARD_ACK{
        .Missions = Records({{501, MissionFinished}}),
        .Asset = {{.KIND = static_cast<std::int64_t>(kPoints), .Value = 35}}});
    EXPECT_TRUE(HasAskedNothing());
    step();
    EXPECT_EQ(window->m_lblCurPointPerNextPoint->text, "5/20") << "they are on their way";
    engine::pass(5);
    EXPECT_EQ(window->m_lblCurPointPerNextPoint->text, "15/20");
}

// Taps that can't be granted must send nothing, and the one that can must send a single request
// with the right tier. 45 points are beyond the last threshold of 40, so all three tiers are
// reached.
TEST_F(SeasonPass, GivesEachRewardOnce) {
    Give(kPoints, 45);
    const Ref window = Open<GUI_SeasonPassWindow>();
    UISheet& tiers = *window->pages[GUI_SeasonPassWindow::Rewards].list;
    EXPECT_EQ(tiers.GetItemData<PassTierState>(2)->label, "2+");
    EXPECT_EQ(window->m_lblNextTargetTier->text, "2+");
    // Tier 3 has only a premium reward, so the first place of the preview stays empty and the
    // second one is filled.
    EXPECT_FALSE(window->nextTarget.objectAt(0).active()) << "what only buyers get has a place of its own";
    EXPECT_TRUE(window->nextTarget.objectAt(1).active());
    tiers.GetSheetBlockHandler<PassTierRow>(2)->normal->button->click();  // this tier has no reward without the pass
    const Ref row = tiers.GetSheetBlockHandler<PassTierRow>(1);
    row->special->button->click();  // the player hasn't bought the pass
    row->normal->button->click();
    // Two taps without effect came before the one that counts. Asking for tier 2, not premium, and
    // finding nothing else afterwards shows that neither of them left a request behind.
    const auto* const asked = Asked<proto::GS_PASS_REWARD_REQ>();
    EXPECT_EQ(asked->ContentID(), static_cast<std::int64_t>(ObjID::MakeContentID(EnumPassCategory::Season, 77)));
    EXPECT_EQ(asked->PassTier(), 2);
    EXPECT_FALSE(asked->IsPremium());
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_PASS_REWARD_ACK{
        .PassReward = answer::INFO_PASS_REWARD{
            .ContentID = static_cast<std::int64_t>(FindPass(EnumPassCategory::Season, 1).contentID), .Rewards = {2}}});
    // A short wait lets the mark's animation get under way. The redraw that follows would set its
    // time back to the start if it touched the mark again, so the later time must be greater than
    // `played`.
    engine::pass(0.2);
    const float played = row->normal->mark.animator->state().normalizedTime;
    EXPECT_GT(played, 0);
    window->Redraw();
    step();
    EXPECT_GT(row->normal->mark.animator->state().normalizedTime, played)
        << "its mark plays on, whatever else is drawn";
    engine::pass(6);
    EXPECT_FALSE(row->normal->mark.animator->active());
}

// Three kinds of reward are tapped twice before any answer comes: tiers, missions and daily steps.
// What has been asked for must not be asked for again, neither by the second tap nor by the button
// that takes everything.
TEST_F(SeasonPass, GivesSeveralRewardsAtATime) {
    // Group 30 is the season's DailyRewardKIND, and 12 points reach both of its steps, at 5 and
    // 10. Group 31 belongs to someone else and is there for the answer that must be ignored.
    LoadSample<COMMON_POINT_REWARD_INFO>(R"(
        [REWARD]
        KIND  Step  Point  Rewards
        30    1     5      (Item.1:1)
        30    2     10     (Item.1:2)
        31    1     5      (Item.1:3))");
    Give(kDailyPoints, 12);
    pass->bBuyItem = true;
    const Ref window = Open<GUI_SeasonPassWindow>();
    const Ref tier = window->pages[GUI_SeasonPassWindow::Rewards].list->GetSheetBlockHandler<PassTierRow>(0);
    // Four taps on the two buttons of tier 1, and then the button for everything, may add up to no
    // more than two of these requests.
    for (int taps = 0; taps < 2; ++taps) tier->normal->button->click(), tier->special->button->click();
    const auto takeAll = [&] { window->m_btnReceiveAllReward->click(); };  // asks only for what isn't on its way yet
    takeAll();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_PASS_REWARD_REQ), 2);

    window->tabs.Tab(GUI_SeasonPassWindow::Daily)->click();
    step();
    const UISheet& missions = *window->pages[GUI_SeasonPassWindow::Daily].list;
    // With the pass bought, rows 0 and 1 are 502 and 501, the two whose rewards wait. Each is
    // tapped twice, the second time only after the other, so remembering just the last tap
    // wouldn't be enough.
    for (const int row : {0, 1, 0, 1}) missions.GetSheetBlockHandler<SeasonMissionRow>(row)->btn_receive->click();
    takeAll();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_SEASON_PASS_MISSION_REWARD_REQ), 2);

    const UISheet& steps = *window->steps.sheet;
    for (const int step : {0, 1, 0, 1})
        (*steps.GetSheetBlockHandler<PointStepRow>(step)->itemSlot)->btnItemSlot->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_POINT_REWARD_REQ), 2);
    const auto grant = [&](int group) {
        Answer(
            answer::GS_POINT_REWARD_ACK{.KIND = static_cast<int>(kDailyPoints), .RewardGroup = group, .SerialID = 1});
    };
    // Both answers name the same points and differ only in the group. The window must compare the
    // group as well, or it would show rewards that another window had asked for.
    grant(31);
    EXPECT_FALSE(Opened<GUI_RewardItemDirector>()) << "another window's";
    grant(30);
    EXPECT_TRUE(Opened<GUI_RewardItemDirector>());
}

// While the window is open, a wish for other music must not replace its own. After it closes, the
// same wish is granted.
TEST_F(SeasonPass, KeepsItsMusicUntilItCloses) {
    SoundManager::CreateInstance();
    // Asks for another tune, gives the sound manager a second to change over, and returns what is
    // then playing.
    const auto wish = [] {
        GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::BGM_PLAY,
                                                           USE_BGM_EVENT{BGMSound("bgm_other", 0, 0, 1)});
        engine::pass(1);
        return SoundManager::PlayingBGM();
    };
    const Ref window = Open<GUI_SeasonPassWindow>();
    EXPECT_EQ(wish().m_bgmSoundName, "bgm_secret");
    window->Close();
    EXPECT_EQ(wish().m_bgmSoundName, "bgm_other");
}

// No message announces the end: the window has to notice by itself that ActiveEndTime, 60 seconds
// after the start, has passed. It starts on the weekly tab so that the fall back to the rewards
// can be seen.
TEST_F(SeasonPass, EndsByTheClock) {
    const Ref window = Open<GUI_SeasonPassWindow>();
    window->tabs.Tab(GUI_SeasonPassWindow::Weekly)->click();
    EXPECT_EQ(SoundManager::CountPlaying(Defines::SFX_UI_SEASONPASS_CLICK), 1);
    step();
    EXPECT_TRUE(window->m_btnPurchasePass->isEnabled());
    EXPECT_TRUE(window->m_goPurchaseFx->active());
    engine::pass(61);
    EXPECT_EQ(window->tabs.Selected(), GUI_SeasonPassWindow::Rewards);
    EXPECT_FALSE(window->m_btnPurchasePass->isEnabled());
    // The buttons look disabled but still take taps, to explain why with a toast. Each toast is
    // removed before the next tap, so an old one can't pass for a new one.
    for (const Ref<UIButtonEx> button :
         {Ref(&*window->m_btnPurchasePass), Ref(window->tabs.Tab(0)), Ref(window->tabs.Tab(1))}) {
        button->click();
        EXPECT_EQ(Toast(), "COMMON_UI_SEASON_END") << button->object().name;
        ToastMessage::RemoveAll();
        step(), step();
    }
    EXPECT_EQ(window->tabs.Selected(), GUI_SeasonPassWindow::Rewards);
}

// Closes the window at various moments of the unlock effect. Input is blocked from the start, and
// must be free two seconds after closing, even when the effect was cut short. All the waits add up
// to about 27 seconds, so the season of 60 doesn't end in between.
TEST_F(SeasonPass, UnlocksWithoutHoldingTouchesForEver) {
    pass->bBuyItem = true;
    for (const double seconds : {0.05, 1.0, 3.0, 6.0, 7.0}) {
        SCOPED_TRACE(seconds);
        const Ref window = Open<GUI_SeasonPassWindow>({.PurchaseEffectOn = true});
        EXPECT_TRUE(Util::IsBlockedInput());
        engine::pass(seconds);
        // The lock is gone after 2.6 seconds, but the rewards stay out of reach until 4.6. At 3.0
        // seconds the two therefore differ: no lock, yet still waiting.
        EXPECT_EQ(window->m_btnEllite->active(), seconds < 2.6);
        EXPECT_EQ(LookAround().isTyping, seconds < 4.6) << "what the pass brings can't be taken yet";
        window->Close();
        engine::pass(2);
        EXPECT_FALSE(Util::IsBlockedInput());
    }
}

// The history reopens the window after a detour to the shop. The wish for the effect must not come
// back with it, or the lock would show and input would be blocked a second time.
TEST_F(SeasonPass, UnlocksOnlyOnce) {
    pass->bBuyItem = true;
    Open<GUI_SeasonPassWindow>({.PurchaseEffectOn = true});
    // Eight seconds are more than the effect takes, so it has run to its end before the player
    // leaves.
    engine::pass(8);
    // The way to the shop, for more of the bar's first resource.
    Opened<GUI_WindowTitleMenuBar>()->m_resourcePointGroups[0].m_btnGotoShop->onClick();
    step();
    EXPECT_FALSE(Opened<GUI_SeasonPassWindow>());
    HistoryManager::Instance().UndoUIHistory();
    step();
    EXPECT_FALSE(Opened<GUI_SeasonPassWindow>()->m_btnEllite->active());
    EXPECT_FALSE(Util::IsBlockedInput());
}

// Follows a purchase from the pass window to the offer and back, in three rounds: too few gems,
// enough gems, and a season that ends while the offer is open.
TEST_F(SeasonPass, IsBoughtWithGems) {
    const auto offer = [&] {
        Open<GUI_SeasonPassWindow>()->m_btnPurchasePass->click();
        step();
        return Opened<GUI_SeasonPurchaseWindow>();
    };
    pass->IsUseCoin = true;
    pass->NecessaryCoin = 100;
    // One gem short of the price of 100, so the tap must lead to the gem popup and not to a
    // purchase.
    PaymentManager::UpdateGemCount(99);
    offer()->m_ElitePackageUI->m_btnBuy->click();
    step();
    EXPECT_TRUE(Opened<GUI_RechargeGemPopup>());
    // The first Escape leaves the gem popup, the second the offer.
    Escape();
    Escape();
    EXPECT_TRUE(Opened<GUI_SeasonPassWindow>()) << "he is led back";

    PaymentManager::UpdateGemCount(100);
    Ref window = offer();
    // The setting is static and would skip the shop's question if it were on, so it is set before
    // the box is expected.
    LocalData::NotUse_ShopCheckBox = false;
    window->m_ElitePackageUI->m_btnBuy->click();
    EXPECT_EQ(Box(), "COMMON_UI_SEASON_PASS_BUY_POPUP");
    Press("COMMON_UI_BUTTON_BUY");
    EXPECT_TRUE(Asked<proto::GS_PRODUCT_PURCHASE_REQ>());
    // The event says only that something in the catalogue has changed. The offer must look at
    // bBuyItem before it closes, which is why the event is sent once without it and once with it.
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::SHOP_CATALOGUE_CHANGED);
    step();
    EXPECT_TRUE(window->IsOpened()) << "it was something else that he bought";
    pass->bBuyItem = true;
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::SHOP_CATALOGUE_CHANGED);
    step();
    EXPECT_FALSE(Opened<GUI_SeasonPurchaseWindow>());
    EXPECT_TRUE(Opened<GUI_SeasonPassWindow>()->m_btnEllite->active()) << "its lock has yet to break";
    // The way back to the pass window must not leave the finished offer in the history, or going
    // back would open it again.
    EXPECT_FALSE(HistoryManager::Instance().HasHistory());

    pass->bBuyItem = false;
    window = offer();
    engine::pass(61);
    EXPECT_FALSE(Opened<GUI_SeasonPurchaseWindow>()) << "the season is over";
    EXPECT_TRUE(Opened<GUI_SeasonPassWindow>());
}

// Between the answer to a purchase and the news in the catalogue, bBuyItem is still false, and a
// second tap could pay twice. An answer that doesn't name the product holds the buttons back for a
// while only: still after 1 second, no longer after 6. One that names package 92 holds them for at
// least 30.
TEST_F(SeasonPass, IsNotSoldAgainWhileItIsOnItsWay) {
    const auto plus = PaymentManager::PackageShop().GetbyKind(92);
    pass->IsUseCoin = plus->IsUseCoin = true;
    const Ref window = Open<GUI_SeasonPurchaseWindow>();
    window->m_ElitePackageUI->m_btnBuy->click();
    Press("COMMON_UI_BUTTON_BUY");
    Answer(answer::GS_PRODUCT_PURCHASE_ACK{});
    engine::pass(1);
    window->m_ElitePlusPackageUI->m_btnBuy->click();
    EXPECT_EQ(Box(), "") << "the shop doesn't know yet that he has it";
    engine::pass(5);
    window->m_ElitePlusPackageUI->m_btnBuy->click();
    EXPECT_EQ(Box(), "COMMON_UI_SEASON_PASS_BUY_POPUP_1") << "it was another product that he bought";
    Press("COMMON_UI_BUTTON_BUY");
    Answer(answer::GS_PRODUCT_PURCHASE_ACK{.ProductKind = 92});
    // Together with the earlier waits this makes 36 seconds, so the season is still running and
    // can't be the reason that no box appears.
    engine::pass(30);
    window->m_ElitePackageUI->m_btnBuy->click();
    EXPECT_EQ(Box(), "");
}

// The slider's far end must stop at whatever runs out first: gems, tiers or the limit for one
// purchase. The rewards listed are the sum over all tiers bought.
TEST_F(SeasonPass, SellsTiersUpToALimit) {
    std::string tiers = "[TIER]\nKIND PassTier NeedPoint Reward PremiumRewards\n";
    // Thirty tiers, ten points apart, all with the same rewards, so the expected amounts are
    // simple multiples of the number of tiers.
    for (int tier = 1; tier <= 30; ++tier)
        tiers += "1 " + std::to_string(tier) + " " + std::to_string(tier * 10) + " (Item.1:1) (Item.11:2)\n";
    LoadSample<COMMON_PASS_SEASON_REWARD_INFO>(tiers);
    LoadSample<COMMON_PASS_SEASON_INFO>(R"(
        [CONST]
        SEASON_PASS_POINT_PER_TIER      100
        SEASON_PASS_BUY_TIER_MAX_COUNT  25
        [SEASONINFO]
        SEASON  PurchaseKIND  PlusPurchaseKIND  ResourceKIND
        1       91            92                13001)");
    PaymentManager::UpdateGemCount(1500);
    // 105 points are tier 10, which leaves 20 tiers, but 1500 gems at 100 each pay for 15, so
    // there are 15 of item 1. 260 points are tier 26, which leaves 4: 4 of item 1 and, with the
    // pass, 4 * 2 = 8 of item 11.
    const struct {
        int points;
        bool isBought;
        int most;
        const char* rewards;
    } cases[] = {{105, false, 15, "1:15 "}, {260, true, 4, "1:4 11:8 "}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.points);
        Give(kPoints, c.points);
        pass->bBuyItem = c.isBought;
        Open<GUI_SeasonPassWindow>()->m_btnPointPlus->click();
        step();
        const auto popup = Opened<GUI_TierPurchasePopup>();
        EXPECT_EQ(popup->count.Count(), 1);
        // The slider runs from 0 to 1, so 1 stands for the most that can be bought. The popup
        // opens with a count of 1.
        popup->object().find("m_Slider")->get<Slider>()->value = 1;
        std::string rewards;
        for (const ObjID* const reward : popup->m_SheetItem->GetAllItemDatas<ObjID>())
            rewards += std::to_string(reward->KIND()) + ":" + std::to_string(reward->Value1()) + " ";
        EXPECT_EQ(rewards, c.rewards);
        popup->m_btnUseGem->click();
        EXPECT_EQ(Box(), "COMMON_UI_TIER_BUY_DESC");
        Press(Buttons().front());
        EXPECT_EQ(Asked<proto::GS_SEASON_PASS_TIER_PURCHASE_REQ>()->TierCount(), c.most);
        session.ClearQueuePackets(true);  // the session no longer waits for the answer
        EXPECT_FALSE(popup->IsOpened());
    }
}

// With package 92 missing, neither window may open: Open gives back nothing instead of a window
// with half an offer.
TEST_F(SeasonPass, TakesBothOfItsPackages) {
    PaymentManager::PackageShop().AllClear();
    Sell(91);
    EXPECT_FALSE(Open<GUI_SeasonPassWindow>());
    EXPECT_FALSE(Open<GUI_TierPurchasePopup>());
}

// The table now knows season 9 only, while the fixture has started season 1. The offer has nothing
// to show, so it must close by itself and leave the main screen, not an empty display.
TEST_F(SeasonPass, LeadsBackFromAnOfferThatNobodyKnows) {
    LoadSample<COMMON_PASS_SEASON_INFO>("[SEASONINFO]\nSEASON PurchaseKIND\n9 91");
    scene->OpenDefaultMainScreenWindows();
    Open<GUI_SeasonPurchaseWindow>();
    step();
    EXPECT_FALSE(Opened<GUI_SeasonPurchaseWindow>());
    EXPECT_TRUE(scene->ShownDefaultMainScreenWindow());
}

// A pass of another category, with 250 points: past tier 1 at 200, 150 short of tier 2 at 400, and
// 990 as the last threshold. Its end time lies far in the future, so no test here runs into it.
struct PassPoints : GameFixture {
    PassPoints() {
        LoadSample<COMMON_PASS_BATTLE_INFO>(R"(
            [SCHEDULE]
            KIND  PurchaseKIND  ResourceKIND
            7     91            200
            [TIER]
            KIND  PassTier  NeedPoint  Reward      PremiumRewards
            7     1         200        (Item.1:1)  (Item.11:1)
            7     2         400        (Item.1:2)  (Item.11:1)
            7     3         990        (Item.2:1)  (Item.11:1))");
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .MissionSchedule = {{.GroupID = static_cast<int>(EnumEventCategory::Event_PassEvent),
                                 .KIND = 7,
                                 .DataBaseID = 9,
                                 .EndTime = 9'000'000'000}}});
        PaymentManager::PackageShop().Add({.row = {.CASHPACK_KIND = 91, .NECESSARY_COIN = 300}});
        Give(static_cast<EnumResourcePoint>(200), 250);
        PaymentManager::UpdateGemCount(300);
    }
    ~PassPoints() override { PaymentManager::Reset(); }
};

// Equal items among the main rewards are added up: 3 + 5 = 8 of item 1, and one of item 2. The
// popup must survive a declined question, but close when the pass has left the shop since it was
// opened.
TEST_F(PassPoints, ComeWithThePassOfAChallenge) {
    const auto open = [] {
        return Open<GUI_PassUnlockPopup>(
            {.EventID = ObjID(EnumCategory::Mission, 7),
             .MainRewardObjs = {ObjID(EnumCategory::Item, 1, 3), ObjID(EnumCategory::Item, 2),
                                ObjID(EnumCategory::Item, 1, 5)}});
    };
    Ref popup = open();
    std::string counts;
    for (const MainReward* reward : popup->m_SheetAllItem->GetAllItemDatas<MainReward>())
        counts += std::to_string(reward->count) + " ";
    EXPECT_EQ(counts, "8 1 ");
    EXPECT_EQ(popup->m_lblPay->text, "300");
    popup->m_btnUseGem->click();
    EXPECT_NE(Box(), "");
    Escape();
    EXPECT_TRUE(popup->IsOpened()) << "he has thought better of it";
    PaymentManager::PackageShop().AllClear();
    popup->m_btnUseGem->click();
    step();
    EXPECT_FALSE(Opened<GUI_PassUnlockPopup>()) << "it isn't sold any more";
}

// The label shows the points the player would have after buying. Starting from 250, the popup
// proposes 100 more, which is 350.
TEST_F(PassPoints, AreSoldUpToFullHundreds) {
    const Ref popup = Open<GUI_PointPurchasePopup>({.EventID = ObjID(EnumCategory::Mission, 7)});
    EXPECT_EQ(popup->m_lblPostPoint->text, "350");
    const struct {
        const char* button;
        // The first step up only fills the hundred, 350 to 400, and later ones add 100. On the way
        // down 300 is the floor, the first full hundred above the 250 he has, so the second tap
        // there changes nothing.
        const char* then;
    } taps[] = {{"m_btnPlus", "400"},  {"m_btnPlus", "500"},  {"m_btnMinus", "400"},
                {"m_btnMinus", "300"}, {"m_btnMinus", "300"}, {"m_btnPlus", "400"}};
    for (const auto& tapped : taps) {
        popup->object().find(tapped.button)->get<UIButtonEx>()->click();
        EXPECT_EQ(popup->m_lblPostPoint->text, tapped.then) << tapped.button;
    }
    const Ref slider = popup->object().find("m_Slider")->get<Slider>();
    // The end is the last threshold, 990, although it isn't a full hundred. A step down from it
    // takes 100 off and gives 890, without rounding to 900.
    slider->value = 1;
    EXPECT_EQ(popup->m_lblPostPoint->text, "990");
    popup->object().find("m_btnMinus")->get<UIButtonEx>()->click();
    EXPECT_EQ(popup->m_lblPostPoint->text, "890");
    slider->value = 0;
    EXPECT_EQ(popup->m_lblPostPoint->text, "300");
    // 250 + 0.45 * (990 - 250) = 583, which is rounded up.
    slider->value = 0.45f;
    EXPECT_EQ(popup->m_lblPostPoint->text, "600") << "the full hundred above 583";
    // 250 + 150 = 400 reaches tier 2 exactly, so its reward, two of item 1, must be listed. Tier 1
    // was reached before and adds nothing.
    popup->count.Select(150);
    EXPECT_EQ(popup->m_SheetItem->GetItemData<ObjID>(0)->Value1(), 2) << "of the one tier that he would reach";
    LocalData::NotUse_ShopCheckBox = true;  // switches off the shop's own question
    popup->m_btnUseGem->click();
    // The popup's own question must come even when the shop's is switched off.
    EXPECT_EQ(Box(), "COMMON_PASS_POPUP_POINTPURCHASE");
    LocalData::NotUse_ShopCheckBox = false;
    Press(Buttons().front());
    EXPECT_EQ(Asked<proto::GS_PASS_EXP_PURCHASE_REQ>()->PurchaseExp(), 150);

    const Ref late = Open<GUI_PointPurchasePopup>({.EventID = ObjID(EnumCategory::Mission, 7)});
    PaymentManager::PackageShop().AllClear();
    late->m_btnUseGem->click();
    EXPECT_EQ(Box(), "") << "the pass isn't sold any more";
}

// Tiers marked isAfter stay hidden until everything before them has been taken, premium rewards
// included if the pass is bought. Then they appear as far as the first one out of reach: with 25
// points that is 25 and 40, but not 50.
TEST_F(SeasonPass, OtherPassesGoOnOnceAllIsTaken) {
    LoadSample<COMMON_PASS_BATTLE_INFO>(R"(
        [SCHEDULE]
        KIND  PurchaseKIND  ResourceKIND
        7     55            13001
        [TIER]
        KIND  PassTier  NeedPoint  Reward      PremiumRewards  BigReward  isAfter
        7     1         10         (Item.1:1)  (Item.11:1)     0          0
        7     2         20         (Item.2:1)  (Item.12:1)     0          0
        7     3         25         (Item.3:1)  (Item.13:1)     0          1
        7     4         40         (Item.4:1)  (Item.14:1)     0          1
        7     5         50         (Item.5:1)  (Item.15:1)     0          1)");
    PaymentManager::PackageShop().Add({.row = {.CASHPACK_KIND = 55}});
    const Pass battles = FindPass(EnumPassCategory::Battle, 7);
    // The lists of taken rewards only grow from case to case, so keep the order when adding one.
    const struct {
        const char* name;
        std::vector<std::int32_t> taken, premium;
        bool isBought;
        const char* labels;
    } cases[] = {
        {"one waits", {1}, {}, false, "10 20 "},
        {"all is taken", {1, 2}, {}, false, "10 20 25 40 "},
        {"but what he has bought", {1, 2}, {1}, true, "10 20 "},
        {"all of that, too", {1, 2}, {1, 2}, true, "10 20 25 40 "},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Receive(answer::GS_PASS_REWARD_ACK{
            .PassReward = answer::INFO_PASS_REWARD{.ContentID = static_cast<std::int64_t>(battles.contentID),
                                                   .Rewards = c.taken,
                                                   .PremiumRewards = c.premium}});
        std::string labels;
        for (const PassTierState& row : StatesOf(battles, c.isBought)) labels += row.label + " ";
        EXPECT_EQ(labels, c.labels);
    }
    // The last case left everything taken, which would give four rows. Without the package on
    // sale, only the two ordinary tiers remain.
    PaymentManager::PackageShop().AllClear();
    EXPECT_EQ(StatesOf(battles, false).size(), 2u) << "the pass isn't sold any more";
}

}  // namespace
}  // namespace game

/*
 * Runs a guild's daily business through its windows: attendance, the market, coins, taxes and gold
 * for research. Much of it hangs on the date, so tests set the real-time clock themselves, and set
 * it again before a step because an answered ping moves it. Others move it on by a day and check
 * that the new day is asked for once and not repeatedly. A click is followed by a look at the
 * request it sent, then an answer is played back to move the window on.
 */
#include "core/Enums.h"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_BUILDING_GUILD_MARKET_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "model/base/BuildingContainer.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_BUILDING.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_USER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_DonationGoldPopup.h"
#include "ui/guild/GUI_GuildAttendWindow.h"
#include "ui/guild/GUI_GuildDonationInfoPopup.h"
#include "ui/guild/GUI_GuildMarketCoinPopup.h"
#include "ui/guild/GUI_GuildMarketWindow.h"
#include "ui/guild/GUI_GuildStatisticsPopup.h"

namespace game {
namespace {

constexpr std::int64_t kNoon = 1'700'049'600;  // a Wednesday at noon, UTC

struct GuildDay : GameFixture {
    void StepAtNoon() {  // sets the clock, which each ping's answer changes
        RealTimer::Instance().Set(kNoon * 1000);
        step();
    }
    // A whole day on from the present time crosses exactly one midnight, whatever the hour.
    static void PassMidnight() { RealTimer::Instance().Set(RealTimer::UtcNow() + 24h); }
    static answer::INFO_GUILD_MEMBER Attended(int userID, std::int64_t time, Rank rank = Rank::R1) {
        auto member = Member(userID, rank);
        member.AttendTime = time;
        return member;
    }
};

TEST_F(GuildDay, CountsWhoAttendsAndBeginsAnewAtMidnight) {
    LoadSample<COMMON_GUILD_INFO>("[ATTENDREWARD]\nCount Reward\n3 8\n1 8");
    LoadSample<COMMON_PACKAGE_INFO>("[TABLE]\nKIND Properties\n8 (Resource.1:1:50)");
    const std::vector members{Attended(7, kNoon - 86400, Rank::R4), Attended(8, kNoon - 60),
                              Attended(9, kNoon - 86400)};
    JoinGuild(50, members);
    auto& window = *Open<GUI_GuildAttendWindow>();
    ASSERT_TRUE(Asked<proto::GS_GUILD_MEMBER_REQ>());
    Answer(answer::GS_GUILD_MEMBER_ACK{.GuildID = Guild(50), .GuildMemberInfo = members});
    StepAtNoon();
    // Just player 8 has attended since midnight, a minute before noon; the other two did so a day
    // earlier.
    EXPECT_EQ(window.lbl_Count->text, "1/3");
    // The table lists the tiers from high to low and the window sorts them, so index 0 is the tier
    // for one.
    const auto* const tier = window.sheetRewards->GetItemData<GUI_GuildAttendWindow::RewardData>(0);
    EXPECT_EQ(tier->count, 1);
    EXPECT_EQ(tier->rewards, std::vector{ObjID(EnumCategory::Resource, 1, 50)});
    EXPECT_TRUE(tier->isReached);
    EXPECT_FALSE(window.sheetRewards->GetItemData<GUI_GuildAttendWindow::RewardData>(1)->isReached);

    window.btn_Attend->click();
    // The second click comes before an answer and must not send again.
    window.btn_Attend->click();
    EXPECT_EQ(Asked<proto::GS_GUILD_MEMBER_ATTENDANCE_REQ>()->Request(), 1);
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_GUILD_MEMBER_ATTENDANCE_ACK{.AttendanceType = 1});
    ASSERT_TRUE(Asked<proto::GS_GUILD_MEMBER_REQ>());
    // The answer names player 7 alone and the count still rises from 1 to 2: it updates the list
    // and doesn't replace it, so player 8 stays counted.
    Answer(answer::GS_GUILD_MEMBER_ACK{.GuildID = Guild(50), .GuildMemberInfo = {Attended(7, kNoon, Rank::R4)}});
    StepAtNoon();
    EXPECT_EQ(window.lbl_Count->text, "2/3");
    EXPECT_FALSE(window.btn_Attend->isEnabled());
    window.btn_Request->click();
    // The same message serves both buttons, told apart by its number: 1 above, 2 here.
    EXPECT_EQ(Asked<proto::GS_GUILD_MEMBER_ATTENDANCE_REQ>()->Request(), 2);
}

TEST_F(GuildDay, BeginsAtMidnight) {
    JoinGuild(50, {Member(7, Rank::R1)});
    Open<GUI_GuildAttendWindow>();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GUILD_REFRESH_TIME_ATTEND_REQ), 0);
    PassMidnight();
    pass(1);
    ASSERT_TRUE(Asked<proto::GS_GUILD_REFRESH_TIME_ATTEND_REQ>());
    EXPECT_EQ(Asked<proto::GS_USER_DAILYASSET_REFRESH_REQ>()->Kind(),
              static_cast<std::int64_t>(EnumResourcePoint::GuildAttend));
    Answer(answer::GS_GUILD_REFRESH_TIME_ATTEND_ACK{.MemberInfo = Member(7, Rank::R1)});
    pass(3);
    // Three seconds into the new day there is no second request: the answer has settled it.
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GUILD_REFRESH_TIME_ATTEND_REQ), 0);
}

struct GuildMarket : GuildDay {
    // The content id is the same for both goods, whatever their amount, so a purchase needs the
    // index as well.
    const std::int64_t good = static_cast<std::int64_t>(ObjID(EnumCategory::Item, 5).ContentID());
    GuildMarket() {
        LoadSample<COMMON_ITEM_INFO>(
            "[TABLE]\nKIND Name\n5 Flag\n[GUILDMARKET]\nProduct Consumptions\n(Item.5) (Resource.600:10)");
        LoadSample<COMMON_BUILDING_GUILD_MARKET_INFO>("[TABLE]\nKIND ConsumptionsGuildCoin\n1 30");
        JoinGuild(50, {Member(7, Rank::R1)});
    }
    answer::INFO_BUILDING Market(std::vector<std::int32_t> bought) const {  // 3 for 30, 2 for 20 less a quarter
        return {.BuildingID = BuildingContainer::IDOf(eBuildingKind::GUILD_MARKET),
                .LV = 1,
                .Description = ToBytes(answer::INFO_BUILDING_DESC_GUILD_MARKET{
                    .RefreshCount = 1,
                    .GoodsList = {ObjID(EnumCategory::Item, 5, 3), ObjID(EnumCategory::Item, 5, 2, 25)},
                    .PurchaseIndexList = std::move(bought)})};
    }
};

TEST_F(GuildMarket, SellsEachThingOnceAndThenOthers) {
    Receive(answer::GS_BUILDING_GUILD_MARKET_REFRESH_ACK{.Building = Market({})});
    // 29 coins are one short of the 30 for the first good but cover the 15 for the second.
    Give(EnumResourcePoint::GuildCoin, 29);
    auto& window = *Open<GUI_GuildMarketWindow>();
    step();
    using Row = GUI_GuildMarketWindow::Block;
    const auto row = [&](int at) { return window.sheetGoods->GetSheetBlockHandler<Row>(at); };
    // Two at 10 make 20, and a quarter off leaves 15.
    EXPECT_EQ(row(1)->lbl_Price->text, "15");
    EXPECT_EQ(row(1)->lbl_FullPrice->text, "20");
    row(0)->btn_Buy->click();
    EXPECT_EQ(Toast(), "E_BUILDING_CONSUMPTIONS");
    // Clears the old toast, so that the next one read belongs to the refresh.
    ToastMessage::RemoveAll();
    pass(5);
    // That goods remain is what he is told, though 29 coins wouldn't pay for a refresh either.
    window.btn_Refresh->click();
    EXPECT_EQ(Toast(), "COMMON_SYSTEM_MESSAGE_GUILD_MARKET_GOODS_REMAIN");
    EXPECT_TRUE(HasAskedNothing());

    row(1)->btn_Buy->click();
    const auto* const asked = Asked<proto::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ>();
    EXPECT_EQ(asked->ItemIndex(), 1);
    EXPECT_EQ(asked->ItemContentID(), good);
    Answer(answer::GS_BUILDING_GUILD_MARKET_PURCHASE_ACK{
        .Building = Market({1}), .ProductIndex = 1, .ProductContentID = good});
    step();
    EXPECT_TRUE(row(1)->go_Bought->active());
    row(1)->btn_Buy->click();
    EXPECT_TRUE(HasAskedNothing());

    for (const int coins : {59, 60}) {  // the day's second refresh costs twice as much
        Give(EnumResourcePoint::GuildCoin, coins);
        // With both goods bought, the answer itself sets off a refresh. RefreshCount is 1, so the
        // next one costs 2 * 30: 59 coins don't cover it, 60 do.
        Answer(answer::GS_BUILDING_GUILD_MARKET_PURCHASE_ACK{
            .Building = Market({0, 1}), .ProductIndex = 0, .ProductContentID = good});
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_BUILDING_GUILD_MARKET_REFRESH_REQ), coins == 60) << coins;
    }
}
TEST_F(GuildMarket, HasNewGoodsEachDayHoweverLateItIsVisited) {
    Receive(answer::GS_BUILDING_GUILD_MARKET_REFRESH_ACK{.Building = Market({})});
    // Returns how many requests for new goods one visit caused, counted after the window has
    // closed.
    const auto visit = [this](double seconds) {
        auto& window = *Open<GUI_GuildMarketWindow>();
        pass(seconds);
        window.Close();
        pass(2);
        return CountAsked(ePACKET_ID::GS_GUILD_REFRESH_TIME_MARKET_REQ);
    };
    EXPECT_EQ(visit(3), 0) << "the login has brought today's goods";
    // Midnight passes while the window is closed, so the next opening has to notice the new day by
    // itself, and ask once.
    PassMidnight();
    EXPECT_EQ(visit(3), 1);
}

TEST_F(GuildDay, ShowsWhereCoinsComeFrom) {
    LoadSample<COMMON_GUILD_INFO>(
        "[GUILDCOIN]\nType CoinType KIND Name MaxCoin\n3008 600 0 Hidden 9\n3004 600 2 Second 50\n3005 600 1 First 20");
    Give(EnumResourcePoint::GuildCoin, 30);
    auto& popup = *Open<GUI_GuildMarketCoinPopup>();
    step();
    using Row = GUI_GuildMarketCoinPopup::Block;
    // The row with KIND 0 isn't shown, and the others are sorted by KIND, so First precedes
    // Second.
    ASSERT_EQ(popup.sheetCoins->ItemCount(), 2);
    EXPECT_EQ(popup.sheetCoins->GetSheetBlockHandler<Row>(0)->lbl_Name->text, "First");
    // The 30 coins held are capped at the MaxCoin of each row: min(30, 20) is 20, and min(30, 50)
    // is 30.
    EXPECT_EQ(popup.sheetCoins->GetSheetBlockHandler<Row>(0)->lbl_Count->text, "20/20");
    EXPECT_EQ(popup.sheetCoins->GetSheetBlockHandler<Row>(1)->lbl_Count->text, "30/50");
    EXPECT_EQ(Asked<proto::GS_USER_DAILYASSET_REFRESH_REQ>()->Kind(), 3004);
}

TEST_F(GuildDay, TellsOfTaxesAndStock) {
    LoadSample<COMMON_MISSION_EVENT_INFO>(
        "[TABLE]\nGroupID KIND weekSchedule dailySchedule\n12 50001 Monday~Friday 01:00~22:00");
    JoinGuild(50, {Member(7, Rank::R1), Member(8, Rank::R1)}, {.Tax = {{.KIND = 1, .CurrTax = 1500}}});
    const auto stock = [](int user, std::int64_t points) {
        return answer::INFO_GUILD_ASSET{
            .UserID = Player(user),
            .GuildAsset = {ObjID(EnumCategory::Resource, EnumResourcePoint::GuildStockPoint, points)}};
    };
    Answer(answer::GS_GUILD_MEMBER_ASSET_NFY{.GuildAsset = {stock(7, 20), stock(8, 22)}});
    // The term depends on the date, so the clock is set before the popup opens and once more
    // before the step.
    RealTimer::Instance().Set(kNoon * 1000);
    auto& popup = *Open<GUI_GuildStatisticsPopup>();
    StepAtNoon();
    // The members' points are added up: 20 + 22.
    EXPECT_EQ(popup.lbl_StockPoint->text, "42");
    EXPECT_EQ(popup.sheetTaxes->GetSheetBlockHandler<GUI_GuildStatisticsPopup::Block>(0)->lbl_Tax->text, "1,500");
    // The schedule runs from Monday to Friday, and kNoon is Wednesday the 15th, so the term goes
    // from the 13th to the 17th.
    EXPECT_EQ(popup.lbl_Term->text, "11/13 01:00 - 11/17 22:00");
}

TEST_F(GuildDay, TakesGoldForAResearch) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nGUILD_DONATION_GOLD_MAX 1000");
    LoadSample<COMMON_GUILD_RESEARCH_INFO>(
        "[TABLE]\nKIND LV Type Consumptions ConsumptionsPerDonation ConsumptionPerGoldDonation\n"
        "5 1 21 (Resource.1:1000) (Resource.1:100) 10\n[DEFAULT]\nKIND Name Category\n5 Banners 21");
    JoinGuild(50, {Member(7, Rank::R1)});
    Give(EnumResourcePoint::Gold, 35);
    Open<GUI_GuildDonationInfoPopup>({.research = 5, .level = 1})->btn_DonationGold->click();
    step();
    auto& popup = *Opened<GUI_DonationGoldPopup>();
    // 35 gold at 10 a donation pays for three, with 5 left over.
    EXPECT_EQ(popup.count.Most(), 3);
    EXPECT_EQ(popup.count.Count(), 1);
    popup.count.Select(3);
    Give(EnumResourcePoint::Gold, 25);  // spent elsewhere
    pass(1);
    // The choice of 3 is cut to what 25 gold still pays for, which is 2 at a price of 20.
    EXPECT_EQ(popup.count.Count(), 2);
    EXPECT_EQ(popup.lbl_Gold->text, "20");
    popup.btn_Ok->click();
    EXPECT_EQ(Asked<proto::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_REQ>()->ContributeCount(), 2);
    EXPECT_FALSE(Opened<GUI_DonationGoldPopup>());

    Answer(answer::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_ACK{});
    // Less than the 10 for one donation, so the button leads to a box and sends nothing.
    Give(EnumResourcePoint::Gold, 5);
    step();
    Opened<GUI_GuildDonationInfoPopup>()->btn_DonationGold->click();
    step();
    Opened<GUI_DonationGoldPopup>()->btn_Ok->click();
    EXPECT_NE(Box(), "") << "the way to more gold";
    EXPECT_TRUE(HasAskedNothing());
}

}  // namespace
}  // namespace game

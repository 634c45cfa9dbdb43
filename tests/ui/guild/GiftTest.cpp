// Gifts for all members of a guild, and the box that they fill together.
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_GIFT_INFO.h"
#include "events/ClientEvents.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/guild/GiftBurst.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_USER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildGiftWindow.h"
#include "ui/guild/GUI_GuildJoinNoticePopup.h"
#include "ui/items/GUI_RewardItemDirector.h"

namespace game {
namespace {

// Puts the player in guild 50 with five gifts waiting: 1 to 4 are of kind 101 and show on the
// first tab, 5 is of kind 401 and shows on the second. The tables are loaded first because the
// messages that follow refer to their rows.
struct Gifts : GameFixture {
    Gifts() {
        LoadSample<COMMON_GUILD_GIFT_INFO>(R"(
            [CONST]
            GIFT_EXPIRE_HOUR            24
            GIFT_DAMAGE                 10
            GIFT_DAMAGE_INCREASE_COUNT  4
            GIFT_DAMAGE_INCREASE_WEIGHT 15000
            [TABLE]
            KIND  Value  Rewards                          Requirements     TitleText  SubText  Type
            101   1      (Resource.603:5)(Resource.604:7) -                FROM       SUB      1
            101   2      (Item.5:1)                       (Building.1:20:30) FROM     SUB      1
            401   1      (Package.9:1)                    -                FROM       SUB      2
            [BOX]
            KIND  Level  Name  MaxExp  Rewards      MaxDamagePoint
            1     1      BOX   100     (Item.5:1)   1000
            1     2      BOX   0       (Item.5:1)   1000)");
        // With a limit of 2, the three gifts that the player may take don't fit into one request.
        LoadSample<COMMON_CONST_INFO>("[CONST]\nGUILD_GIFT_REWARD_REQ_COUNT_MAX 2\nMAX_COUNT_NUDGE 99");
        JoinGuild(50, {Member(7, Rank::R1)},
                  {.GiftBox = answer::INFO_GUILD_GIFTBOX{.GuildID = 50, .KIND = 1, .Level = 1, .Exp = 25}});
        // Gift 4 gets Value 2, whose row requires (Building.1:20:30), which this player doesn't
        // meet. The other three get the row without a requirement.
        for (const int number : {1, 2, 3, 4}) Bring(number, 101, number == 4 ? 2 : 1);
        Bring(5, 401, 1);
    }
    // Opening the window asks for package names, as gift 5 holds a package. That request is taken
    // here, so a later HasAskedNothing() isn't upset by it.
    GUI_GuildGiftWindow& OpenWindow() {
        auto& window = *Open<GUI_GuildGiftWindow>();
        EXPECT_TRUE(Asked<proto::GS_USER_PACKAGE_LOCALIZATION_REQ>());
        return window;
    }
    static ObjID GiftID(int number, int kind = 101) { return ObjID(EnumCategory::GuildGift, kind, number); }
    // Delivers one gift with its details as JSON. Format turns doubled braces into single ones, so
    // value 2 gives {"Name":"Ann","Params":["5"],"Value":2}. KIND and Value together choose the
    // table row.
    static void Bring(int number, int kind, int value) {
        Receive(answer::GS_GUILD_OLD_GIFT_ACK{
            .Gifts = {{.GiftID = GiftID(number, kind),
                       .GuildID = 50,
                       .Date = GameTimer::Now().count() / 1000,
                       .Gift = *Format(R"({{"Name":"Ann","Params":["5"],"Value":{0}}})", value)}}});
    }
    // Sets the player's bullets and the box's damage by the same ack that answers a burst. The box
    // takes 1000 points at level 1, so a damage of 985 leaves room for 15.
    void GiveBullets(int bullets, int damage = 0) {
        Answer(answer::GS_GUILD_USE_BULLET_POINT_ACK{
            .GiftBox = answer::INFO_GUILD_GIFTBOX{.GuildID = 50, .KIND = 1, .Level = 1, .DamagePoint = damage},
            .GiftBoxBulletPoint = bullets});
        step();
    }
    static std::vector<ObjID> IDs(const auto& list) { return {list.begin(), list.end()}; }
};

TEST_F(Gifts, AreTakenOneByOne) {
    auto& window = OpenWindow();
    ASSERT_EQ(window.sheetGifts->ItemCount(), 4);
    EXPECT_EQ(window.marks[0].lbl_New->text, "4");
    const auto row = [&](int index) {
        return window.sheetGifts->GetSheetBlockHandler<GUI_GuildGiftWindow::Block>(index);
    };
    row(3)->btn_Receive->click();
    EXPECT_EQ(Toast(), "GUILD_UI_GUILD_GIFT_NONE") << "it is for larger castles";
    // The second tap comes before the answer and must not ask for the same gift again, hence one
    // request with one ID and nothing after it.
    for (int taps = 0; taps < 2; ++taps) row(0)->btn_Receive->click();
    const auto* const asked = Asked<proto::GS_GUILD_GIFT_REWARD_REQ>();
    EXPECT_EQ(asked->Type(), 1);
    EXPECT_EQ(IDs(asked->GiftID()), std::vector{GiftID(1)});
    EXPECT_TRUE(HasAskedNothing());

    // The two marks checked below read 3 for different reasons: the tab had four gifts and lost
    // one, while the box's count is the GiftBoxCount sent here.
    Answer(answer::GS_GUILD_GIFT_REWARD_ACK{
        .GiftID = {GiftID(1)}, .RewardItem = {ObjID(EnumCategory::Item, 5, 1)}, .GiftBoxCount = 3});
    step();
    EXPECT_FALSE(row(0)->btn_Receive->active());
    EXPECT_EQ(row(0)->lbl_Bullet->text, "7");
    EXPECT_EQ(window.marks[0].lbl_New->text, "3");
    EXPECT_EQ(window.lbl_BoxNew->text, "3");
    EXPECT_TRUE(LedTo("GUI_ResourceDirector")) << "points fly to the box";
}

TEST_F(Gifts, ComeToWhereTheLastOneWasTaken) {
    // With 34 more gifts the list has 38 rows, more than the viewport shows, so that there is
    // something to scroll.
    for (int number = 6; number < 40; ++number) Bring(number, 101, 1);
    auto& window = OpenWindow();
    // Takes a gift by its ack alone, without a click, and returns the rows then in view. The ID is
    // read from the row before the answer can change the list.
    const auto take = [&](int index) {
        const auto* const row = window.sheetGifts->GetSheetBlockHandler<GUI_GuildGiftWindow::Block>(index);
        Answer(answer::GS_GUILD_GIFT_REWARD_ACK{.GiftID = {row->GetItemData()->gift->MyObjID},
                                                .RewardItem = {ObjID(EnumCategory::Item, 5, 1)}});
        step(2);
        return window.sheetGifts->GetItemsInViewport();
    };
    const int lowest = window.sheetGifts->GetItemsInViewport().back();
    EXPECT_GT(take(0).back(), lowest);
    // Taking the row at the lower edge must leave the view where it is, whereas taking row 0 moved
    // it down.
    const auto seen = window.sheetGifts->GetItemsInViewport();
    EXPECT_EQ(take(seen.back()), seen) << "he goes through them from below";
}

TEST_F(Gifts, OfEachTabAreDeletedAfterAQuestion) {
    auto& window = OpenWindow();
    window.tabs.Tab(1)->click();
    step();
    ASSERT_EQ(window.sheetGifts->ItemCount(), 1);
    const auto& subTitle = window.sheetGifts->GetSheetBlockHandler<GUI_GuildGiftWindow::Block>(0)->lbl_SubTitle;
    EXPECT_EQ(subTitle->text, "SUB");
    // Until this answer comes the row shows the SubText of its table row. Package 9 is the reward
    // of gift 5, so its name changes the subtitle.
    Answer(answer::GS_USER_PACKAGE_LOCALIZATION_ACK{.PackageInfo = {{.PackageKind = 9, .NameTitle = "Crate"}}});
    step();
    EXPECT_EQ(subTitle->text, "COMMON_UI_GUILD_PURCHAS_GIFT_SUB_TITLE");
    window.btn_Delete->click();
    EXPECT_EQ(Box(), "GUILD_POPUP_DELETE_CONFIRM_DESC");
    Press("UI_COMMON_CONFIRM_YES");
    // The request counts tabs by the table's Type column, so the tab with index 1 is sent as 2.
    EXPECT_EQ(Asked<proto::GS_GUILD_GIFT_DELETE_REQ>()->Tab(), 2);
    Answer(answer::GS_GUILD_GIFT_DELETE_ACK{.DeleteGiftID = {GiftID(5, 401)}});
    step();
    EXPECT_EQ(window.sheetGifts->ItemCount(), 0);
}

TEST_F(Gifts, AreTakenTogetherWithEnoughHonour) {
    auto& window = OpenWindow();
    EXPECT_FALSE(window.btn_ReceiveAll->active());
    window.btn_Honor->click();
    step();
    Opened<GUI_GuildJoinNoticePopup>()->Close();

    // The buff's property names the gift category by its number, so the text is built from the
    // enum and stays right if the enum's values move.
    const auto gifts = std::to_string(static_cast<int>(EnumCategory::GuildGift));
    LoadSample<COMMON_BUFF_INFO>(
        "[TABLE]\nKIND Type Recipient BuffTarget Properties\n4 Passive Own (Commander) (ExistReceiveAll." + gifts +
        ":ADD:1)");
    const ObjID buff(EnumCategory::Buff, 4);
    User::CUserBuffManager().Grant({eBuffContributor::VIP}, {&buff, 1});
    // The buff is granted while the window is open. This event makes the window look again and
    // swap btn_Honor for btn_ReceiveAll.
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::DISPATCH_RECEIVEALL_GUILD_GIFT);
    step();
    ASSERT_TRUE(window.btn_ReceiveAll->active());
    EXPECT_FALSE(window.btn_Honor->active());
    window.btn_ReceiveAll->click();
    // Gift 4 can't be taken, and of the other three the first two fill the request, so gift 3 has
    // to wait for the next one.
    EXPECT_EQ(IDs(Asked<proto::GS_GUILD_GIFT_REWARD_REQ>()->GiftID()), (std::vector{GiftID(1), GiftID(2)}))
        << "as many as one request may name";
    window.tabs.Tab(1)->click();
    step();
    EXPECT_FALSE(window.btn_ReceiveAll->active()) << "epic ones need more";
}

TEST_F(Gifts, TheBoxIsOpenedAndItsRewardsStayUntilHeSaysOK) {
    auto& window = OpenWindow();
    EXPECT_EQ(window.lbl_BoxExp->text, "25/100");
    window.btn_Box->click();
    EXPECT_TRUE(HasAskedNothing()) << "nothing waits in it";
    // One box reward now waits, so the same click that did nothing before sends a request.
    Answer(answer::GS_GUILD_GIFT_REWARD_NFY{.GiftRewardCount = 1});
    window.btn_Box->click();
    ASSERT_TRUE(Asked<proto::GS_GUILD_GIFTBOX_REWARD_REQ>());
    Answer(answer::GS_GUILD_GIFTBOX_REWARD_ACK{.Rewards = {ObjID(EnumCategory::Item, 5, 1)}, .GiftBoxCount = 0});
    step();
    EXPECT_TRUE(window.go_Dimmer->activeSelf());
    // The rewards are shown over some time, and btn_OK is checked only after it. The dimmer stays
    // until that button is clicked.
    pass(5, 0.1);
    ASSERT_TRUE(window.btn_OK->active());
    window.btn_OK->click();
    step();
    EXPECT_FALSE(window.go_Dimmer->activeSelf());
    EXPECT_FALSE(Opened<GUI_RewardItemDirector>());
}

TEST_F(Gifts, ABurstCostsMoreTheLongerItLasts) {
    // The price starts at 10 and grows by half at every fourth shot: shots 1 to 3 cost 10, 4 to 7
    // cost 15, and from shot 8 it is 10 * 1.5 * 1.5 = 22.5 before rounding.
    const std::int64_t costs[] = {10, 10, 10, 15, 15, 15, 15, 22, 22};  // 22.5 is rounded to the even 22
    int shot = 0;
    for (const std::int64_t cost : costs) EXPECT_EQ(GiftBurst::CostOf(++shot), cost) << shot;

    const struct {
        const char* name;
        std::int64_t bullets, room;
        int shots;
        std::int64_t points;
        GiftBurst::End end;
    } cases[] = {
        {"released", 1000, 1000, 5, 60, GiftBurst::End::None},
        {"the last bullet", 30, 1000, 3, 30, GiftBurst::End::OutOfBullets},
        {"not enough for a shot", 25, 1000, 3, 25, GiftBurst::End::OutOfBullets},
        {"the box is full", 1000, 42, 4, 42, GiftBurst::End::BoxIsFull},
    };
    // The last shot is cut to what is left. With 25 bullets the shots cost 10, 10 and 5; with room
    // for 42 they cost 10, 10, 10 and 12 instead of 15. Five full shots make 10 + 10 + 10 + 15 +
    // 15 = 60.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        GiftBurst burst{.bullets = c.bullets, .room = c.room};
        for (int i = 0; i < c.shots; ++i) burst.Shoot();
        EXPECT_EQ(burst.points, c.points);
        EXPECT_EQ(burst.end, c.end);
    }
}

TEST_F(Gifts, TheGunFiresWhileItIsHeld) {
    auto& window = OpenWindow();
    hold(window.btn_Fire->object(), 0.5);
    EXPECT_TRUE(HasAskedNothing()) << "without a bullet";
    GiveBullets(1000);
    hold(window.btn_Fire->object(), 0.02);
    EXPECT_TRUE(HasAskedNothing()) << "before the first shot";
    hold(window.btn_Fire->object(), 0.55);
    // The number of shots depends on how frames fall within the hold, so a range is accepted: 30
    // is three shots and 60 is five. The label must match whatever was sent.
    const std::int64_t spent = Asked<proto::GS_GUILD_USE_BULLET_POINT_REQ>()->BulletPoint();
    EXPECT_GE(spent, 30);
    EXPECT_LE(spent, 60);
    EXPECT_EQ(window.lbl_Bullet->text, std::to_string(1000 - spent));
    hold(window.btn_Fire->object(), 0.5);
    EXPECT_TRUE(HasAskedNothing()) << "what is left isn't known yet";

    GiveBullets(900, 985);
    // Room is left for 1000 - 985 = 15 points, so the second shot is cut to 5 and the burst ends
    // by itself, long before the button is let go.
    hold(window.btn_Fire->object(), 2);
    EXPECT_EQ(Asked<proto::GS_GUILD_USE_BULLET_POINT_REQ>()->BulletPoint(), 15);
    EXPECT_TRUE(window.go_Explosion->activeSelf());
    // The burst had already been taken off the label. A refusal has to bring back the last count
    // that the server gave.
    Refuse(ePACKET_ID::GS_GUILD_USE_BULLET_POINT_ACK, 1);
    step();
    EXPECT_EQ(window.lbl_Bullet->text, "900") << "refused, he keeps them";
}

TEST_F(Gifts, TheGunFiresOnWhileTheConnectionIsRenewed) {
    auto& window = OpenWindow();
    GiveBullets(1000);
    window.btn_Fire->onPress();
    pass(0.25);
    // The event falls in the middle of one press. Exactly one request at the end shows that the
    // burst was neither split in two nor lost.
    GameEventHandler::Instance().InvokeDispatchedEvent(NET_CONNECTION_STATE{});
    pass(0.25);
    window.btn_Fire->onRelease();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GUILD_USE_BULLET_POINT_REQ), 1);
}

}  // namespace
}  // namespace game

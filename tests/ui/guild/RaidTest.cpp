// A guild against invaders: its raid from the start to the rewards, and its daily defence.
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildPlayer.h"
#include "net/proto/GS_GUILD.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildBuildingWindow.h"
#include "ui/guild/GUI_GuildInvaderDefenseWindow.h"
#include "ui/guild/GUI_GuildRaidInfoPopup.h"
#include "ui/guild/GUI_GuildRaidPopup.h"
#include "ui/guild/GUI_GuildRaidWindow.h"
#include "ui/guild/GuildRanking.h"
#include "ui/guild/InvaderRewards.h"

namespace game {
namespace {
// All times of day here count in seconds; At turns them into the milliseconds that the clock
// takes.
constexpr std::int64_t kHour = 3600, kDay = 24 * kHour;
constexpr std::int64_t kToday = 20'000 * kDay;  // midnight, in seconds since 1970

// Puts the player, user 7, into a guild at noon with small tables of its own. The tests then play
// the server with TellRaid and TellPoints, move the clock with At, and read what the windows show.
struct Invaders : GameFixture {
    Invaders() {
        // The ranges of the member rewards touch: 500 points lie both in row 2 and in row 3. Row 1
        // brings nothing, and the raid's round 903 is marked as not to be shown.
        LoadSample<COMMON_GUILD_INVADER_EVENT_INFO>(R"(
            [CONST]
            DEFAULT_RAID_ROUND_KIND             901
            RAID_REWARD_REQUIREMENT_POINT_MIN   1
            [RAID]
            KIND  Rewards          UIRank  UIShow
            901   (Resource.1:10)  1       1
            902   (Resource.1:20)  2       1
            903   (Resource.1:30)  3       0
            [RAIDMEMBERREWARD]
            KIND  Rewards          PointMin  PointMax  Top
            1     -                0         100       0
            2     (Resource.5:1)   100       500       0
            3     (Resource.5:2)   500       900       1
            [RANK]
            KIND  Rewards          UIRank  UIShow  NextKIND
            30    (Resource.1:1)   1       1       31
            31    (Resource.1:2)   2       1       32
            32    (Resource.1:3)   3       1       0
            [DEFENSETIER]
            KIND  UITier  SpriteKey  BeginRANK  EndRANK  StayRequireRANK  UpgradeRequireRANK
            1     1       LOW        30         32       31               32
            2     2       HIGH       30         32       31               32)");
        LoadSample<COMMON_GUILD_BUILDING_INFO>("[TABLE]\nKIND Level\n13 1\n[DEFAULT]\nKIND Type Name\n13 5 DEVICE");
        // Noon is an hour before the raid that TellRaid describes, so a test that doesn't move the
        // clock sees a day on which a raid can still be started.
        At(12 * kHour);
        JoinGuild(50, {Member(7, Rank::R4), Member(8, Rank::R1), Member(9, Rank::R1), Member(10, Rank::R1)});
    }
    // The clock is a single instance shared with other tests, so the day that was set here must
    // not outlast this one.
    ~Invaders() override { RealTimer::Instance().Set(0); }
    // Takes seconds since the midnight of kToday, so 12 * kHour becomes (1,728,000,000 + 43,200) *
    // 1000 milliseconds. That no longer fits into 32 bits, which is why the constants have 64.
    static void At(std::int64_t seconds) { RealTimer::Instance().Set((kToday + seconds) * 1000); }
    // The raid and the daily defence come in the same kind of notice, and this ID is what tells
    // them apart.
    static std::int64_t IdOf(EnumGuildInvaderEventKind kind) {
        return static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Guild, kind));
    }
    // The raid runs from 13 to 14 o'clock. The next one can begin at 18, and the rewards can be taken until 16.
    static void TellRaid(int reached = 902) {
        // The braces of the JSON object are added after formatting, since Format reads a single
        // brace as the start of a placeholder. LimitBeginTime lies one second after the raid's
        // end, at 14:00:01.
        const std::string times =
            *Format(R"("LimitBeginTime":{0},"LimitEndTime":{1},"RewardTime":{2},"RoundReward":{3})",
                    kToday + 14 * kHour + 1, kToday + 18 * kHour, kToday + 16 * kHour, reached);
        // The notice names two rounds: 901 is being fought, and `reached` is the one to be
        // rewarded. Which of them a window marks as the player's own depends on the clock.
        Receive(answer::GS_GUILD_INVADER_EVENT_NFY{
            .InvaderEvent = answer::INFO_GUILD_INVADER_EVENT{.EventID = IdOf(EnumGuildInvaderEventKind::Raid),
                                                             .BeginTime = kToday + 13 * kHour,
                                                             .EndTime = kToday + 14 * kHour,
                                                             .ProcessingKIND = 901,
                                                             .Properties = "{" + times + "}"}});
    }
    // `since` orders members with equal points, the smaller number first, and 0 keeps the points
    // out of the present raid's ranking. A `taken` of 1 says that the member already has his
    // reward.
    static void TellPoints(int user, int points, int since, int taken = 0) {
        Receive(answer::GS_GUILD_MEMBER_RAID_POINT_NFY{
            .RaidAsset = {{.UserDBID = user, .RaidPoint = points, .RaidReward = taken, .RaidBeginTime = since}}});
    }
    // Lists the kinds of the rows marked as the player's own, with a space after each. No marked
    // row gives an empty text and two give one like "2 3 ", so a comparison with "3 " also finds a
    // row marked by mistake.
    static std::string OwnRow(const UISheet& sheet) {
        std::string rows;
        for (const InvaderReward* row : sheet.GetAllItemDatas<InvaderReward>()) {
            if (row->isOwn) rows += std::to_string(row->kind) + " ";
        }
        return rows;
    }
};

TEST_F(Invaders, TheRaidWindowsOfferWhatItsDayAllows) {
    TellRaid();
    TellPoints(7, 500, 10);
    const auto& window = *Open<GUI_GuildRaidWindow>();
    const auto& start = *Open<GUI_GuildRaidPopup>();
    const auto& info = *Open<GUI_GuildRaidInfoPopup>({.tab = GUI_GuildRaidInfoPopup::Tab::Reward});
    // The steps follow the clock through one day, with the same windows open throughout. At 15:00
    // the next raid is three hours off and the rewards end in one; as a little more than a second
    // passes before the check, the texts begin with 02:59 and 59:5.
    const struct {
        const char* name;
        std::int64_t time;
        bool canStart, canTake;
        const char *untilStart, *untilReward, *round;
    } steps[] = {
        {"before", 12 * kHour, true, false, "-", "-", "902 "},
        {"while it runs", 13 * kHour, false, false, "-", "-", "901 "},
        {"rewards", 15 * kHour, false, true, "02:59", "59:5", "902 "},
        {"too late for them", 16 * kHour + 1, false, false, "01:59", "-", "902 "},
        {"the next one", 18 * kHour + 1, true, false, "-", "-", "902 "},
    };
    for (const auto& s : steps) {
        SCOPED_TRACE(s.name);
        At(s.time);
        pass(1.1);  // without a notice from the server
        EXPECT_EQ(start.btn_start->active(), s.canStart);
        EXPECT_EQ(start.btn_startdisable->active(), !s.canStart);
        // The two buttons take turns: the start button gives way while rewards can be taken. At
        // other times it stays visible and is merely disabled if no raid can begin, as at 13:00.
        EXPECT_EQ(window.btn_reward->active(), s.canTake);
        EXPECT_EQ(window.btn_start->active(), !s.canTake);
        EXPECT_EQ(window.btn_start->isEnabled(), s.canStart);
        // Cutting to five characters drops the seconds, which depend on how long the steps take. A
        // lone "-" is shorter and stays whole.
        EXPECT_EQ(window.lbl_status_remainTimeStart->text.substr(0, 5), s.untilStart);
        EXPECT_TRUE(window.lblRewardRemainTime->text.starts_with(s.untilReward)) << window.lblRewardRemainTime->text;
        EXPECT_EQ(OwnRow(*window.sheetRewards), s.round);
        EXPECT_EQ(OwnRow(*info.sheetRoundReward), s.round);
        EXPECT_EQ(OwnRow(*window.sheetPersonalRewards), "3 ") << "at a border only the higher one, which pays";
    }
}

// With thirty rounds the player's own row can lie far down the list, so the window has to scroll
// to it.
TEST_F(Invaders, ShowTheRoundThatWasReached) {
    std::string rounds = "[RAID]\nKIND Rewards UIRank UIShow\n";
    // Round 1 gets the kind 901 and round 30 gets 930, the same numbering that TellRaid uses.
    for (int round = 1; round <= 30; ++round) rounds += *Format("{0} (Resource.1:1) {1} 1\n", 900 + round, round);
    LoadSample<COMMON_GUILD_INVADER_EVENT_INFO>(rounds);
    At(13 * kHour);
    TellRaid(930);
    const auto& window = *Open<GUI_GuildRaidWindow>();
    // While the raid runs, the row that counts is 901, the one being fought. It is the first, so
    // the list stays at its top although 930 was told as reached.
    EXPECT_EQ(window.sheetRewards->GetViewPositionVertical(), 0);
    At(15 * kHour);
    // After the end the reached round counts, here the last of the thirty. The notice is sent
    // again so that the open window places its list anew.
    TellRaid(930);
    step();
    EXPECT_GT(window.sheetRewards->GetViewPositionVertical(), 0.9);
}

TEST_F(Invaders, PayOnceForTwoTaps) {
    TellRaid();
    // 120 points lie between 100 and 500, which is why the answer below names the member reward 2.
    TellPoints(7, 120, 10);
    At(15 * kHour);
    // The popup closes during this test, so it is held by a Ref that can be checked before use; a
    // plain reference would be left dangling.
    const auto popup = Ref(Open<GUI_GuildRaidInfoPopup>({.tab = GUI_GuildRaidInfoPopup::Tab::Reward}));
    step();
    ASSERT_TRUE(popup->btnReceive->active());
    EXPECT_EQ(popup->sheetPointReward->ItemCount(), 2) << "those that bring something";
    // No step lies between the taps, so the popup itself must remember that it has asked. The
    // second tap may not lead to another request.
    for (int taps = 0; taps < 2; ++taps) popup->btnReceive->click();
    EXPECT_EQ(Asked<proto::GS_GUILD_INVADER_EVENT_REWARD_REQ>()->EventKIND(), 2);
    EXPECT_TRUE(HasAskedNothing());
    // An answer that names no reward kinds and doesn't say that the member received anything must
    // leave the popup open. The fuller one below closes it.
    Answer(answer::GS_GUILD_INVADER_EVENT_REWARD_ACK{.EventKIND = 2});
    step();
    EXPECT_TRUE(popup->IsOpened()) << "the rewards aren't his yet";
    Answer(answer::GS_GUILD_INVADER_EVENT_REWARD_ACK{
        .EventKIND = 2, .RaidRewardKIND = 902, .RaidMemberRewardKIND = 2, .RaidMemberReceived = 1});
    step();
    EXPECT_FALSE(popup && popup->IsOpened());
    // Now the member's own record says that he took the reward. At 15:00 the button would
    // otherwise be offered, as the test of the raid's day shows.
    TellPoints(7, 120, 10, 1);
    const auto& window = *Open<GUI_GuildRaidWindow>();
    EXPECT_FALSE(window.btn_reward->active()) << "he has them";
}

TEST_F(Invaders, RankMembersByTheirPoints) {
    TellRaid();
    At(13 * kHour);
    // 7 and 8 have equal points, and 8 comes first because his number 10 is smaller than 20.
    TellPoints(7, 500, 20);
    TellPoints(8, 500, 10);
    TellPoints(9, 300, 5);
    TellPoints(10, 900, 0);  // points of an earlier raid
    // Writes each row as its place and user in the order of the sheet, such as "1.P8 2.P7 ", so
    // one comparison covers order, numbering and missing members.
    const auto places = [](const UISheet& sheet) {
        std::string rows;
        for (const GuildRankingRow* row : sheet.GetAllItemDatas<GuildRankingRow>()) {
            rows += *Format("{0}.P{1} ", row->place, row->userID);
        }
        return rows;
    };
    const auto& info = *Open<GUI_GuildRaidInfoPopup>();
    EXPECT_EQ(places(*info.sheet_Rank), "1.P8 2.P7 3.P9 ");
    EXPECT_EQ(info.lbl_MyRaidPoint->text, "500");
    // The notice names 901 as the round being fought, the first row of the raid table, so the
    // count starts at 1 and not at the kind's number.
    EXPECT_EQ(MyGuild::GuildInvaderEventContainer().Raid()->Round, 1) << "of the raid's own rounds";
    // With 600 points 9 passes both members who have 500. The popup stays open and must sort
    // itself again after the notice.
    TellPoints(9, 600, 5);
    step();
    EXPECT_EQ(places(*info.sheet_Rank), "1.P9 2.P8 3.P7 ");
    // The record also counts points from earlier raids, so 10 leads it with his 900 although the
    // ranking above leaves him out.
    const auto& record = *Open<GUI_GuildRaidPopup>({.tab = GUI_GuildRaidPopup::Tab::Record});
    EXPECT_EQ(places(*record.sheet_Rank).substr(0, 6), "1.P10 ");
}

TEST_F(Invaders, BeginARaidAtItsDevice) {
    TellRaid();
    // It is noon, so the time allows a start and the missing device is the one thing in the way.
    // The window leads to the place where it can be built; the popup further down answers with a
    // message instead.
    Open<GUI_GuildRaidWindow>();
    step();
    Opened<GUI_GuildRaidWindow>()->btn_start->click();
    step();
    const auto buildings = Opened<GUI_GuildBuildingWindow>();
    ASSERT_TRUE(buildings) << "there is no device yet";
    // The tabs count from 0 and the constant from 1.
    EXPECT_EQ(buildings->tabs.Selected() + 1, GUI_GuildBuildingWindow::Special);
    buildings->Close();

    const auto popup = Ref(Open<GUI_GuildRaidPopup>());
    step();
    popup->btn_start->click();
    EXPECT_EQ(Toast(), "E_GUILD_RAID_START_GUILDBUILDING");

    Receive(answer::GS_GUILD_BUILDING_UPDATE_NFY{
        .GuildBuildings = {{.BuildingID = ObjID(EnumCategory::GuildBuilding, EnumGuildBuildingKind::RaidDevice, 1),
                            .Level = 1,
                            .Status = EnumGuildBuildingStatus::Active}}});
    popup->btn_start->click();
    EXPECT_EQ(Box(), "GUILD_UI_RAID_START_CONFIRM");
    // The box alone sends nothing; the request goes out once its first button is pressed.
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GUILD_INVADER_EVENT_START_REQ), 0);
    Press(Buttons().front());
    EXPECT_EQ(Asked<proto::GS_GUILD_INVADER_EVENT_START_REQ>()->EventKIND(), 2);
    EXPECT_FALSE(popup && popup->IsOpened());

    // The server hasn't answered the first request yet. The popup can be opened and confirmed
    // again, but no second request may follow; the first was already taken out by Asked, so the
    // count is 0.
    Open<GUI_GuildRaidPopup>()->btn_start->click();
    Box();
    Press(Buttons().front());
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GUILD_INVADER_EVENT_START_REQ), 0) << "the answer is late";
}

// The defence is open from 10 to 20 o'clock. Today's may have been played from 13 to 15.
struct InvaderDefense : Invaders {
    // `isToday` moves the played defence between today and yesterday, while the season and the
    // daily hours stay the same. `changes` counts the changes of tier, and `results` goes into the
    // JSON list as it is, so an empty text makes an empty list.
    static void Tell(bool isToday, int tier = 1, int changes = 0, const char* results = "") {
        const std::int64_t day = isToday ? kToday : kToday - kDay;
        Receive(answer::GS_GUILD_INVADER_EVENT_NFY{
            .InvaderEvent = answer::INFO_GUILD_INVADER_EVENT{
                .EventID = IdOf(EnumGuildInvaderEventKind::Defense),
                .BeginTime = day + 13 * kHour,
                .EndTime = day + 15 * kHour,
                .ProcessingKIND = 31,
                .SeasonActiveStartUTC = kToday - 5 * kDay,
                .SeasonActiveEndUTC = kToday + 5 * kDay,
                .SeasonUnActiveStartUTC = kToday + 5 * kDay,
                .SeasonUnActiveEndUTC = kToday + 9 * kDay,
                .DailyStartSec = 10 * kHour,
                .DailyEndSec = 20 * kHour,
                .TicketCount = 3,
                .Properties =
                    *Format(R"({{"Tier":{0},"PrevTier":1,"TierChanged":{1},"RewardKIND":30,"Results":[{2}]}})", tier,
                            changes, results)}});
    }
};

TEST_F(InvaderDefense, FollowsTheDay) {
    const auto& window = *Open<GUI_GuildInvaderDefenseWindow>();
    EXPECT_EQ(window.lblEventStateDescSub->text, "") << "nothing is known yet";
    // The remaining time runs to the end of the open hours or to their next beginning. At 11:00 it
    // is nine hours until 20:00, shown as 08:59; at 21:00 it is thirteen until 10:00 tomorrow,
    // shown as 12:59. A result with Value 1 was won, one with Value 2 was lost.
    const struct {
        const char* name;
        std::int64_t time;
        bool isToday;
        const char *results, *title, *left, *points;
        bool showsResult, hasWon, canStart;
    } steps[] = {
        {"before", 9 * kHour, false, "", "2", "", "-", false, false, false},
        {"open", 11 * kHour, false, "", "4", "08:59", "-", false, false, true},
        {"missed", 21 * kHour, false, "", "2", "12:59", "-", true, false, false},
        {"on", 14 * kHour, true, R"({"KIND":30,"Value":1})", "4", "05:59", "1,234", false, false, false},
        {"won", 16 * kHour, true, R"({"KIND":30,"Value":1})", "2", "17:59", "1,234", true, true, false},
        {"lost", 16 * kHour, true, R"({"KIND":30,"Value":2})", "2", "17:59", "1,234", true, false, false},
    };
    // The points are told once, before the steps, yet the window shows "-" for them until a
    // defence of today is known.
    Receive(answer::GS_GUILD_MEMBER_INVADER_DEFENSE_NFY{.InvaderDefense = {{.UserDBID = 7, .InvaderDefDaily = 1234}}});
    for (const auto& s : steps) {
        SCOPED_TRACE(s.name);
        // The notice comes while the clock still shows the time of the step before. Moving the
        // clock afterwards makes the window find the new state by itself.
        Tell(s.isToday, 1, 0, s.results);
        step();
        At(s.time);
        pass(1.1);  // without a notice from the server
        EXPECT_EQ(window.lblEventStateTitle->text, std::string("GUILD_UI_NPCDEFENCE_EVENTNOTICE_") + s.title);
        EXPECT_EQ(window.lblEventStateTitleSub->text.substr(0, 5), s.left);
        EXPECT_EQ(window.lblEventPoint->text, s.points);
        EXPECT_EQ(window.goGroupRewardResult->activeSelf(), s.showsResult);
        // The items may stay active inside a group that is hidden, so they count only together
        // with the group.
        EXPECT_EQ(window.goRewardResultItemsParent->activeSelf() && s.showsResult, s.hasWon);
        EXPECT_EQ(window.btnEventStart->isEnabled(), s.canStart);
    }
}

TEST_F(InvaderDefense, TellsOfANewTierOnce) {
    LoadSample<CLIENT_SPRITE_INFO>("[SPRITE]\nSpriteKey SpriteName\nLOW LOW\nHIGH HIGH");
    // This value lives outside the window, so one left by another test could change whether the
    // new tier is shown as a surprise.
    LocalData::InvaderDefTierGuildID = 0;
    Tell(false, 1, 4);
    const auto& window = *Open<GUI_GuildInvaderDefenseWindow>();
    EXPECT_EQ(window.sprTier->spriteName, "LOW");
    // Both the tier and the count of changes go up, from 4 to 5. The window begins with the old
    // sprite and changes it within the next second.
    Tell(false, 2, 5);
    step();
    EXPECT_EQ(window.sprTier->spriteName, "LOW") << "it rises before his eyes";
    pass(1);
    EXPECT_EQ(window.sprTier->spriteName, "HIGH");
    // The same count of 5 again means no new change, so the sprite must not go back to LOW and
    // rise a second time.
    Tell(false, 2, 5);
    step();
    EXPECT_EQ(window.sprTier->spriteName, "HIGH");
}

}  // namespace
}  // namespace game

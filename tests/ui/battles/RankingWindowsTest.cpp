// The rankings: who leads them, where the player stands, and what the places bring.
#include "core/system/Gzip.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "model/battles/RankingManager.h"
#include "net/Error.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_GLOBALPVP.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_RANK.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_RANK.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/battles/GUI_RankDetailWindow.h"
#include "ui/battles/GUI_RankOneRewardPopup.h"
#include "ui/battles/GUI_RankWindow.h"
#include "ui/battles/GUI_RankingRewardPopup.h"
#include "ui/battles/RankTexts.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/player/GUI_CommanderArenaPopup.h"
#include "ui/player/GUI_CustomizingWindow.h"
#include "ui/tooltips/GUI_ToolTip.h"
#include "ui/tooltips/ToolTipTemplates.h"

namespace game {
namespace {

using Detail = GUI_RankDetailWindow;
// These are the KIND values of the sample table below. The second power ranking differs from the
// first in its ServerType, which puts it on the tab for server groups.
constexpr int kPower = 1, kGuilds = 2, kPowerOfGroup = 3, kArena = 3202;

struct RankingWindows : GameFixture {
    RankingWindows() {
        // The arena's rewards come in three rows, for place 1, places 2 to 3 and places 4 to 10.
        // Kind 60 has rewards but no ranking of its own; it is opened directly by its reward kind.
        LoadSample<COMMON_RANKING_INFO>(R"(
            [TABLE]
            KIND  GroupIndex  ServerType  TargetKind  PointType  Text
            1     1           1           1           10         Power
            2     1           1           2           10         Guilds
            3     1           6           1           10         Powers
            3202  1           1           1           63         Arena
            [REWARDINFO]
            KIND  SerialID  MinLevel  MaxLevel  Rewards
            3202  1         1         1         (Resource.1:50)
            3202  2         2         3         (Resource.1:20)
            3202  3         4         10        (Resource.1:10)
            60    1         1         1         (Item.2200005:1),(Resource.1:9))");
    }
    static answer::INFO_RANKING_DETAIL Player(int rank, std::int64_t id) {
        return {.TargetObjID = id, .TargetKind = 1, .Rank = rank, .Point = 1'000, .TargetName = std::to_string(id)};
    }
    static answer::INFO_RANKING_DETAIL Guild(int rank, std::int64_t id, int server = 0) {
        return {.TargetObjID = id, .TargetKind = 2, .Rank = rank, .GuildNickName = "G", .ServerID = server};
    }
    // Answers as the server does: first the player's own place, which rose from 12 to 10, then the
    // list of rankers. The step afterwards lets an open window take both in. A window for another
    // ranking has to ignore them.
    void Tell(int ranking, std::vector<answer::INFO_RANKING_DETAIL> rankers) {
        Answer(answer::GS_RANK_SIMPLE_ACK{.RankInfos = {{.RankKIND = ranking, .MyRank = 10, .MyOldRank = 12}}});
        Answer(answer::GS_RANK_LIST_ACK{.RankKIND = ranking, .RankInfos = std::move(rankers)});
        step();
    }
};

TEST_F(RankingWindows, CountEachInItsWay) {
    LoadSample<COMMON_COMMANDER_INSIGNIA_INFO>("[TABLE]\nKIND Name\n5 Captain");
    // Headquarter points hold the level in the hundreds and a finer step in the rest: 2503 is
    // level 25, step 3. With 2500 the rest is zero and is left out.
    EXPECT_EQ(Util::RankPointText(RankingManager::KIND_HEADQUARTER_LV, 2503), "25-3");
    EXPECT_EQ(Util::RankPointText(RankingManager::KIND_HEADQUARTER_LV_GROUP, 2500), "25");
    EXPECT_EQ(Util::RankPointText(RankingManager::KIND_COMMANDER_RANK, 5), "Captain");
    // A rank that the table doesn't know gives an empty text, not an error.
    EXPECT_EQ(Util::RankPointText(RankingManager::KIND_COMMANDER_RANK, 6), "");
    EXPECT_EQ(Util::RankPointText(kPower, 2500), "2,500");
    EXPECT_EQ(Util::RankText(199), Util::TextFormat("COMMON_RANKING_MY_RANKING", 199));
    // Without a second argument places are told exactly up to 199, and from 200 on the text says
    // that it is beyond. A limit passed in moves that border, so 2999 is still exact with 3000.
    EXPECT_EQ(Util::RankText(200), Util::TextFormat("COMMON_RANKING_OVER", 200));
    EXPECT_EQ(Util::RankText(2999, 3000), Util::TextFormat("COMMON_RANKING_MY_RANKING", 2999));
}

TEST_F(RankingWindows, LeadFromAllToOneAndBack) {
    GUI_RankWindow::OpenUI();
    step();
    const auto window = Opened<GUI_RankWindow>();
    EXPECT_TRUE(Asked<proto::GS_RANK_SIMPLE_REQ>());
    EXPECT_TRUE(Asked<proto::GS_RANK_GROUP_SERVER_LIST_REQ>());
    EXPECT_TRUE(window->m_sheetRankMain->Empty()) << "nobody has told yet";
    Answer(answer::GS_RANK_SIMPLE_ACK{
        .RankInfos = {{.RankKIND = kPower, .MyRank = 10, .MyOldRank = 12, .MyRankingPoint = 2'500}}});
    Answer(answer::GS_RANK_GROUP_SERVER_LIST_ACK{.ServerID = {9, 3}});
    step();
    // Fetches the block anew at each call, because the list is filled again when the tab changes.
    const auto first = [&]() -> auto& {
        return *window->m_sheetRankMain->GetSheetBlockHandler<GUI_RankWindow::Block>(0);
    };
    EXPECT_EQ(first().lbl_battlePower->text, "2,500");
    // Risen is the old place minus the new one, 12 - 10 = 2. A positive number means that the
    // player climbed.
    EXPECT_EQ(window->m_sheetRankMain->GetItemData<GUI_RankWindow::Ranking>(0)->risen, 2);
    EXPECT_FALSE(first().spr_rankingTrendNoChange->active());

    window->views.Tab(GUI_RankWindow::GROUP_SERVER)->click();
    step();
    // The servers came as 9, 3 and are shown in ascending order.
    EXPECT_EQ(window->m_labelRollingServerView->text, "3, 9");
    EXPECT_EQ(first().lbl_title->text, "Powers");
    tap(*window->m_sheetRankMain->FindBlockGameObjectAt(0));
    step();
    const auto detail = Opened<Detail>();
    EXPECT_FALSE(window->IsOpened());
    EXPECT_FALSE(detail->m_btnShowRankingReward->active()) << "a group has no rewards";
    EXPECT_EQ(Asked<proto::GS_RANK_LIST_REQ>()->RankKIND(), kPowerOfGroup);
    // Going back must restore the tab from which the player left, not the one that the window
    // starts with.
    detail->OnGoBackFromTitleMenu();
    step();
    EXPECT_EQ(window->views.Selected(), GUI_RankWindow::GROUP_SERVER);
}

TEST_F(RankingWindows, ShowTheFirstThreeApartAndThePlayerInTheMiddle) {
    Detail& window = *Open<Detail>({.ranking = kPower, .showRewardButton = true});
    EXPECT_FALSE(window.m_objTopLeft->active());
    std::vector<answer::INFO_RANKING_DETAIL> rankers;
    // The player's own ID is 7, and he takes place 50 among sixty. The others get 100 plus their
    // place, so the name tells who stands where.
    for (int rank = 1; rank <= 60; ++rank) rankers.push_back(Player(rank, rank == 50 ? 7 : 100 + rank));
    // An answer for a ranking that the window doesn't show must leave it untouched, so the top
    // stays hidden.
    Tell(kPowerOfGroup, {});
    EXPECT_FALSE(window.m_objTopLeft->active()) << "that was another ranking";
    Tell(kPower, rankers);
    EXPECT_EQ(window.m_TopRanker[2].holder->lbl_Name->text, "103");
    ASSERT_EQ(window.m_sheetRankerList->ItemCount(), 57);
    // The first three stand apart, which leaves 57 for the list, and place 50 is at index 50 - 3 -
    // 1 = 46. Only blocks in view have a handler, so finding one here proves that the list has
    // scrolled to the player by itself.
    const auto* const own = window.m_sheetRankerList->GetSheetBlockHandler<Detail::HolderBlock>(46);
    ASSERT_TRUE(own) << "it isn't in view";
    EXPECT_EQ(own->holder->lbl_Rank->text, "50");
    EXPECT_EQ(own->m_lblRankTrend->text, "2");
    window.m_TopRanker[0].btn_Ranker->click();
    EXPECT_TRUE(LedTo("GUI_CommanderInfoPopup"));
    // With a single ranker the list is empty and the second place is hidden, but the notice stays
    // away, as it is meant for a ranking with nobody at all.
    Tell(kPower, {Player(1, 7)});
    EXPECT_TRUE(window.m_sheetRankerList->Empty());
    EXPECT_FALSE(window.m_TopRanker.objectAt(1).active());
    EXPECT_FALSE(window.m_lblNoRankerNotice->active());
    Tell(kPower, {});
    EXPECT_EQ(window.m_lblNoRankerNotice->text, "COMMON_RANKING_ER_NO_DATA");
}

TEST_F(RankingWindows, LeadToGuilds) {
    Detail& window = *Open<Detail>({.ranking = kGuilds});
    EXPECT_TRUE(window.m_objNoGuild->active());
    EXPECT_FALSE(window.m_objPower->active());
    // The second guild is put on a server other than the player's. Its details can't be opened
    // from here, so clicking it gives a toast and leaves the window open.
    Tell(kGuilds, {Guild(1, 31), Guild(2, 32, LocalData::ServerID + 1), Guild(3, 33)});
    window.m_TopRanker[1].btn_Ranker->click();
    EXPECT_EQ(Toast(), "E_GUILD_OTHER_SERVER");
    const auto guild = [](int id) {
        return answer::GS_GUILD_BASE_INFO_ACK{
            .GuildInfo = answer::INFO_GUILD_BASE{.GuildID = ObjID(EnumCategory::Guild, 0, id)}};
    };
    window.m_TopRanker[0].btn_Ranker->click();
    EXPECT_TRUE(Asked<proto::GS_GUILD_BASE_INFO_REQ>());
    // The window waits for guild 31, the one clicked. An answer about guild 33 must not lead away
    // from it; only the matching one opens the guild's window and closes this one.
    Answer(guild(33));
    EXPECT_TRUE(window.IsOpened()) << "somebody else has asked for that one";
    Answer(guild(31));
    step();
    EXPECT_TRUE(Opened<GUI_GuildInfoWindow>());
    EXPECT_FALSE(window.IsOpened());
    // The ranking is opened again on the way back, and its title shows that it still knows which
    // one it was.
    Opened<GUI_GuildInfoWindow>()->OnGoBackFromTitleMenu();
    step();
    EXPECT_EQ(Opened<Detail>()->MainTitle(), "Guilds");
}

TEST_F(RankingWindows, RememberTheArenasWinners) {
    Detail& window = *Open<Detail>({.ranking = kArena, .tab = Detail::GLOBAL_PVP_HALL_OF_FAME, .showTabButtons = true});
    EXPECT_TRUE(Asked<proto::GS_GLOBALPVP_ENTER_HALL_OF_FAME_REQ>());
    // Nothing beyond the hall of fame is asked for at the start. The list of the ranking is
    // requested when its tab is clicked, as the end of this test shows.
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_FALSE(window.tabs.Tab(Detail::REWARD)->active());
    const auto winner = [](int season) {
        return answer::INFO_PVP_USER_EXT{
            .Season = season,
            .BaseInfo = answer::INFO_PVP_USER{.UserID = 50 + season, .Name = "W" + std::to_string(season)}};
    };
    // The seasons come unsorted, as 1, 3, 2. The latest has to be on top, so the first row is
    // season 3, and the tap on it asks for user 50 + 3 = 53.
    Answer(answer::GS_GLOBALPVP_ENTER_HALL_OF_FAME_ACK{.UserInfoExt = {winner(1), winner(3), winner(2)}});
    step();
    EXPECT_EQ(window.m_sheetGlobalPvpRankerList->GetItemData<PvpRecord>(0)->season, 3);
    tap(*window.m_sheetGlobalPvpRankerList->FindBlockGameObjectAt(0));
    EXPECT_EQ(Asked<proto::GS_GLOBALPVP_USER_INFO_REQ>()->UserID(), 53);
    Opened<GUI_CommanderArenaPopup>()->Close();
    pass(1);  // taps right after each other count as one
    window.tabs.Tab(Detail::RANKING)->click();
    EXPECT_EQ(Asked<proto::GS_RANK_LIST_REQ>()->RankKIND(), kArena);
}

TEST_F(RankingWindows, RewardPlaces) {
    LoadSample<CLIENT_RESOURCE_INFO>("[TABLE]\nKIND Name\n1 Food");
    Detail& window = *Open<Detail>({.ranking = kArena, .showRewardButton = true});
    window.m_btnShowRankingReward->click();
    step();
    const auto popup = Opened<GUI_RankingRewardPopup>();
    const auto row = [&](int index) -> auto& {
        return *popup->m_sheetReward->GetSheetBlockHandler<RewardSheet::Block>(index);
    };
    // A single leading place is marked by a picture instead of a text. The third row stands for a
    // range, 4 to 10, so it has the text and no picture.
    EXPECT_FALSE(row(0).lblRank->active());
    EXPECT_EQ(row(2).lblRank->shownText(), Util::TextFormat("COMMON_RANKING_LIST_TYPE_2", 4, 10));
    EXPECT_FALSE(row(2).sprRankImage->active());
    // The tip's templates have to be in the scene before the slot is clicked, or there would be
    // nothing to open.
    AddToolTips(*scene);
    row(2).arr_ItemSlot[0]->btnItemSlot->click();
    EXPECT_TRUE(GUI_ToolTip::IsOpen());
    // The tip is still open at this point; closing the popup has to take it along.
    popup->m_btnOK->click();
    step();
    EXPECT_FALSE(popup->IsOpened());
    EXPECT_FALSE(Opened<GUI_ToolTip>());
}

struct RankingEvents : RankingWindows {  // an event that counts points, and one for the week's battle power
    RankingEvents() {
        LoadSample<COMMON_RANKING_INFO>(R"(
            [TABLE]
            KIND  ServerType  TargetKind  PointType
            1     1           1           10
            60    1           1           49
            1151  1           1           51
            [REWARDINFO]
            KIND  SerialID  MinLevel  MaxLevel  Rewards
            60    1         1         1         (Resource.1:9)
            61    1         1         1         (Resource.1:5)
            61    2         2         9         (Resource.1:3))");
        // An event leads to its place rewards over three tables. Event kind 1 has mission 7, whose
        // reward group 70 names ranking reward 61; event kind 2 has mission 8, group 80 and
        // ranking reward 60.
        LoadSample<COMMON_MISSION_EVENT_INFO>(R"(
            [MEMBERS]
            KIND  Sequence  MissionKIND
            1     1         7
            2     1         8
            [MISSION]
            KIND  Sequence  RewardGroupID
            7     1         70
            8     1         80
            [REWARD]
            RewardGroupID  Sequence  RankingRewardKIND
            70             2         61
            80             1         60)");
        // Step 1 is limited to commanders from 50 to 99, which the player isn't. Step 2 carries a
        // second resource that is expected not to be shown.
        LoadSample<COMMON_POINT_REWARD_INFO>(R"(
            [REWARD]
            KIND  Step  Point  Requirements       Rewards
            5     1     100    (Commander.50:99)  (Resource.1:1)
            5     2     200    -                  (Resource.108:5),(Resource.1:2000)
            5     3     300    -                  (Resource.1:3))");
        // Builds a running event whose end lies far ahead. RewardKIND 5 points to the steps of the
        // table above.
        const auto event = [](EnumEventCategory group, int kind) {
            return answer::INFO_MISSION_SCHEDULE{.GroupID = static_cast<int>(group),
                                                 .KIND = kind,
                                                 .Serial = 1,
                                                 .DataBaseID = kind,
                                                 .EndTime = 9'000'000'000,
                                                 .RewardKIND = 5,
                                                 .RewardSequenceID = 2};
        };
        Answer(answer::GS_BASE_ASSET_UPDATE_NFY{
            .MissionSchedule = {event(EnumEventCategory::EventNormal, 1),
                                event(EnumEventCategory::Event_Season_Ranking_WeekBattlePoint, 2)}});
    }
};

TEST_F(RankingEvents, RewardPointsAndPlaces) {
    Detail& window = *Open<Detail>({.ranking = RankingManager::KIND_NORMALECHALLENGE,
                                    .tab = Detail::REWARD,
                                    .showTabButtons = true,
                                    .rewardGroup = static_cast<int>(EnumEventCategory::EventNormal)});
    EXPECT_FALSE(window.m_objLeftInfo->active());
    // Step 1 is left out, so steps 2 and 3 move up to the indexes 0 and 1, and the third place
    // stays empty.
    EXPECT_FALSE(window.rewardSteps.objectAt(2).active()) << "the first is for others";
    const auto& step = window.rewardSteps[0];
    // Of the two rewards in step 2 the resource 108 is dropped, which leaves the 2000 of resource
    // 1.
    ASSERT_EQ(step.m_sheetReward->ItemCount(), 1) << "there is no pass that counts points";
    EXPECT_EQ(step.m_sheetReward->GetSheetBlockHandler<Detail::RewardBlock>(0)->lbl_point->text, "2,000");
    window.m_btnShowAchievementReward->click();
    // The reference above hides the function of the same name, so the call has to be qualified.
    engine::step();
    // These are the rewards for places, not for points: ranking reward 61 has two rows, for place
    // 1 and for places 2 to 9.
    EXPECT_EQ(Opened<GUI_RankingRewardPopup>()->m_sheetReward->ItemCount(), 2);
}
TEST_F(RankingEvents, TellWhatTheWeeksBestGets) {
    // Neither a reward button nor a reward group is requested here. The running event for the
    // week's battle power is what brings up the season's time and the button.
    Detail& window = *Open<Detail>({.ranking = kPower});
    EXPECT_NE(window.m_lblSeasonTime->text, "");
    EXPECT_TRUE(window.m_btnShowRankingReward->active());
    window.m_btnShowRankingReward->click();
    engine::step();
    EXPECT_TRUE(Opened<GUI_RankOneRewardPopup>()->arr_ItemSlot.objectAt(0).active());
}

TEST_F(RankingWindows, ShowTheSkinOfTheFirst) {
    // The reward of kind 60 is an item that stands for customizing 5 over 90000 seconds. The popup
    // shows the name of the skin, Castle, instead of the item's, and the time as one day of 86400
    // seconds plus 3600, which is one hour.
    LoadSample<COMMON_ITEM_INFO>(
        "[TABLE]\nKIND Type NameDesc Properties\n2200005 CUSTOMIZING Shiny (Customizing.5:90000)");
    // The 63 is also the PointType of the arena in the ranking table. Going back from the skins
    // opens the arena's ranking, although this test has not opened it before.
    LoadSample<COMMON_CUSTOMIZING_INFO>("[TABLE]\nKIND Name LinkValue1 LinkValue2\n5 Castle 1 63");
    const auto popup = Ref(Open<GUI_RankOneRewardPopup>({.rankingRewardKind = 60}));
    EXPECT_EQ(popup->lbl_rewardName->text, "Castle");
    EXPECT_EQ(popup->lbl_time->text, "1D 01:00:00");
    popup->btn_rewardShortCut->click();
    step();
    const auto skins = Opened<GUI_CustomizingWindow>();
    EXPECT_FALSE(popup->IsOpened());
    skins->OnGoBackFromTitleMenu();
    step();
    EXPECT_EQ(Opened<Detail>()->MainTitle(), "Arena");

    // The sample has no rewards of kind 61. The popup must still open and close, just without the
    // shortcut.
    const auto empty = Ref(Open<GUI_RankOneRewardPopup>({.rankingRewardKind = 61}));
    EXPECT_FALSE(empty->btn_rewardShortCut->active());
    empty->btn_confirm->click();
    step();
    EXPECT_FALSE(empty->IsOpened());
}

TEST_F(RankingWindows, TellHowSomebodyDoesInTheArena) {
    const auto popup = Ref(Open<GUI_CommanderArenaPopup>({.userID = 50}));
    EXPECT_FALSE(popup->goLoaded->active());
    // The deck is sent packed, together with its unpacked size. Parts 1 and 3 have 900 and 300
    // battle power, which add up to the 1200 of the whole deck.
    const auto told = [](std::int64_t user) {
        const auto deck = ToBytes(answer::INFO_PVP_DEF_DECK{
            .BattlePower = 1'200,
            .HeroParts = {{.PartNum = 1, .BattlePower = 900, .Squads = {{.HeroID = ObjID(EnumCategory::Hero, 1)}}},
                          {.PartNum = 3, .BattlePower = 300}}});
        return answer::GS_GLOBALPVP_USER_INFO_ACK{
            .PVPUserID = user,
            .PVPUser = answer::INFO_PVP_USER_EXT{.BaseInfo = answer::INFO_PVP_USER{.UserID = user, .Name = "Kim"},
                                                 .AWinCount = 1,
                                                 .ABattleCount = 3,
                                                 .DBattleCount = 2},
            .DeckData = Util::GZipHelper::Compress(deck),
            .OriginalSize = static_cast<std::int32_t>(deck.size())};
    };
    Answer(told(51));
    EXPECT_FALSE(popup->goLoaded->active()) << "whom he looked at before";
    Answer(told(50));
    step();
    // One victory in three attacks makes 33.3%. In defense no victories are set for two battles,
    // which gives 0.0%.
    EXPECT_EQ(popup->offense->lbl_winRate->text, "33.3%");
    EXPECT_EQ(popup->defense->lbl_winRate->text, "0.0%");
    EXPECT_EQ(popup->user->lbl_battlePower->text, "1,200");
    // The index is the part's number: 0 has no part in the answer and reads 0, while 1 has 900.
    EXPECT_EQ(popup->lbl_LineBattlePower[0]->text, "0");
    EXPECT_EQ(popup->lbl_LineBattlePower[1]->text, "900");
    // The line has eight places even though one squad was sent; the others are there as empty
    // ones.
    EXPECT_EQ(popup->sheet_LineDecks[1]->ItemCount(), 8);

    for (const int unknown : {32002, 5014}) {  // not known in the arena; not known at all
        // Opening it for another user reuses the same popup, so what was loaded for user 50 has to
        // make way for the loading text first.
        Open<GUI_CommanderArenaPopup>({.userID = 52});
        EXPECT_EQ(popup->lbl_Empty->text, "COMMON_RANKING_ER_LOADING");
        Refuse(ePACKET_ID::GS_GLOBALPVP_USER_INFO_ACK, unknown);
        EXPECT_FALSE(popup->goLoaded->active());
        EXPECT_EQ(popup->lbl_Empty->text, "E_USER_NOT_FOUND") << unknown;
    }
    // Other than the two refusals above, which keep the popup open with a message, this one closes
    // it.
    Refuse(ePACKET_ID::GS_GLOBALPVP_USER_INFO_ACK, 31006);
    step();
    EXPECT_FALSE(popup->IsOpened());
}

}  // namespace
}  // namespace game

// An invasion as players of both servers see it, at home and on the other server.
#include "data/TextFiles.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "data/tables/COMMON_SERVER_INFO.h"
#include "data/tables/COMMON_SERVER_MATCH_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "handlers/Receive.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/events/WorldWarManager.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_SERVER.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_SERVER.h"
#include "tools/TableWriter.h"
#include "ui/battles/GUI_ServerCityPopup.h"
#include "ui/battles/GUI_ServerInvasionPopup.h"
#include "ui/battles/GUI_ServerInvasionRewardPopup.h"
#include "ui/battles/GUI_ServerInvasionWindow.h"
#include "ui/battles/GUI_WorldBattleWindow.h"
#include "ui/battles/TugOfWar.h"
#include "ui/field/CityFixture.h"

namespace game {
namespace {
using enum EnumServerMatchStatus;
using Season = EnumServerInvasionStatus;

struct ServerInvasion : CityFixture, TextFiles {  // the player is at home on server 1, which fights against 2
    ServerInvasion() {
        LoadSample<COMMON_SIEGE_INFO>(R"(
            [TABLE]
            KIND  NameKey
            1     ROMA
            2     PISA
            3     ASTI
            [INVASIONSIEGEWAR]
            Round  OpenCityKIND  InvasionSiegeWarPopup
            1      1             false
            2      (1;2)         true)");
        LoadTexts("COMMON_SERVER_INVASION_ROUND\tROUND {0}\nCOMMON_SERVER_INVASION_ROUNDEND\tROUNDEND {0}\n");
        StandOn(1);
    }
    // The manager is a singleton, so it has to go after each test, or the next would start with
    // this one's invasion.
    ~ServerInvasion() { ServerInvasionManager::DestroyInstance(); }
    // Changes only where the player stands; his home remains server 1. On server 2 he is therefore
    // away.
    static void StandOn(int server) {
        RuntimeData::HomeServerID = 1;
        RuntimeData::SetCurrServerID(server);
    }
    // Sends the state as the server he stands on would: it calls itself home and the other one
    // away. On server 2 the two IDs are thus swapped, and the client has to turn them back to the
    // player's view. The invaders are players of server 1 in either case.
    static void Tell(EnumServerMatchStatus status, Season season, int round, std::vector<int> invaders = {}) {
        const bool isHome = !RuntimeData::IsInAwayServer();
        answer::INFO_SERVER_INVASION invasion{
            .Status = static_cast<std::uint8_t>(status),
            .InvasionInfo =
                answer::INFO_SERVER_INVASION_MATCH{.HomeServerID = isHome ? 1 : 2, .AwayServerID = isHome ? 2 : 1},
            .SeasonInfo = answer::INFO_SERVER_INVASION_SEASON{.CurRound = round, .Status = static_cast<int>(season)}};
        for (const int user : invaders) invasion.InvasionUsers.push_back({.ServerID = 1, .UserID = user});
        game::Receive(answer::GS_SERVER_INVASION_INFO_NFY{.ServerInvasionInfo = std::move(invasion)});
    }
};

TEST_F(ServerInvasion, LooksTheSameFromBothServers) {
    struct Case {
        const char* name;
        int standsOn;
        EnumServerMatchStatus status;
        Season season;
        int round;
        bool isInvader;
        const char *texts, *tapped;  // the popup's texts; the toast or the server that its button leads to
    };
    const Case cases[] = {
        {"not yet begun", 1, Processing, Season::Ready, 1, true, "WAITING / ", "E_SERVER_INVASION_NOT_IN_PROGRESS"},
        {"between two rounds", 1, Processing, Season::Ready, 3, true, "RESTING / ROUNDEND 2",
         "E_SERVER_INVASION_NOT_IN_PROGRESS"},
        {"a defender", 1, Processing, Season::Run, 3, false, "INVADING / ROUND 3",
         "COMMON_SERVER_INVASION_IMPOSSIBLE_INVASION"},
        {"an invader", 1, Processing, Season::Run, 3, true, "INVADING / ROUND 3", "to 2"},
        {"an invader there", 2, Processing, Season::Run, 3, true, "INVADING / ROUND 3", "to 1"},
        {"over", 1, MatchSequenceEnd, Season::End, 3, true, "SEASONEND / ", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The cases must not inherit the invasion or the scores of the one before.
        ServerInvasionManager::DestroyInstance();
        StandOn(c.standsOn);
        // The player is user 7. User 8 is there in both variants, so a defender is somebody
        // missing from the list and not a case of an empty list.
        Tell(c.status, c.season, c.round, c.isInvader ? std::vector{7, 8} : std::vector{8});
        const bool isHome = c.standsOn == 1;
        // The scores are swapped with the server, so that the player's own side has 3000 in each
        // case and the same texts are expected.
        game::Receive(answer::GS_SERVER_INVASION_SCORE_INFO_ACK{.HomeServerScore = isHome ? 3000u : 1000u,
                                                                .AwayServerScore = isHome ? 1000u : 3000u});
        auto& popup = *Open<GUI_ServerInvasionPopup>();
        std::string texts = popup.m_lblState->text + " / " + popup.m_lblMainRound->text;
        // Texts that weren't loaded appear as their keys. Cutting the common prefix of 23
        // characters wherever it occurs leaves the short words in the table of cases.
        for (std::size_t at; (at = texts.find("COMMON_SERVER_INVASION_")) != texts.npos;) texts.erase(at, 23);
        EXPECT_EQ(texts, c.texts);
        if (c.status == Processing) {
            EXPECT_EQ(popup.m_lblMyServer->text + " " + popup.m_lblMyScore->text, "#1 3,000");
            // The own part of the bar is 3000 / (3000 + 1000) = 0.75.
            EXPECT_FLOAT_EQ(popup.points.own->value, 0.75f);
        }
        popup.m_btnInvasion->click();
        if (std::string_view(c.tapped).starts_with("to ")) {
            Press("UI_COMMON_CONFIRM_YES");
            EXPECT_EQ("to " + std::to_string(Asked<proto::GS_SERVER_INVASION_MOVE_REQ>()->TargetServerID()), c.tapped);
            Refuse(ePACKET_ID::GS_SERVER_INVASION_MOVE_NFY, 49001);  // ends the waiting for an answer
        } else {
            EXPECT_EQ(Toast(), c.tapped);
        }
        popup.Close();
        pass(5);  // until the toast has gone
    }
}

TEST_F(ServerInvasion, TellsOnceThatThereAreNoPointsYet) {
    Tell(Processing, Season::Run, 1);
    Open<GUI_ServerInvasionPopup>();
    for (const bool isFirst : {true, false}) {
        Refuse(ePACKET_ID::GS_SERVER_INVASION_SCORE_INFO_ACK, 49030);
        // The first refusal has to say something, as a toast or as a box; the same refusal again
        // has to be silent. A box would stay open, so it is closed before the second round.
        EXPECT_EQ((Toast() + Box()).empty(), !isFirst);
        if (!Box().empty()) Escape();
        pass(5);
    }
}

TEST_F(ServerInvasion, RanksServersAndPlayers) {
    Tell(Processing, Season::Run, 2, {7});
    auto& popup = *Open<GUI_ServerInvasionPopup>();
    popup.pages.Tab(GUI_ServerInvasionPopup::USER_RANKING)->click();
    popup.pages.Tab(GUI_ServerInvasionPopup::SERVER_RANKING)->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_SERVER_INVASION_RANK_LIST_REQ), 2) << "each is a question of its own";
    // The player is back on the page of users when both answers arrive, so the list of servers,
    // which comes last, must not replace what he sees.
    popup.pages.Tab(GUI_ServerInvasionPopup::USER_RANKING)->click();
    const answer::GS_SERVER_INVASION_RANK_LIST_ACK ofServers{
        .ServerScores = {{.ServerID = 2, .Score = 5000}, {.ServerID = 1}}};
    Answer(answer::GS_SERVER_INVASION_RANK_LIST_ACK{.UserInfos = {{.UserID = 8, .Rank = 1}}});
    Answer(ofServers);
    step();
    EXPECT_EQ(popup.m_sheetUserRank->ItemCount(), 1) << "the other answer came last";
    popup.pages.Tab(GUI_ServerInvasionPopup::SERVER_RANKING)->click();
    Answer(ofServers);
    step();
    // Server 2 leads with 5000 points, and the player's own server follows at index 1 without any.
    // Second place is still among those with a mark, so the number is hidden.
    const auto& own = *popup.m_sheetServerRank->GetSheetBlockHandler<GUI_ServerInvasionPopup::ServerBlock>(1);
    EXPECT_EQ(own.place->lblServer->text, "#1");
    EXPECT_TRUE(own.place->goMyRank->active());
    EXPECT_FALSE(own.place->lblRank->active()) << "the first three have a mark";
}

TEST_F(ServerInvasion, ShowsWhatItBrings) {
    // These constants name the ranking rewards to read: kind 5 for the winners, kind 6 for the
    // losers.
    LoadSample<COMMON_SERVER_MATCH_INFO>(
        "[CONST]\nSERVER_INVASION_REWARD_SERVER_WIN 5\nSERVER_INVASION_REWARD_SERVER_LOSE 6");
    LoadSample<COMMON_RANKING_INFO>(R"(
        [REWARDINFO]
        KIND  SerialID  Rewards
        5     1         (Item.1:1),(Item.2:1)
        5     2         (Item.1:3)
        6     1         (Item.1:1))");
    LoadSample<COMMON_ITEM_INFO>(R"(
        [TABLE]
        KIND  Type
        1     RESOURCE
        2     CUSTOMIZING)");
    LoadSample<CLIENT_ITEM_INFO>("[TABLE]\nKIND SpritePortraitKey\n1 GOLD\n2 SKIN");
    LoadSample<CLIENT_SPRITE_INFO>("[SPRITE]\nSpriteKey SpriteName\nGOLD Gold\nSKIN Skin");
    Open<GUI_ServerInvasionPopup>()->m_btnReward->click();
    step();
    const auto popup = Opened<GUI_ServerInvasionRewardPopup>();
    ASSERT_EQ(popup->sheet_Win->ItemCount(), 2);
    // The mine isn't in the table of rewards; the popup adds it to the winners' list itself.
    EXPECT_EQ(*popup->sheet_Win->GetItemData<ObjID>(1), ObjID(EnumCategory::IsleResource, 5, 2)) << "a gold mine";
    EXPECT_EQ(popup->sheet_Lose->ItemCount(), 0) << "who loses gets nothing, not even the mine";
    // Item 2 is of the customizing type, and its portrait key SKIN leads to the sprite Skin.
    EXPECT_EQ(popup->slot_MVP->wrapper->SLOT().GetIconSprite()->spriteName, "Skin")
        << "the best player's is what he can wear";
}

TEST_F(ServerInvasion, LeadsIntoTheWorldWarWhileItIsOn) {
    LoadSample<COMMON_SERVER_INFO>("[TABLE]\nServerID ServerType\n1 Normal\n3 Normal\n9 WorldWar");
    // Server 9 is the battlefield of servers 1 and 2. Server 3 exists but isn't listed, so its
    // players have nowhere to go.
    LoadSample<COMMON_SERVER_MATCH_INFO>("[WORLDWARSCHEDULE]\nKIND WorldWarServer MatchServerList\n1 9 (1;2)");
    const struct {
        // The button depends on where the player stands: it offers to enter from a normal server
        // and to return from server 9. A zero in movesTo means that no request may be sent. From
        // server 3 the click does nothing at all, without even a toast.
        const char* name;
        int home, standsOn;
        EnumServerMatchStatus status;
        std::string_view button, toast;
        int movesTo;
    } cases[] = {
        {"not yet", 1, 1, Wait, "(임시)전쟁서버 입장", "[임시]전쟁 서버 입장 기간이 아닙니다.", 0},
        {"at home", 1, 1, Processing, "(임시)전쟁서버 입장", "", 9},
        {"from a server that takes no part", 3, 3, Processing, "(임시)전쟁서버 입장", "", 0},
        {"already there", 1, 9, Processing, "(임시)홈서버 귀환", "(임시)전쟁서버 → 홈 귀환예정", 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        RuntimeData::HomeServerID = c.home;
        RuntimeData::SetCurrServerID(c.standsOn);
        // The status is set on the manager directly, without a message from the server.
        WorldWarManager::Instance().schedule.status = c.status;
        auto& window = *Open<GUI_WorldBattleWindow>();
        EXPECT_EQ(window.lbl_Request->text, c.button);
        window.btn_Request->click();
        EXPECT_EQ(Toast(), c.toast);
        if (c.movesTo != 0) {
            EXPECT_EQ(Asked<proto::GS_SERVER_INVASION_MOVE_REQ>()->TargetServerID(), c.movesTo);
            Refuse(ePACKET_ID::GS_SERVER_INVASION_MOVE_NFY, 49001);  // ends the waiting for an answer
        } else {
            EXPECT_EQ(CountAsked(ePACKET_ID::GS_SERVER_INVASION_MOVE_REQ), 0);
        }
        window.Close();
        pass(5);
    }
}

TEST_F(ServerInvasion, IsFoughtByWhomTheGeneralChooses) {
    LoadSample<COMMON_SERVER_MATCH_INFO>("[CONST]\nSERVER_INVASION_USER_CAPACITY  2");
    // User 8 is an invader from this message on; the answer below doesn't list him again.
    Tell(Ready, Season::Ready, 1, {8});
    auto& window = *Open<GUI_ServerInvasionWindow>();
    EXPECT_TRUE(Asked<proto::GS_SERVER_INVASION_USER_LIST_REQ>());
    // Who the general is comes with the answer to the list request. Until then the player counts
    // as an ordinary one and may not choose.
    window.m_btnAutoMakeUp->click();
    EXPECT_EQ(Toast(), "COMMON_SERVER_INVASION_PLAYER_ADD_ERROR_03");
    pass(5);  // until the toast has gone, which lies above the window
    Answer(answer::GS_SERVER_INVASION_USER_LIST_ACK{.UserInfos = {{.ServerID = 2, .UserID = 9}}, .IsOwner = true});
    step();
    // User 8 of server 1 fills one of the two places. User 9 belongs to server 2 and isn't
    // counted.
    EXPECT_EQ(window.m_lblCapacity->text, "1/2") << "the enemy's are no business of his";
    window.m_sheetUser->GetSheetBlockHandler<GUI_ServerInvasionWindow::UserBlock>(0)->btnDelete->click();
    EXPECT_EQ(Asked<proto::GS_SERVER_INVASION_USER_EXCLUDE_REQ>()->UserID(), 8);
    // The number drops once the server has confirmed; the click itself only asks.
    Answer(answer::GS_SERVER_INVASION_USER_EXCLUDE_ACK{.UserID = 8});
    step();
    EXPECT_EQ(window.m_lblCapacity->text, "0/2");
    Tell(Processing, Season::Ready, 1);
    // He is still the general, but the match has gone from Ready to Processing, and that closes
    // the list to changes.
    window.m_btnAddUser->click();
    EXPECT_EQ(Toast(), "COMMON_SERVER_INVASION_PLAYER_ADD_ERROR") << "it begins";
}

// The same fight for two cities, reported by the server that the player is on.
TEST_F(ServerInvasion, CountsTheCitiesOfBothSides) {
    for (const int server : {1, 2}) {
        SCOPED_TRACE(server);
        StandOn(server);
        // Round 2 is the one whose row in the sample table has the popup switched on.
        Tell(Processing, Season::Run, 2, {7});
        ASSERT_TRUE(GUI_ServerCityPopup::OpenUI());
        const auto popup = Opened<GUI_ServerCityPopup>();
        EXPECT_TRUE(Asked<proto::GS_FIELD_INVASION_SIEGEWAR_INFO_REQ>());
        // Takes the points as those of server 1 and server 2 and puts them under home and away as
        // seen by the reporting server. The holder is given by its ID and needs no swapping.
        const auto siege = [&](int kind, int holder, int ofFirst, int ofSecond) {
            return answer::INFO_INVASION_SIEGEWAR{.CityKIND = kind,
                                                  .SeizeServerID = holder,
                                                  .HomeServerPoint = server == 1 ? ofFirst : ofSecond,
                                                  .AwayServerPoint = server == 1 ? ofSecond : ofFirst,
                                                  .IsSiegeWarEnd = true};
        };
        // The first list has the cities of server 1, the second those of server 2. City 1 changes
        // hands on both sides: 10 to 30 gives it to server 2, and 20 to 0 gives it to server 1.
        // City 2 is a draw with 5 each, and city 3 has no points at all.
        const std::vector first{siege(1, 1, 10, 30), siege(2, 1, 5, 5)},
            second{siege(1, 2, 20, 0), siege(2, 2, 5, 5), siege(3, 2, 0, 0)};
        Answer(answer::GS_FIELD_INVASION_SIEGEWAR_INFO_ACK{.HomeSeigeWar = server == 1 ? first : second,
                                                           .AwaySeigeWar = server == 1 ? second : first});
        step();
        const auto row = [](const GUI_ServerCityPopup::Server& side, int index) {
            return side.sheet_SiegeWar->GetSheetBlockHandler<GUI_ServerCityPopup::Block>(index);
        };
        const auto winner = [&](const GUI_ServerCityPopup::Server& side, int index) {
            const auto* const city = row(side, index);
            return city->go_OccupationServer->active() ? city->lbl_OccupationServer->text : std::string("none");
        };
        const auto &own = *popup->ownServer, &other = *popup->otherServer;
        // Server 1 ends with its own city 2 and the other side's city 1, which makes two. Server 2
        // has two in the same way, and the city without a fight counts for nobody.
        EXPECT_EQ(own.lbl_Server->text + " " + own.lbl_SeizeCnt->text, "#1 2");
        EXPECT_EQ(other.lbl_SeizeCnt->text, "2");
        EXPECT_EQ(row(own, 0)->lbl_HomeServerScore->text + " " + winner(own, 0), "10 #2");
        EXPECT_EQ(winner(own, 1) + winner(other, 1), "#1#2") << "with as many points it stays whose it was";
        EXPECT_EQ(winner(other, 2), "none") << "nobody has fought";
        // The player's own cities are within reach just while he stands on server 1.
        EXPECT_EQ(row(own, 0)->go_NameLine->active(), server == 1) << "he can only go to cities that are here";
        popup->Close();
        Open<GUI_ServerCityPopup>({.isHistory = true, .mailID = 5});
        EXPECT_TRUE(Asked<proto::GS_SERVER_INVASION_SIEGEWAR_HISTORY_REQ>());
        // In the history the lists aren't swapped: the cities of server 1 come as home wherever he
        // stands. The references taken from the first opening are read again, so the popup must be
        // the same object.
        Answer(answer::GS_SERVER_INVASION_SIEGEWAR_HISTORY_ACK{.HomeSeigeWar = first, .AwaySeigeWar = second});
        step();
        EXPECT_EQ(own.lbl_Server->text + " " + other.lbl_Server->text, "#1 #2") << "a mail tells of his own first";
        EXPECT_EQ(winner(own, 0), "#2");
        popup->Close();
    }
}

TEST(TugOfWar, RoundsToHundredths) {
    // Without any points on either side there is nothing to divide by, and the rope stays in the
    // middle.
    EXPECT_DOUBLE_EQ(TugOfWar::PartOf(0, 0), 0.5);
    EXPECT_DOUBLE_EQ(TugOfWar::PartOf(1, 2), 0.33);
    // 1 / 8 is 12.5 hundredths, just between two steps. It goes to the even 12, where ordinary
    // rounding up would give 0.13.
    EXPECT_DOUBLE_EQ(TugOfWar::PartOf(1, 7), 0.12) << "an eighth, to the even one";
}

}  // namespace
}  // namespace game

/*
 * Checks the state of a battle between two servers and the requests that ask for it. Server
 * messages fill one ServerInvasionManager with the match, its season, scores and users, and later
 * messages replace or keep parts of these. What counts as home depends on the player's home server
 * and is worked out when asked. The last tests set the manager's status by hand to see which
 * request is sent, if any.
 */
#include "core/time/RealTimer.h"
#include "handlers/Receive.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/events/GameAlarms.h"
#include "net/RuntimeData.h"
#include "net/SessionFixture.h"
#include "net/answer/GS_SERVER.h"
#include "net/proto/GS_SERVER.h"
#include "requests/Base.h"
#include "requests/Battles.h"
#include "requests/Events.h"
#include "requests/Player.h"
#include "requests/Session.h"
#include "ui/messages/MessageBox.h"

namespace game {
namespace {

struct Invasion : testing::Test {
    ~Invasion() override {
        // Both the manager and the home server ID outlive a test, so they are put back here.
        ServerInvasionManager::DestroyInstance();
        RuntimeData::HomeServerID = RuntimeData::CurrServerID();
    }
    ServerInvasionManager& invasion = (ServerInvasionManager::DestroyInstance(), ServerInvasionManager::Instance());
};

TEST_F(Invasion, LooksDifferentFromTheOtherServer) {
    RuntimeData::HomeServerID = RuntimeData::CurrServerID();
    Receive(answer::GS_SERVER_INVASION_INFO_NFY{
        .ServerInvasionInfo = answer::INFO_SERVER_INVASION{
            .Status = static_cast<std::uint8_t>(EnumServerMatchStatus::Processing),
            .InvasionInfo = answer::INFO_SERVER_INVASION_MATCH{.HomeServerID = 1, .AwayServerID = 2},
            .SeasonInfo = answer::INFO_SERVER_INVASION_SEASON{.CurRound = 3, .Status = 2}}});
    Receive(answer::GS_SERVER_INVASION_SCORE_INFO_ACK{.HomeServerScore = 10, .AwayServerScore = 20});
    EXPECT_EQ(invasion.GetHomeServerID(), 1);
    EXPECT_EQ(invasion.Own().score, 10u);
    EXPECT_EQ(GetInvasionRound()->round, 3);
    // No message comes in between: changing the player's home server alone swaps the sides, so
    // home is now 2 and the own score 20.
    RuntimeData::HomeServerID = RuntimeData::CurrServerID() + 1;
    EXPECT_EQ(invasion.GetHomeServerID(), 2);
    EXPECT_EQ(invasion.Own().score, 20u);
    EXPECT_FALSE(invasion.NeedBlockEverything()) << "it runs";
    // Just the season changes here, yet that is enough to block, and the popup's round is 2 while
    // CurRound is 3.
    Receive(answer::GS_SERVER_INVASION_SEASON_NFY{.SeasonInfo =
                                                      answer::INFO_SERVER_INVASION_SEASON{.CurRound = 3, .Status = 3}});
    EXPECT_TRUE(invasion.NeedBlockEverything());
    EXPECT_EQ(invasion.GetRound_InvasionSiegeWarPopup(), 2);
    // An update without a match drops the current one, so callers of GetCurrentMatchInfo must
    // expect null.
    Receive(answer::GS_SERVER_INVASION_INFO_NFY{});
    EXPECT_EQ(invasion.GetCurrentMatchInfo(), nullptr) << "over, and the last one wasn't asked for";
}

TEST_F(Invasion, ForgetsTheMatchBefore) {
    // The match is always 1 against 3 here, so an away server of 2 can come only from the history.
    const auto enter = [&](EnumServerMatchStatus status, std::vector<answer::INFO_SERVER_INVASION_USER> users) {
        Receive(answer::GS_SERVER_INVASION_INFO_NFY{
            .ServerInvasionInfo = answer::INFO_SERVER_INVASION{
                .Status = static_cast<std::uint8_t>(status),
                .InvasionInfo = answer::INFO_SERVER_INVASION_MATCH{.HomeServerID = 1, .AwayServerID = 3},
                .InvasionUsers = std::move(users)}});
    };
    enter(EnumServerMatchStatus::Wait, {{.UserID = 7}});
    // While the status is Wait the history answers, hence 2 although the match already names 3.
    Receive(answer::GS_SERVER_INVASION_HISTORY_ACK{.CurServerID = 1, .AwayServerID = 2});
    EXPECT_EQ(invasion.GetAwayServerID(), 2);
    // The new record takes over completely: its away server counts again, and its empty list of
    // users removes user 7.
    enter(EnumServerMatchStatus::Fixed, {});
    EXPECT_EQ(invasion.GetAwayServerID(), 3);
    EXPECT_FALSE(invasion.InvasionUserContainer->Contains(7)) << "nobody is registered yet";
    // At the end the match just fought still answers, and the older history with server 2 doesn't
    // come back.
    Receive(answer::GS_SERVER_INVASION_MATCH_STATUS_NFY{.MatchStatus = static_cast<int>(EnumServerMatchStatus::End)});
    EXPECT_EQ(invasion.GetAwayServerID(), 3);
}

TEST_F(Invasion, KeepsItsScoresThroughALostConnection) {
    // The record names the servers but no scores, so a score seen after loading can only have been
    // kept from before.
    const auto enter = [&](int against) {
        const auto record = ToBytes(answer::INFO_SERVER_INVASION{
            .InvasionInfo = answer::INFO_SERVER_INVASION_MATCH{.HomeServerID = 1, .AwayServerID = against}});
        invasion.Load(static_cast<const proto::INFO_SERVER_INVASION*>(Root(record)));
        return invasion.MatchInfo->nHomeServerScore;
    };
    enter(2);
    Receive(answer::GS_SERVER_INVASION_SCORE_INFO_ACK{.HomeServerScore = 10, .AwayServerScore = 20});
    // The same pair of servers means the same match after a reconnect, and its 10 points stay;
    // against server 3 they start at 0.
    EXPECT_EQ(enter(2), 10u);
    EXPECT_EQ(enter(3), 0u) << "another match";
}

TEST_F(Invasion, ListsWhoFights) {
    const auto& users = *invasion.InvasionUserContainer;
    Receive(answer::GS_SERVER_INVASION_USER_LIST_NFY{.UserInfos = {{.UserID = 1}, {.UserID = 2}}});
    Receive(answer::GS_SERVER_INVASION_USER_EXCLUDE_ACK{.UserID = 1});
    EXPECT_FALSE(users.Contains(1));
    // With RemoveFlag the list isn't simply added: user 2 is left after the exclusion, and adding
    // user 3 would make 2, not 1.
    Receive(answer::GS_SERVER_INVASION_USER_LIST_NFY{.RemoveFlag = true, .UserInfos = {{.UserID = 3}}});
    EXPECT_EQ(users.Count(), 1);
}

struct InvasionRequests : SessionFixture {
    ~InvasionRequests() override { ServerInvasionManager::DestroyInstance(); }
};

TEST_F(InvasionRequests, AskHowItStandsOrHowTheLastOneEnded) {
    Connect();
    // The session is connected and logged in first, so that a refusal below comes from the state
    // of the match or the block.
    SendHandle::SendGS_LOGIN_REQ();
    ServerInvasionManager& invasion = ServerInvasionManager::Instance();
    // A running match asks for the scores, a waiting one for the history, and that only as long as
    // no history is held.
    invasion.eMatchStatus = EnumServerMatchStatus::Processing;
    EXPECT_TRUE(SendHandle::SendInvasionInfo());
    EXPECT_TRUE(Asked<proto::GS_SERVER_INVASION_SCORE_INFO_REQ>());
    invasion.eMatchStatus = EnumServerMatchStatus::Wait;
    EXPECT_TRUE(SendHandle::SendInvasionInfo());
    EXPECT_TRUE(Asked<proto::GS_SERVER_INVASION_HISTORY_REQ>());
    invasion.MatchInfo_History.emplace();
    EXPECT_FALSE(SendHandle::SendInvasionInfo()) << "that is known";

    // What the client sends by itself shows no notice to a player whose account is blocked.
    invasion.MatchInfo_History.reset();
    // The end is given in seconds, hence the division, and is the last time the timer knows, so
    // the block doesn't lapse during the test.
    NetGame::Instance().AddActivatedBlock(EnumNetBlockType::RefundBlock, RealTimer::kLastMS / 1000);
    // The history was reset above, so this refusal is due to the block and not to a result already
    // known.
    EXPECT_FALSE(SendHandle::SendInvasionInfo());
    EXPECT_FALSE(SendHandle::SendGS_ADVERTISE_REFRESH_REQ());
    EXPECT_FALSE(SendHandle::SendGS_FORGOTTENLAB_BUILDING_INFO_REQ());
    EXPECT_FALSE(SendHandle::SendGS_USER_DAILYASSET_REFRESH_REQ(EnumResourcePoint::GuildAttend));
    EXPECT_FALSE(MessageBox::Exists());
    // NetGame is shared as well, and a block left in it would stop the requests of later tests.
    NetGame::Instance().ClearActivatedBlock();
}

}  // namespace
}  // namespace game

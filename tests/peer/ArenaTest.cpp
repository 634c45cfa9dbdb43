// Tests the small game server's rules for the arena.
#include <set>

#include "core/Enums.h"
#include "core/system/Gzip.h"
#include "core/text/ByteText.h"
#include "net/proto/BT_BATTLE.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "net/proto/INFO_COMBAT.h"
#include "net/request/GS_BATTLE.h"
#include "net/request/GS_GLOBALPVP.h"
#include "net/request/GS_INVEN.h"
#include "net/request/GS_USER.h"
#include "peer/Answer.h"
#include "peer/Diary.h"
#include "peer/GameRules.h"
#include "peer/battles/Arena.h"
#include "peer/battles/SampleBattle.h"

namespace game {
namespace {

// Adds nothing to GameRules, but gives the tests of the arena a suite name of their own.
struct GameRulesOfArena : GameRules {};

TEST(ArenaLeagues, AreRewardedOnceThePlayerReachesThem) {
    constexpr int kSilver = 201, kGold = 101, kWins = 50;  // from the 1,000 points of a beginner to gold
    peer::Arena arena;
    const auto asked = ToBytes(request::GS_GLOBALPVP_BATTLE_START_REQ{.TargetUserID = 9'001});
    // Starts and wins one more fight, then returns how many leagues the player has reached by
    // then. The arena keeps its state between the calls, so the wins add up.
    const auto leaguesAfterWin = [&] {
        arena.Attack(*Open<proto::GS_GLOBALPVP_BATTLE_START_REQ>(asked), {}, {}, {}, 0);
        return arena.End(true, 0, 0).AcheiveTier.size();
    };
    // No fight has been won yet, so the league a beginner stands in already has its reward
    // waiting.
    EXPECT_FALSE(arena.Reward(kSilver).empty());
    // The loop makes 49 wins, from 1 to kWins - 1, and the 50th follows below. This pins the step
    // to gold to exactly that win.
    for (int win = 1; win < kWins; ++win) EXPECT_EQ(leaguesAfterWin(), 1u);
    // Both come back empty for different reasons: silver has been taken already, and gold is one
    // win away.
    EXPECT_TRUE(arena.Reward(kSilver).empty() && arena.Reward(kGold).empty());
    EXPECT_EQ(leaguesAfterWin(), 2u);
    EXPECT_FALSE(arena.Reward(kGold).empty());
    EXPECT_TRUE(arena.Reward(kGold).empty());
}

TEST_F(GameRulesOfArena, MoveNoEndOfTheArenasSeason) {
    // Reads when the season ends as a point in time, not as the time that is left, so a minute's
    // wait must not change it.
    const auto end = [this] {
        const auto answers = Does(request::GS_GLOBALPVP_ENTER_MAIN_REQ{});
        return Open<proto::GS_GLOBALPVP_ENTER_MAIN_ACK>(answers->front().message)->SeasonInfo()->CompleteTime();
    };
    const std::int64_t first = end();
    Wait(60);
    EXPECT_EQ(end(), first);
}

TEST_F(GameRulesOfArena, RewardEachSeasonOfTheArenaOnce) {
    constexpr std::int64_t kWeek = 7 * 24 * 60 * 60;
    // What the main screen tells about seasons. Without an earlier ranking, last stays 0 and
    // isRewarded stays false, so Season(2) means the second season with nothing fought before it.
    struct Season {
        int number = 0, last = 0;
        bool isRewarded = false;
        bool operator==(const Season&) const = default;
    };
    const auto season = [this] {
        const auto answers = Does(request::GS_GLOBALPVP_ENTER_MAIN_REQ{});
        const auto* const arena = Open<proto::GS_GLOBALPVP_ENTER_MAIN_ACK>(answers->front().message);
        Season now{.number = arena->SeasonInfo()->Season()};
        // The ranking may be empty, and then the defaults above remain. With several entries the
        // last one counts.
        for (const auto& last : arena->UserInfo()->SeasonRanking())
            now.last = last.Season(), now.isRewarded = last.Rewareded() != 0;
        return now;
    };
    const auto gold = [this] { return Assets()[static_cast<int>(EnumResourcePoint::Gold)]; };
    // The season is a week long, so this wait leads from the first to the second.
    Wait(kWeek);
    EXPECT_EQ(season(), Season(2)) << "he hasn't fought";
    const auto begun = Does(request::GS_GLOBALPVP_BATTLE_START_REQ{
        .TargetUserID = 9'001, .DeckSquads = {{.SquadIDs = {ObjID(EnumCategory::Squad, 0, 1)}}}});
    // The id under which the start is answered as FieldTaskID is the one that the finish expects
    // as FieldWorkerID.
    const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
    ASSERT_TRUE(Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle}));
    Wait(kWeek);
    // The fight fell into season 2, which is now the last one he took part in, and its reward is
    // still open.
    EXPECT_EQ(season(), Season(3, 2));
    const std::int64_t before = gold();
    // Asks twice for the same reward. A second payment would make the gain 200, 600 or 1,000, and
    // none of these is among the amounts accepted below.
    for (int i = 0; i < 2; ++i) Does(request::GS_GLOBALPVP_SEASONREWARD_GET_REQ{.UserID = 1001});
    const std::int64_t gained = gold() - before;
    EXPECT_TRUE(gained == 100 || gained == 300 || gained == 500) << gained;
    // The reward must still count as taken after he comes back.
    Come();
    EXPECT_EQ(season(), Season(3, 2, true));
    Wait(kWeek);
    // Season 3 passed without a fight, so the last ranking is still that of season 2 rather than
    // an empty one for season 3.
    EXPECT_EQ(season(), Season(4, 2, true)) << "he hasn't fought again";
}

TEST_F(GameRulesOfArena, SendWhatHeHasNotTakenForTheArena) {
    constexpr std::int64_t kWeek = 7 * 24 * 60 * 60;
    // Counts only the letters about the arena's seasons, as others may lie in the same category.
    const auto letters = [this] {
        return std::ranges::count(Mails(EnumMailCategory::Alarm), EnumMail::SeasonRankingGlobalPvpBattle);
    };
    // Lists the hall of fame as pairs of the season and the winner's id, in the order in which the
    // server sends them.
    const auto winners = [this] {
        std::vector<std::pair<int, std::int64_t>> all;
        const auto answers = Does(request::GS_GLOBALPVP_ENTER_HALL_OF_FAME_REQ{});
        for (const auto& each :
             Open<proto::GS_GLOBALPVP_ENTER_HALL_OF_FAME_ACK>(answers->front().message)->UserInfoExt())
            all.emplace_back(each.Season(), each.BaseInfo()->UserID());
        return all;
    };
    EXPECT_TRUE(winners().empty()) << "the first season goes on";
    // Beginning a fight is enough to take part in the first season: no finish is requested here,
    // and yet a letter about it comes later.
    Does(request::GS_GLOBALPVP_BATTLE_START_REQ{.TargetUserID = 9'001});
    Wait(kWeek);
    // In the second season the reward of the first can still be collected, so even a request after
    // the change of seasons must bring no letter.
    Does(request::GS_USER_PING_REQ{});
    EXPECT_EQ(letters(), 0) << "he can take it in the arena";
    // With the end of the second season the chance to collect the first reward has passed, and the
    // letter takes its place. He didn't fight in the second, so there is one letter and not two.
    Wait(kWeek);
    Come();
    EXPECT_EQ(letters(), 1);
    EXPECT_EQ(winners(), (std::vector<std::pair<int, std::int64_t>>{{1, 9'004}, {2, 9'004}}));
}

TEST_F(GameRulesOfArena, RankNoTwoInTheArenaAlike) {
    // Gathers the player's own rank and those of his opponents from whichever of the three
    // messages are among the answers. The multiset keeps duplicates: two players on rank 2 would
    // show as {1, 2, 2, ...} and fail the comparison, while a set would hide one of them.
    const auto ranks = [](const std::vector<peer::Answer>& answers) {
        std::multiset<int> all;
        for (const auto& [protocol, message] : answers) {
            if (protocol == ePACKET_ID::GS_GLOBALPVP_ENTER_MAIN_ACK)
                all.insert(Open<proto::GS_GLOBALPVP_ENTER_MAIN_ACK>(message)->UserInfo()->BaseInfo()->PVP_Rank());
            if (protocol == ePACKET_ID::GS_GLOBALPVP_BATTLE_RESULT_NFY)
                all.insert(Open<proto::GS_GLOBALPVP_BATTLE_RESULT_NFY>(message)->AttackerPVPUser()->PVP_Rank());
            if (protocol != ePACKET_ID::GS_GLOBALPVP_MATCH_REFRESH_NFY) continue;
            for (const auto& other : Open<proto::GS_GLOBALPVP_MATCH_REFRESH_NFY>(message)->MatchList())
                all.insert(other.BaseInfo()->PVP_Rank());
        }
        return all;
    };
    // Five ranks are the player's own and those of four opponents.
    EXPECT_EQ(ranks(*Does(request::GS_GLOBALPVP_ENTER_MAIN_REQ{})), (std::multiset{1, 2, 3, 4, 5}));
    const std::vector both{ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)};
    // The second round is the one that matters: players with equal points must still get different
    // ranks.
    for (const auto& squads : {std::vector<ObjID>(), both}) {  // for 990 points, then 1,000 like the second player
        const auto begun =
            Does(request::GS_GLOBALPVP_BATTLE_START_REQ{.TargetUserID = 9'001, .DeckSquads = {{.SquadIDs = squads}}});
        const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
        const auto fought = ranks(*Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle}));
        // The lost fight leaves the four opponents in the list. After the win 9'001 is missing
        // from it, so three opponents and the player share the ranks 1 to 4.
        EXPECT_EQ(fought, squads.empty() ? std::multiset({1, 2, 3, 4, 5}) : std::multiset({1, 2, 3, 4}))
            << "without the beaten";
    }
}

TEST_F(GameRulesOfArena, CostTheWinnerInTheArenaMoreTheCloserItIs) {
    const std::vector both{ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)};
    // Fights with the same two squads against the given opponent and returns the share of soldiers
    // that the winner lost, whichever side that is. In CountSkillsOfHeroesInTheArena these squads
    // lose to 9'002, so the winner can well be the opponent.
    const auto lostByWinner = [&](std::int64_t opponent) {  // percent
        const auto begun =
            Does(request::GS_GLOBALPVP_BATTLE_START_REQ{.TargetUserID = opponent, .DeckSquads = {{.SquadIDs = both}}});
        const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
        const auto ended = Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle});
        // The result comes along with other answers, so it is searched for by its protocol instead
        // of being taken from the front.
        const auto told =
            std::ranges::find(*ended, ePACKET_ID::GS_GLOBALPVP_BATTLE_RESULT_NFY, &peer::Answer::protocol);
        const auto* const result = Open<proto::GS_GLOBALPVP_BATTLE_RESULT_NFY>(told->message);
        const auto& losses = *result->UnitResult();
        // WinSide is 1 when the side that began the fight has won. Reading the wrong side would
        // give the loser's dead.
        const auto& winner = result->WinSide() == 1 ? losses.AttackerResult()[0] : losses.DefenderResult()[0];
        // Multiplying first keeps the percentage in whole numbers, rounded down; dividing first
        // would give 0 for any loss short of the whole army.
        return 100 * winner.SoldierDead() / winner.SoldierCount();
    };
    // Elements in braces are evaluated from left to right, so the three fights run in this order
    // one after the other on the same account.
    EXPECT_EQ((std::vector{lostByWinner(9'001), lostByWinner(9'002), lostByWinner(9'004)}), (std::vector{47, 68, 22}));
}

TEST_F(GameRulesOfArena, BeginAnewWithEachHourOfTheArena) {
    const auto fight = [&](std::vector<ObjID> squads) {  // returns the points that it brings
        const auto begun = Does(request::GS_GLOBALPVP_BATTLE_START_REQ{
            .TargetUserID = 9'001, .DeckSquads = {{.SquadIDs = std::move(squads)}}});
        const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
        const auto ended = Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle});
        const auto told =
            std::ranges::find(*ended, ePACKET_ID::GS_GLOBALPVP_BATTLE_RESULT_NFY, &peer::Answer::protocol);
        return Open<proto::GS_GLOBALPVP_BATTLE_RESULT_NFY>(told->message)->ADeltaPoint();
    };
    const std::vector both{ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)};
    const auto points = [this] {
        const auto answers = Does(request::GS_GLOBALPVP_ENTER_MAIN_REQ{});
        return Open<proto::GS_GLOBALPVP_ENTER_MAIN_ACK>(answers->front().message)
            ->UserInfo()
            ->BaseInfo()
            ->WinningPoint();
    };
    // Without squads the fight is lost, which costs points and leaves a defeat on the record of
    // this hour.
    EXPECT_LT(fight({}), 0);
    Wait(60 * 60);
    EXPECT_EQ(fight(both), 20) << "as if he had never lost";
    // The score is compared across his return, so that points won in an earlier hour aren't lost
    // or counted twice.
    const auto before = points();
    Come();
    EXPECT_EQ(points(), before);

    const auto paid = [this] {  // how often he has paid for other opponents, which makes them dearer
        const auto answers = Does(request::GS_GLOBALPVP_MATCH_REFRESH_REQ{});
        return Open<proto::GS_GLOBALPVP_MATCH_REFRESH_ACK>(answers->front().message)->RefreshCount();
    };
    EXPECT_EQ(paid(), 1);
    // Takes him into another hour, in which both the opponents and the price of a refresh must
    // start again.
    Wait(60 * 60);
    EXPECT_EQ(fight(both), 20);
    // It is 1 and not 2, because this is the first refresh of the new hour.
    EXPECT_EQ(paid(), 1);
}

TEST_F(GameRulesOfArena, KeepNoFightInTheArenaThatHeGaveUp) {
    const auto begun = Does(request::GS_GLOBALPVP_BATTLE_START_REQ{
        .TargetUserID = 9'001, .DeckSquads = {{.SquadIDs = {ObjID(EnumCategory::Squad, 0, 1)}}}});
    const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
    // Cancelling takes the place of GS_BATTLE_FINISH_REQ, so the fight ends without having been
    // fought out.
    ASSERT_TRUE(Does(request::GS_BATTLE_CANCEL_REQ{.FieldWorkerID = battle}));
    const auto records = Does(request::GS_GLOBALPVP_ENTER_REPLAY_REQ{.IsAttack = true});
    // The fight still has its entry in the log, but the id 0 tells that there is no replay to
    // show.
    EXPECT_EQ(Open<proto::GS_GLOBALPVP_ENTER_REPLAY_ACK>(records->front().message)->BattleLog()[0].ReplayID(), 0);
}

TEST_F(GameRulesOfArena, ShowAFightInTheArenaAgainWithWhoFoughtThere) {
    // Squad 2 is named before squad 1, so the replay has to follow the order of the request and
    // not the squads' numbers.
    const auto begun = Does(request::GS_GLOBALPVP_BATTLE_START_REQ{
        .TargetUserID = 9'001,
        .DeckSquads = {{.SquadIDs = {ObjID(EnumCategory::Squad, 0, 2), ObjID(EnumCategory::Squad, 0, 1)}}}});
    const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
    ASSERT_TRUE(Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle}));
    const auto records = Does(request::GS_GLOBALPVP_ENTER_REPLAY_REQ{.IsAttack = true});
    const auto& logs = Open<proto::GS_GLOBALPVP_ENTER_REPLAY_ACK>(records->front().message)->BattleLog();
    // Of gets nothing but the replay's id and tells from it the player, his power and his
    // opponent.
    const auto fight = peer::ShownFight::Of(static_cast<std::uint64_t>(logs[0].ReplayID()));
    EXPECT_EQ(fight.player, 1001u);
    EXPECT_EQ(fight.power, 1'520u);
    EXPECT_EQ(fight.opponent, peer::ShownFight::kArena);

    // The player's name comes from the diary handed to ReplayFile. The renaming entered here is
    // what must turn up as the leader's name.
    peer::Diary diary;
    diary.Add(1001, {0, ePACKET_ID::GS_USER_NAME_UPDATE_REQ, ToBytes(request::GS_USER_NAME_UPDATE_REQ{.Name = "Ida"})});
    const auto file =
        Util::GZipHelper::Decompress(peer::ReplayFile(std::to_string(logs[0].ReplayID()) + ".rplbattle", diary));
    const auto& replay = *Open<proto::INFO_COMBAT_REPLAY_DATA>(*file);
    EXPECT_EQ(Util::GetString(replay.TeamBaseData()[0].LeaderData()->Name()), "Ida");
    // The battle is nested: the replay holds the enter data as bytes, these hold the init data as
    // bytes, and each layer has to be opened as a message of its own.
    const auto enter = replay.BattleEnterData();
    const auto init = Open<proto::BT_BATTLE_ENTER_DATA>(enter)->InitData();
    const auto& shown = *Open<proto::BT_BATTLE_INIT_DATA>(init)->InitData();
    EXPECT_EQ(ObjID(shown.CombatID()).Sx(), static_cast<std::uint64_t>(EnumBattle::BATTLE_GLOBAL_PVP))
        << "where heroes use their skills by themselves";
    std::vector<std::uint64_t> fighters;
    // Collects the units in the order in which they stand, because the comparison below also
    // checks that the soldiers come before their leader.
    for (const auto& unit : shown.Attacker()[0].SquardData()[0].EngagedUnits())
        fighters.push_back(ObjID(unit.UnitID()).ContentID());
    // Hero 2 leads squad 2, which the request named first; hero 1 here would mean that the squads
    // were sorted.
    EXPECT_EQ(fighters, (std::vector{kRifleman.ContentID(), ObjID(EnumCategory::Hero, 2).ContentID()}))
        << "the first squad, and who leads it";
}

TEST_F(GameRulesOfArena, CountSkillsOfHeroesInTheArena) {
    // Repeats the same fight with the same squads, so nothing but the items used in between can
    // change how it ends.
    const auto wins = [this] {
        const std::vector both{ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)};
        const auto begun =
            Does(request::GS_GLOBALPVP_BATTLE_START_REQ{.TargetUserID = 9'002, .DeckSquads = {{.SquadIDs = both}}});
        const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
        const auto ended = Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle});
        const auto told =
            std::ranges::find(*ended, ePACKET_ID::GS_GLOBALPVP_BATTLE_RESULT_NFY, &peer::Answer::protocol);
        return Open<proto::GS_GLOBALPVP_BATTLE_RESULT_NFY>(told->message)->WinSide() == 1;
    };
    EXPECT_FALSE(wins());
    // The two items strengthen him, but not enough for a win without the heroes' skills. That
    // makes the victory below a proof that the skills are counted.
    for (const int help : {958'500, 958'501}) EXPECT_TRUE(Does(request::GS_INVEN_USE_BUFF_REQ{.ItemKIND = help}));
    EXPECT_TRUE(wins()) << "these alone wouldn't do";
}

TEST_F(GameRulesOfArena, BringNewOpponentsToWhoWaitsForThemInTheArena) {
    using Opponents = proto::GS_GLOBALPVP_MATCH_REFRESH_NFY;
    // Sends any kind of request and looks for new opponents among the answers, since they come
    // beside the answer proper.
    const auto offered = [&](const auto& request) -> std::int64_t {  // until when; 0: there are no new ones
        const auto answers = Does(request);
        const auto offer =
            std::ranges::find(*answers, ePACKET_ID::GS_GLOBALPVP_MATCH_REFRESH_NFY, &peer::Answer::protocol);
        return offer == answers->end() ? 0 : Open<Opponents>(offer->message)->NextRefreshTime();
    };
    const std::int64_t first = offered(request::GS_GLOBALPVP_ENTER_MAIN_REQ{});
    // Within the hour a ping brings no opponents, as the ones from the main screen are still
    // valid.
    EXPECT_EQ(offered(request::GS_USER_PING_REQ{}), 0);
    Wait(60 * 60);
    // The new deadline is exactly one hour after the old one, so the hours follow each other
    // without a gap.
    EXPECT_EQ(offered(request::GS_USER_PING_REQ{}), first + 60 * 60);
    EXPECT_EQ(offered(request::GS_USER_PING_REQ{}), 0) << "once";
}

TEST_F(GameRulesOfArena, ShowNewGoodsInTheArenaForEachPriceThatRises) {
    std::set<std::uint64_t> seen;
    for (int changes = 0; changes < 4; ++changes) {
        const auto answers = Does(request::GS_GLOBALPVP_MARKET_REFRESH_REQ{});
        // Inserting fails for goods that were seen before, so the four offers must not share a
        // single item.
        for (const auto& slot : Open<proto::GS_GLOBALPVP_MARKET_REFRESH_ACK>(answers->front().message)->Goods())
            EXPECT_TRUE(seen.insert(ObjID(slot).Value1()).second);
    }
    // A fifth refresh changes the offer once more before the purchase is tried.
    Does(request::GS_GLOBALPVP_MARKET_REFRESH_REQ{});
    const request::GS_GLOBALPVP_MARKET_PURCHASE_REQ first{.SlotItem = ObjID(EnumSlotCategory::Normal, 1, 9'460)};
    EXPECT_FALSE(Does(first)) << "it isn't offered";

    constexpr auto kGold = static_cast<std::int64_t>(EnumResourcePoint::Gold);
    // Noted after the five refreshes above, so that only the cost of the one after the wait can
    // make a difference.
    const std::int64_t gold = Assets()[kGold];
    Wait(24 * 60 * 60);
    EXPECT_TRUE(Does(request::GS_GLOBALPVP_MARKET_REFRESH_REQ{}));
    EXPECT_EQ(Assets()[kGold], gold) << "the first one of a day costs nothing";
}

}  // namespace
}  // namespace game

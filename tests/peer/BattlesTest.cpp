// Tests the small game server's rules for battles on screen.
#include "core/Enums.h"
#include "net/proto/BT_BATTLE.h"
#include "net/proto/GS_BATTLE.h"
#include "net/request/GS_BATTLE.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_EXPLORE.h"
#include "net/request/GS_FIELD.h"
#include "net/request/GS_FORGOTTENLAB.h"
#include "net/request/GS_SQUAD.h"
#include "net/request/GS_USER.h"
#include "peer/Answer.h"
#include "peer/GameRules.h"
#include "peer/battles/Campaign.h"
#include "peer/battles/SampleBattle.h"

namespace game {
namespace {

// Adds nothing to GameRules; TEST_F takes the suite's name from the fixture, so the tests below
// are reported under this one.
struct GameRulesOfBattles : GameRules {};

// Sends three marches at the same monster. Nobody leads the first, which loses after a pause; he
// enters the second and ends it himself; the third shows that his troops are free again.
TEST_F(GameRulesOfBattles, LetHimLeadAHardFight) {
    static constexpr ObjID kMammoth(EnumCategory::Monster, 7, 7);
    // Notices reach him with the answers to his pings, so this pings once a second. Calls follow
    // on from each other: outcomes(60) and then outcomes(10) cover seconds 1 to 60 and 61 to 70.
    const auto outcomes = [this](int seconds) {  // who has won each fight that ended meanwhile
        std::vector<int> winners;
        for (; seconds > 0; --seconds) {
            Wait(1);
            const auto answers = Does(request::GS_USER_PING_REQ{});
            for (const auto& answer : *answers) {
                if (answer.protocol == ePACKET_ID::GS_BATTLE_FINISH_NFY)
                    winners.push_back(Open<proto::GS_BATTLE_FINISH_NFY>(answer.message)->BattleResult()->WinSide());
            }
        }
        return winners;
    };
    // Enters the fight of the march with this number, stays for 90 seconds, ends it and returns
    // how many finish notices the answer holds. One is right: none would leave him without a
    // result, two would tell him twice.
    const auto leads = [this](int march) {
        const ObjID id(EnumCategory::FieldTask, EnumFieldTaskKind::Move, march);
        EXPECT_TRUE(Does(request::GS_BATTLE_ENTER_REQ{.FieldWorkerID = id}));
        // Does gives an empty result when a request is refused. Once he has entered, the march
        // can't be called back, or he could escape his losses.
        EXPECT_FALSE(Does(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = id})) << "nobody would fall";
        // The march that nobody led was over within 70 seconds, so this also shows that a fight he
        // has entered stays open for longer.
        Wait(90);
        const auto answers = Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = id});
        return std::ranges::count(*answers, ePACKET_ID::GS_BATTLE_FINISH_NFY, &peer::Answer::protocol);
    };
    constexpr int kEnemies = 2;
    LeadSoldiers();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, kMammoth));
    EXPECT_EQ(outcomes(60), std::vector<int>()) << "they wait for him";
    EXPECT_EQ(outcomes(10), std::vector{kEnemies}) << "but not for long";
    // This is the second march of the kind Move, hence the 2 in leads(2) and in the repeated
    // request below.
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, kMammoth));
    EXPECT_EQ(outcomes(10), std::vector<int>());
    EXPECT_EQ(leads(2), 1);
    Come();
    EXPECT_EQ(outcomes(10), std::vector<int>()) << "he has seen how it ended";
    // The fight was closed in leads, so ending it again must be refused.
    EXPECT_FALSE(Does(
        request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 2)}))
        << "he would be told that he has won";
    EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, kMammoth)) << "they are home again";
}

// The fight goes on without him if he enters and then sends nothing for minutes. Cancelling it
// afterwards must bring the true result and not a retreat.
TEST_F(GameRulesOfBattles, TellWhoLeavesAFightTooLateHowItHasEnded) {
    const ObjID march(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 1);
    // Without this training the same monster wins, as in the test above; here side 1, his own, has
    // to win.
    for (int i = 0; i < 5; ++i) Train(100);
    LeadSoldiers();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 7, 7)));
    LookIn(2);
    ASSERT_TRUE(Does(request::GS_BATTLE_ENTER_REQ{.FieldWorkerID = march}));
    Wait(2 * 60);
    LookIn(3);
    // Sent before he leaves the old fight on his screen, which shows that its troops are already
    // free by then.
    EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1))) << "they don't stay there for him";
    const auto answers = Does(request::GS_BATTLE_CANCEL_REQ{.FieldWorkerID = march});
    // The result is the second answer, so the size is checked before anything reads index 1.
    ASSERT_TRUE(answers && answers->size() > 1);
    EXPECT_EQ(Open<proto::GS_BATTLE_FINISH_NFY>((*answers)[1].message)->BattleResult()->WinSide(), 1);
}

// Compares the officer experience that the result names with what his balance really gains.
TEST_F(GameRulesOfBattles, SayWhatAFightThatHeLedWillBring) {
    const ObjID march(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 1);
    Train(100);
    LeadSoldiers();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 7, 7)));
    LookIn(1);
    ASSERT_TRUE(Does(request::GS_BATTLE_ENTER_REQ{.FieldWorkerID = march}));
    Wait(90);
    const auto has = [this] { return Assets()[static_cast<int>(EnumResourcePoint::CommanderOfficerExpPoint)]; };
    // Read after the fight but before he ends it, so that the difference below holds what comes
    // from then on.
    const std::int64_t before = has();
    std::int64_t told = 0;
    const auto answers = Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = march});
    // The sum is needed because the list of rewards may name the same resource more than once;
    // rewards of other kinds are skipped.
    for (const auto& answer : *answers) {
        if (answer.protocol != ePACKET_ID::GS_BATTLE_FINISH_NFY) continue;
        for (const ObjID reward : Open<proto::GS_BATTLE_FINISH_NFY>(answer.message)->BattleResult()->RepeatReward())
            if (reward.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::CommanderOfficerExpPoint))
                told += static_cast<std::int64_t>(reward.Value1());
    }
    LookIn(3);
    // Without this check the next one would also pass if nothing were told and nothing paid, as 0
    // equals 0.
    EXPECT_GT(told, 0);
    EXPECT_EQ(told, has() - before);
}

TEST_F(GameRulesOfBattles, ShowHeroesOnExpeditionsAlsoWithoutSoldiers) {
    LeadSoldiers();
    // Registers the second squad without SquadUnits, so it has no soldiers but keeps its hero.
    Does(request::GS_SQUAD_AUTO_REQ{.RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 2)}}});
    // Starts an expedition with these squads and returns the kinds of the heroes on the attacker's
    // side, in the order of the battle data. That data is nested: the notice holds the enter data,
    // which holds the init data, and each layer has to be opened by itself.
    const auto heroes = [this](const std::vector<ObjID>& squads) {
        const auto begun = Does(request::GS_EXPLORE_BATTLE_START_REQ{.KIND = 942'001, .SquadIDs = squads});
        const auto told = std::ranges::find(*begun, ePACKET_ID::BT_BATTLE_ENTER_NFY, &peer::Answer::protocol);
        const auto enter = Open<proto::BT_BATTLE_ENTER_NFY>(told->message)->EnterData();
        const auto init = Open<proto::BT_BATTLE_ENTER_DATA>(enter)->InitData();
        std::vector<std::uint64_t> kinds;
        for (const auto& squad : Open<proto::BT_BATTLE_INIT_DATA>(init)->InitData()->Attacker()[0].SquardData()) {
            for (const auto& unit : squad.EngagedUnits()) {
                if (const ObjID id(unit.UnitID()); id.Category() == EnumCategory::Hero) kinds.push_back(id.KIND());
            }
        }
        // Ends the expedition so that the next call doesn't start one while this is still under
        // way.
        Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = peer::Campaign::kBattle});
        return kinds;
    };
    const ObjID first(EnumCategory::Squad, 0, 1), bare(EnumCategory::Squad, 0, 2);
    // Hero 2 belongs to the second squad and hero 1 to the first, so the bare squad must show up
    // both alone and beside a full one.
    EXPECT_EQ(heroes({bare}), (std::vector<std::uint64_t>{2}));
    EXPECT_EQ(heroes({first, bare}), (std::vector<std::uint64_t>{1, 2}));
}

// After a march on monster 3, the result of the fight with the number 99 must name grade 3. No
// request here starts that fight; it is simply ended.
TEST_F(GameRulesOfBattles, RememberInPracticeWhomHeHasBeaten) {
    LeadSoldiers();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 3, 3)));
    LookIn(8);
    const auto ended = Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = ObjID(EnumCategory::FieldTask, 0, 99)});
    const auto told = std::ranges::find(*ended, ePACKET_ID::GS_BATTLE_FINISH_NFY, &peer::Answer::protocol);
    const auto& result = *Open<proto::GS_BATTLE_FINISH_NFY>(told->message)->BattleResult();
    EXPECT_EQ(result.FirstContents()->Grade(), 3);
}

// Fights the same monster twice with equal squads. Ending fight 99 in between is the one
// difference, so that must be what turns defeat into victory.
TEST_F(GameRulesOfBattles, FightBetterOnceHeHasStudiedTheRaiders) {
    // Lies between two limits: too few riflemen before the study, enough after it. If the strength
    // of either side changes, one of the two expectations fails and this number has to be found
    // anew.
    constexpr int kNearlyEnough = 37;
    const auto wins = [this](std::uint64_t soldiers) {
        // Sets both squads again on each call, so that the losses of the first fight don't weaken
        // the second.
        Does(request::GS_SQUAD_AUTO_REQ{
            .RegisterSquads = {
                {.SquadID = ObjID(EnumCategory::Squad, 0, 2), .SquadUnits = {kRifleman.ModValue1(1)}},
                {.SquadID = ObjID(EnumCategory::Squad, 0, 1), .SquadUnits = {kRifleman.ModValue1(soldiers)}}}});
        EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 3, 3)));
        bool hasWon = false;
        // Eight rounds of ten seconds give the march and its fight 80 seconds.
        for (int i = 0; i < 8; ++i) {
            Wait(10);
            const auto news = Does(request::GS_USER_PING_REQ{});
            for (const peer::Answer& answer : *news) {
                if (answer.protocol == ePACKET_ID::GS_BATTLE_FINISH_NFY)
                    hasWon = Open<proto::GS_BATTLE_FINISH_NFY>(answer.message)->BattleResult()->WinSide() == 1;
            }
        }
        return hasWon;
    };
    EXPECT_FALSE(wins(kNearlyEnough));
    Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = ObjID(EnumCategory::FieldTask, 0, 99)});
    EXPECT_TRUE(wins(kNearlyEnough));
}

// The player may lose the connection or end the game during a fight.
TEST_F(GameRulesOfBattles, LetFightsGoOnUntilTheirEnd) {
    // Comes back to the game and checks that this by itself neither pays nor costs anything.
    const auto come = [this] {
        const auto before = Assets();
        Come();
        EXPECT_EQ(Assets(), before);
    };
    const ObjID expedition(EnumCategory::FieldTask, 0, 98), laboratory(EnumCategory::FieldTask, 0, 97);
    const auto first = Assets();
    ASSERT_TRUE(Does(request::GS_EXPLORE_BATTLE_START_REQ{.KIND = 942'001}));
    come();
    EXPECT_TRUE(Does(request::GS_EXPLORE_BATTLE_CONTINUE_REQ{.FieldWorkerID = expedition}));
    // The expedition is still open here, so both kinds of fight are under way at once and must
    // both outlast his return.
    ASSERT_TRUE(Does(request::GS_FORGOTTENLAB_BATTLE_START_REQ{.KIND = 957'101}));
    come();
    // Neither fight has been ended yet, so what they change in his assets is booked before the
    // finish request.
    EXPECT_NE(Assets(), first);
    for (const ObjID& battle : {expedition, laboratory}) {
        EXPECT_TRUE(Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle}));
        come();
        EXPECT_FALSE(Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle})) << "it would pay twice";
    }
    ASSERT_TRUE(Does(request::GS_EXPLORE_BATTLE_START_REQ{.KIND = 942'001}));
    ASSERT_TRUE(Does(request::GS_BATTLE_CANCEL_REQ{.FieldWorkerID = expedition}));
    come();
    // A cancelled expedition is gone for good, unlike the one above that he merely left by losing
    // the connection.
    EXPECT_FALSE(Does(request::GS_EXPLORE_BATTLE_CONTINUE_REQ{.FieldWorkerID = expedition}));
}

TEST_F(GameRulesOfBattles, LetHimRepeatAFloorForNothing) {
    // An ASSERT leaves just the function it stands in and needs that to return void, so this
    // lambda returns nothing and the test goes on after a failure in it.
    const auto fight = [this] {
        ASSERT_TRUE(Does(request::GS_FORGOTTENLAB_BATTLE_START_REQ{.KIND = 957'101}));
        ASSERT_TRUE(Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = ObjID(EnumCategory::FieldTask, 0, 97)}));
    };
    fight();
    // Taken after the first victory, so that its reward doesn't count in the comparison.
    const auto cleared = Assets();
    fight();
    EXPECT_EQ(Assets(), cleared);
}

TEST_F(GameRulesOfBattles, LetHisOwnTroopsFightInTheForgottenLaboratory) {
    // Fights on one floor with both squads and returns the first kind of troops in each squad of
    // the result, with its number.
    const auto fight = [this] {
        Does(request::GS_FORGOTTENLAB_BATTLE_START_REQ{
            .KIND = 957'101, .Squads = {ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)}});
        const auto answers =
            Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = ObjID(EnumCategory::FieldTask, 0, 97)});
        std::vector<std::pair<int, int>> fought;  // kind and number of each squad's troops
        const auto& result = *Open<proto::GS_BATTLE_FINISH_NFY>(answers->at(1).message)->BattleResult();
        for (const auto& squad : result.Squads())
            fought.emplace_back(ObjID(squad.Units()[0].ContentID()).KIND(), squad.Units()[0].Count());
        return fought;
    };
    using Fought = std::vector<std::pair<int, int>>;
    constexpr int kRiflemen = 1, kGrenadiers = 2;
    // RightNow finishes the upgrade at once; without it the request would begin a timed task.
    ASSERT_TRUE(Does(request::GS_BUILDING_UPGRADE_REQ{
        .BuildingID = ObjID(EnumCategory::Building, eBuildingKind::BARRACK, 200), .RightNow = true}));
    Does(request::GS_SQUAD_AUTO_REQ{
        .RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 1), .SquadUnits = {kRifleman.ModValue1(12)}}}});
    // The first squad fights with the riflemen he gave it. The second, for which he registered
    // nothing, still appears, with 13 grenadiers.
    EXPECT_EQ(fight(), (Fought{{kRiflemen, 24}, {kGrenadiers, 13}})) << "the second has none";
}

}  // namespace
}  // namespace game

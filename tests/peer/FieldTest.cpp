// Tests the small game server's rules for the field map.
#include <set>

#include "core/Enums.h"
#include "net/answer/GS_FIRST.h"
#include "net/messages/LoaderGroup.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_FIRST.h"
#include "net/proto/GS_MAIL.h"
#include "net/proto/INFO_BASE.h"
#include "net/proto/INFO_COLLECT.h"
#include "net/proto/INFO_FIRST.h"
#include "net/request/GS_BASE.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_EXPLORE.h"
#include "net/request/GS_FIELD.h"
#include "net/request/GS_FIRST.h"
#include "net/request/GS_MAIL.h"
#include "net/request/GS_SQUAD.h"
#include "net/request/GS_USER.h"
#include "peer/Answer.h"
#include "peer/GameRules.h"
#include "peer/People.h"
#include "peer/field/Reports.h"

namespace game {
namespace {

// Plays marches, fights, searches and hideouts against the server with requests and checks what
// comes back. A test sends squads with Sends, Marches or a request of its own, lets time pass with
// LookIn or Wait, and then reads the outcome from freshly loaded data or from the notices in a
// ping's answers. The number of rounds waited is therefore part of an expectation: too few, and
// the squads are still on their way. The fixture adds nothing to GameRules but a suite name. The
// test of Reports needs no server and works on that class directly.
struct GameRulesOfField : GameRules {};

// One Reports object serves all three calls, so each result contains the spoils before it. A thing
// that is there already adds to its entry, 2 + 2 = 4 for the barrel, and a new kind gets an entry
// of its own.
TEST(Reports, GrowWithNewSpoilsAndNotWithEachFight) {
    peer::Reports reports;
    const ObjID monster(EnumCategory::Monster, 3, 3), barrel(EnumCategory::Item, 201, 2);
    // Adds one thing and reads the sum back from the packed notice, as a client would. The list is
    // copied into a vector because the bytes in `told` end with the call.
    const auto spoils = [&](const ObjID& thing) {
        const auto told = ToBytes(answer::GS_FIRST_CONTENTS_UPDATE_NFY{reports.Add(monster, {thing}, 1, 0)});
        const auto& hunts = Open<proto::GS_FIRST_CONTENTS_UPDATE_NFY>(told)->FirstContents();
        const auto& all = Open<proto::INFO_FIRST_CONTENT_DESC>(hunts[0].Description())->AccRewards();
        return std::vector<ObjID>(all.begin(), all.end());
    };
    EXPECT_EQ(spoils(barrel), std::vector{barrel});
    EXPECT_EQ(spoils(barrel), std::vector{barrel.ModValue1(4)});
    // The merged barrel is one entry and the package the second.
    EXPECT_EQ(spoils(ObjID(EnumCategory::Package, 1, 1)).size(), 2u);
}

// Three searches are free at first, and five minutes give back one of them, not all three.
TEST_F(GameRulesOfField, GiveSearchesBackOneByOne) {
    // Each call is a real search and uses one up, so the order of the expectations matters.
    // Whether it was free is judged by the first asset paid: search points if so, another kind if
    // not.
    const auto isFree = [this] {
        const auto answers = Does(request::GS_FIELD_SEARCH_REQ{
            .Category = static_cast<int>(EnumCategory::Monster), .Kind = 1, .Level = 1, .IsNewSearch = true});
        const auto& paid = Open<proto::GS_FIELD_SEARCH_ACK>(answers->front().message)->Asset();
        return paid[0].KIND() == static_cast<int>(EnumResourcePoint::CommanderSearchPoint);
    };
    EXPECT_TRUE(isFree() && isFree() && isFree());
    EXPECT_FALSE(isFree());  // this one costs gold
    // 300 seconds are worth one search, so the next is free and the one after it costs again.
    Wait(5 * 60);
    EXPECT_TRUE(isFree());
    EXPECT_FALSE(isFree());
}

// Support moves the squad's host to the outpost, and only an order to return brings the base back
// as its host. Ten seconds are enough for either way.
TEST_F(GameRulesOfField, LetSquadsStayAtAnOutpost) {
    const ObjID base = HostOfTheFirst(), outpost = Outpost();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::SquadSupport, outpost));
    LookIn(1);
    EXPECT_EQ(HostOfTheFirst(), outpost);
    // The stay has to outlast Come() and not fall back to the base.
    Come();
    EXPECT_EQ(HostOfTheFirst(), outpost);
    ASSERT_TRUE(Sends(EnumFieldTaskKind::SquadReturn, outpost));
    LookIn(1);
    EXPECT_EQ(HostOfTheFirst(), base);
}

TEST_F(GameRulesOfField, BringSquadsHomeFromAnOutpostThatIsGivenUp) {
    const ObjID base = HostOfTheFirst();
    // One round is ten seconds, enough to arrive; with none the outpost is given up right after
    // the squad has set out. Both rounds build at the same spot, since Outpost uses a fixed place.
    for (const int times : {1, 0}) {  // the squads have arrived, or are on their way
        const ObjID outpost = Outpost();
        ASSERT_TRUE(Sends(EnumFieldTaskKind::SquadSupport, outpost));
        LookIn(times);
        const auto answers = Does(request::GS_FIELD_OUTPOST_DESTROY_REQ{.OutpostID = outpost});
        ASSERT_TRUE(answers);
        // The answers to the request itself have to name the base as host already. The look at the
        // host twenty seconds later shows that nothing has changed it back.
        EXPECT_EQ(HostToldIn(*answers), base);
        LookIn(2);
        EXPECT_EQ(HostOfTheFirst(), base);
    }
}

// An outpost that is never built gives its iron back in two cases: when the march to it is called
// back, and when no march is sent at all.
TEST_F(GameRulesOfField, GiveUpAnOutpostThatNobodyGoesToBuild) {
    // Loads all assets anew at each call, so it can be compared before and after an act.
    const auto iron = [this] { return Assets()[static_cast<int>(EnumResourcePoint::Iron)]; };
    const std::int64_t before = iron();
    const ObjID outpost = Outpost();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::SquadSupport, outpost));
    EXPECT_LT(iron(), before);
    Wait(1);
    // The outpost's march is the only one he has, so it stands first in the list.
    ASSERT_TRUE(Does(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = OwnMarches()[0].first}));
    LookIn(1);
    EXPECT_EQ(iron(), before);
    EXPECT_FALSE(Does(request::GS_FIELD_OUTPOST_DESTROY_REQ{.OutpostID = outpost})) << "it is gone";
    // Nothing marches there this time, so the outpost has to vanish by itself. Seven rounds give
    // the server 70 seconds for that, and the iron must be back by then.
    Outpost();  // the connection breaks before the squads are sent
    LookIn(7);
    EXPECT_EQ(iron(), before);
}

// Calling squads back on their way leaves one horn, and calling them back from gathering must
// leave that one untouched.
TEST_F(GameRulesOfField, TakeAHornOnlyForSquadsThatMarch) {
    using enum EnumFieldTaskState;
    constexpr ObjID kHorn(EnumCategory::Item, 959'812, 959'812);
    // Marches to a field, waits for the given state, calls the squads back and counts the horns.
    // The 30 seconds at the end let the squad come home, so that the next call can send it again.
    const auto callBack = [&](EnumFieldTaskState from) {  // returns the horns that are left
        EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::IsleResource, 1, 1)));
        // Steps of one second keep the loop from passing over a short state. It reads the first
        // march each time, so the state has to come before the march is over and leaves the list.
        for (Wait(1); OwnMarches()[0].second != from; Wait(1)) Does(request::GS_USER_PING_REQ{});
        EXPECT_TRUE(Does(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = OwnMarches()[0].first}));
        LookIn(3);
        return Held(kHorn);
    };
    EXPECT_EQ(callBack(GoToTarget), 1);
    EXPECT_EQ(callBack(CollectResource), 1);
}

// 290 food comes from one trip, and the notices to the player and the reports must agree on it.
TEST_F(GameRulesOfField, BringWhatSquadsCanCarryFromAField) {
    // Lets 50 seconds pass and keeps the last amount of food told in that time. It returns 0 if no
    // notice names food, which can't be told apart from an empty store.
    const auto food = [this] {  // the last amount that the server has told
        std::int64_t amount = 0;
        for (int i = 0; i < 5; ++i) {
            Wait(10);
            const auto answers = Does(request::GS_USER_PING_REQ{});
            for (const peer::Answer& answer : *answers) {
                // A ping's answers hold other notices as well, whose bytes must not be opened as
                // an asset update.
                if (answer.protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) continue;
                for (const auto& asset : Open<proto::GS_BASE_ASSET_UPDATE_NFY>(answer.message)->Assets()) {
                    if (asset.KIND() == static_cast<std::int64_t>(EnumResourcePoint::Food)) amount = asset.Value();
                }
            }
        }
        return amount;
    };
    // The scout goes first so that there is news of the food to read. Without any, food() would
    // give 0 and the comparison below would have no true starting amount.
    ASSERT_TRUE(Marches(EnumFieldTaskKind::Scout));
    const std::int64_t before = food();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::IsleResource, 1, 1)));
    // The 50 seconds inside food() cover the way there, the gathering and the way back.
    EXPECT_EQ(food(), before + 290);

    // Adds up the reports in freshly loaded data, so after the request to clear them the sum falls
    // to 0 instead of staying at 290.
    const auto reports = [this] {  // what was gathered, by all unread reports
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        std::int64_t gathered = 0;
        for (const auto& content : Open<proto::INFO_BASE>(data)->FirstContents())
            gathered += Open<proto::INFO_COLLECT_REPORT_DESC>(content.Description())->Collected();
        return gathered;
    };
    EXPECT_EQ(reports(), 290);
    Does(request::GS_FIRST_CONTENTS_REPORT_CLEAR_REQ{});
    EXPECT_EQ(reports(), 0);
}

// The rewards are looked up after Come(), so the report has to be kept and not just told once.
TEST_F(GameRulesOfField, ReportWhatTheFirstVictoryOverAMonsterBrings) {
    LeadSoldiers();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1)));
    LookIn(3);
    Come();
    const auto data = Data(eLoaderGroup::ENUM::Etc);
    const auto* const hunt =
        Open<proto::INFO_FIRST_CONTENT_DESC>(Open<proto::INFO_BASE>(data)->FirstContents()[0].Description());
    // A set is enough here, since only the presence of the 500 food is checked, not the order or
    // what else was brought.
    std::set<ObjID> brought;
    for (const auto& thing : hunt->AccRewards()) brought.insert(ObjID(thing));
    EXPECT_TRUE(brought.contains(ObjID(EnumCategory::Resource, EnumResourcePoint::Food, 500)));
}

// The same order is refused before the raiders are beaten and accepted after it. Nothing else is
// ordered in between, so the victory must be what makes the difference.
TEST_F(GameRulesOfField, LetHimFightAColossusOnceHeHasBeatenRaiders) {
    const ObjID raiders(EnumCategory::Monster, 3, 3), colossus(EnumCategory::Monster, 4, 4);
    for (int i = 0; i < 3; ++i) Train(100);
    LeadSoldiers();
    EXPECT_FALSE(Sends(EnumFieldTaskKind::Move, colossus));
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, raiders));
    // 60 seconds cover the march, the fight and the way home, as the same squad is to go out
    // again.
    LookIn(6);
    EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, colossus));
}

// Ten attacks on a player pay in full. The eleventh is still accepted, but brings no iron, no
// career points and no plunder in its report.
TEST_F(GameRulesOfField, RewardAttacksOnPlayersForPointsAlone) {
    Train(100);
    LeadSoldiers();
    // Returns what one attack has changed: the iron, the career points and the number of plunders
    // in the last report. The first two are differences, so earlier rounds don't count.
    const auto earns = [this] {
        const auto has = [this](EnumResourcePoint kind) { return Assets()[static_cast<int>(kind)]; };
        const std::int64_t iron = has(EnumResourcePoint::Iron), career = has(EnumResourcePoint::RankExperiencePoint);
        EXPECT_TRUE(Marches(EnumFieldTaskKind::Move));
        LookIn(3);  // so that all is over before Nora takes her revenge
        const auto page = Does(request::GS_MAIL_INFO_REQ{.Category = static_cast<int>(EnumMailCategory::Report)});
        const auto& reports = Open<proto::GS_MAIL_INFO_ACK>(page->front().message)->Mail();
        return std::tuple(has(EnumResourcePoint::Iron) - iron, has(EnumResourcePoint::RankExperiencePoint) - career,
                          reports[reports.size() - 1].Plunders().size());
    };
    // Each round has to bring 200 iron, 10 career points and one plunder. The counter is printed
    // on failure, to show how many points were left.
    for (int points = 10; points > 0; --points) EXPECT_EQ(earns(), std::tuple(200, 10, 1u)) << points;
    EXPECT_EQ(earns(), std::tuple(0, 0, 0u));
}

// Squad 1 and squad 2 are out at the same time, with a scout besides. Each fight must bring its
// own spoils, and neither may block the other.
TEST_F(GameRulesOfField, LetEachSquadMarchByItself) {
    using enum EnumFieldTaskKind;
    // The monster's number serves as both its kind and its level. The result is empty if the
    // server refuses.
    const auto attack = [this](int monster, int squad) {
        return Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, monster, monster),
                                                      .Type = static_cast<int>(Move),
                                                      .Squads = {ObjID(EnumCategory::Squad, 0, squad)}});
    };
    // Takes the amount of iron from the answer to a harvest, or 0 if iron isn't named there.
    const auto iron = [this] {
        const auto answers = Does(request::GS_BUILDING_HARVEST_REQ{});
        for (const auto& asset : Open<proto::GS_BUILDING_HARVEST_ACK>(answers->front().message)->Asset()) {
            if (asset.KIND() == static_cast<int>(EnumResourcePoint::Iron)) return std::int64_t{asset.Value()};
        }
        return std::int64_t{0};
    };
    LeadSoldiers();
    const std::int64_t before = iron();
    ASSERT_TRUE(attack(3, 1));
    EXPECT_FALSE(attack(1, 1)) << "it is out already";
    EXPECT_TRUE(attack(1, 2));
    EXPECT_TRUE(Marches(Scout));
    LookIn(1);
    // The marches are still out here, so they have to go on across Come().
    Come();
    LookIn(8);
    // The two fights bring 900 + 300 = 1200 together; if one were lost, the sum would show it.
    EXPECT_EQ(iron(), before + 900 + 300);
    // The scout's report is the only one: fights with monsters leave no letter in this category.
    EXPECT_EQ(Mails(EnumMailCategory::Report), std::vector{EnumMail::ScoutUser});
    EXPECT_TRUE(attack(1, 1));
}

TEST_F(GameRulesOfField, TellOfEachVictoryButOfNoneWithoutAFight) {
    // Sends squad 1 and gathers the notices of finished battles. An empty list means that no fight
    // took place, while the order itself must be accepted in any case.
    const auto victories = [this](EnumFieldTaskRally rally) {  // for each one, whether it was the first over its kind
        const bool isGone = Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, 1, 1),
                                                                   .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                                   .RallyType = static_cast<int>(rally),
                                                                   .Squads = {ObjID(EnumCategory::Squad, 0, 1)},
                                                                   .RallyWaitTime = 1})
                                .has_value();
        // An ASSERT can't stand here, because it returns without a value and this lambda has one
        // to return.
        EXPECT_TRUE(isGone);
        std::vector<bool> told;
        // 40 rounds are 400 seconds, longer than the five minutes after which a joint attack sets
        // out by itself.
        for (int i = 0; i < 40; ++i) {
            Wait(10);
            const auto answers = Does(request::GS_USER_PING_REQ{});
            for (const auto& answer : *answers) {
                if (answer.protocol != ePACKET_ID::GS_BATTLE_FINISH_NFY) continue;
                const auto& result = *Open<proto::GS_BATTLE_FINISH_NFY>(answer.message)->BattleResult();
                // The battle must have been won by his own side, or the notice would not be a
                // victory.
                EXPECT_EQ(result.WinSide(), result.TeamSide());
                told.push_back(result.IsFirstKill());
            }
        }
        return told;
    };
    LeadSoldiers();
    using enum EnumFieldTaskRally;
    EXPECT_EQ(victories(RallyLeader), std::vector<bool>()) << "nobody has come along";
    EXPECT_EQ(victories(Single), std::vector{true});
    EXPECT_EQ(victories(Single), std::vector{false});
}

// Two joint attacks on one monster wait side by side. The request may start only the one it names,
// and the other leaves when its five minutes are over.
TEST_F(GameRulesOfField, StartTheJointAttackThatHeNamesAndTheOtherInItsTime) {
    JoinGuild();
    LeadSoldiers();
    for (const int squad : {1, 2}) {
        ASSERT_TRUE(
            Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, 1, 1),
                                                   .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                   .RallyType = static_cast<int>(EnumFieldTaskRally::RallyLeader),
                                                   .Squads = {ObjID(EnumCategory::Squad, 0, squad)},
                                                   .RallyWaitTime = 1}));
        LookIn(1);  // a friend comes
    }
    // A march that is no longer in the list counts as finished, so a lost one fails the comparison
    // instead of matching by chance.
    const auto stateOf = [this](const ObjID& march) {
        for (const auto& [id, state] : OwnMarches()) {
            if (id == march) return state;
        }
        return EnumFieldTaskState::Finish;
    };
    // Marches are numbered from 1 in the order in which they are sent. Another march before these
    // two would shift both numbers.
    const ObjID first(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 1),
        second(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 2);
    EXPECT_TRUE(Does(request::GS_FIELD_TASK_RALLY_START_REQ{.FieldTaskID = first}));
    EXPECT_EQ(stateOf(first), EnumFieldTaskState::GoToTarget);
    EXPECT_EQ(stateOf(second), EnumFieldTaskState::WaitRally);
    Wait(5 * 60);
    // The loaded state is read only after a ping, as in the other tests that wait.
    Does(request::GS_USER_PING_REQ{});
    EXPECT_EQ(stateOf(second), EnumFieldTaskState::GoToTarget);
}

// A hideout stays at its place however often it is asked for, until it is destroyed.
TEST_F(GameRulesOfField, KeepAHideoutWhereHeHasFoundIt) {
    // Asks for a hideout of a kind and returns its place. Asking again for a kind that exists must
    // give the old place, so the call serves to look it up as well.
    const auto find = [this](int kind = 1) {
        const auto found = Does(request::GS_EXPLORE_MONSTER_CREATE_REQ{.KIND = kind});
        const auto& lair = *Open<proto::GS_EXPLORE_MONSTER_CREATE_ACK>(found->front().message)->Pawns().begin();
        return std::pair(lair.PosX(), lair.PosY());
    };
    const auto place = find();
    EXPECT_NE(find(2), place) << "a touch would open only one of them";
    Come();
    const auto started = Does(request::GS_BASE_GAMESTART_REQ{});
    EXPECT_EQ(std::ranges::count(*started, ePACKET_ID::GS_EXPLORE_MONSTER_UPDATE_NFY, &peer::Answer::protocol), 1);
    EXPECT_EQ(find(), place);
    // A kind that doesn't exist is refused and creates nothing.
    EXPECT_FALSE(Does(request::GS_EXPLORE_MONSTER_CREATE_REQ{.KIND = 99}));
    const ObjID lair(EnumCategory::IsleExploreMonster, 1, 1);
    EXPECT_TRUE(Does(request::GS_EXPLORE_MONSTER_DESTROY_REQ{.ID = lair}));
    // The second request must fail, as the first has already removed the hideout.
    EXPECT_FALSE(Does(request::GS_EXPLORE_MONSTER_DESTROY_REQ{.ID = lair}));
    Come();
    const auto later = Does(request::GS_BASE_GAMESTART_REQ{});
    const auto told = std::ranges::find(*later, ePACKET_ID::GS_EXPLORE_MONSTER_UPDATE_NFY, &peer::Answer::protocol);
    // Stops the test here, because the next line reads through `told`, which must not be the end.
    ASSERT_NE(told, later->end());
    EXPECT_EQ(Open<proto::GS_EXPLORE_MONSTER_UPDATE_NFY>(told->message)->Pawns().size(), 2u) << "one of them is gone";
}

// A move to a taken place is accepted, but ends somewhere else.
TEST_F(GameRulesOfField, LetNobodySettleWhereSomebodyElseLives) {
    const auto placeOf = [this](const ObjID& id) {
        const auto answers = Does(request::GS_FIELD_OBJECT_DETAIL_REQ{.GameObjIDs = {id}});
        const auto& object = Open<proto::GS_FIELD_OBJECT_DETAIL_ACK>(answers->front().message)->GameObjects()[0];
        return std::pair(object.Pos_X(), object.Pos_Y());
    };
    // Returns where he really lives after the move, not where he asked to go. The base is found
    // through the host of the first squad.
    const auto moves = [&](const std::pair<int, int>& place) {
        EXPECT_TRUE(Does(request::GS_FIELD_TASK_ISLE_MOVE_REQ{.TargetX = place.first, .TargetY = place.second}));
        return placeOf(HostOfTheFirst());
    };
    const ObjID friends(EnumCategory::IsleUser, 1, peer::kBen), mammoth(EnumCategory::Monster, 7, 7);
    // He settles before he joins the guild, so Ben's base must not be put on the place that he has
    // taken.
    const auto first = moves({116, 79});
    JoinGuild();
    EXPECT_NE(placeOf(friends), first);
    for (const ObjID& there : {friends, mammoth}) EXPECT_NE(moves(placeOf(there)), placeOf(there));
}

// Losses are counted in two ways, from the soldiers that are left and from the dead in the report,
// and both must come to the same sum.
TEST_F(GameRulesOfField, CostSoldiersInDefeatsAndInNarrowWins) {
    // Ten points of battle power stand for one soldier, so 70 points less are 7 soldiers lost.
    const auto total = [this] { return Assets()[static_cast<int>(EnumResourcePoint::BattlePowerUnit)] / 10; };
    constexpr int kThreeFights = 1;  // a row of COMMON_FIELD_BUILDING_INFO
    // Empties squad 2 and puts the given number of riflemen into squad 1, then fights once or,
    // with kThreeFights, three times. The total is taken after the squads are set and again 30
    // seconds later, so it shows the losses of this march alone.
    const auto losses = [&](int soldiers, int fights = 0) {
        Does(request::GS_SQUAD_AUTO_REQ{.RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 2)},
                                                           {.SquadID = ObjID(EnumCategory::Squad, 0, 1),
                                                            .SquadUnits = {kRifleman.ModValue1(soldiers)}}}});
        const std::int64_t before = total();
        EXPECT_TRUE(Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, 3, 3),
                                                           .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                           .Squads = {ObjID(EnumCategory::Squad, 0, 1)},
                                                           .RelayActionKIND = fights}));
        LookIn(3);
        return before - total();
    };
    Train(100);
    // The values in braces are worked out from left to right, which matters as each fight changes
    // the army. 30 soldiers lose 7, 40 lose 4, three fights in a row cost 4 + 3 + 3, and 60 lose
    // none.
    EXPECT_EQ((std::vector{losses(30), losses(40), losses(40, kThreeFights), losses(60)}),
              (std::vector<std::int64_t>{7, 4, 4 + 3 + 3, 0}));
    const auto data = Data(eLoaderGroup::ENUM::Etc);
    std::int64_t told = 0;
    for (const ObjID dead :
         Open<proto::INFO_FIRST_CONTENT_DESC>(Open<proto::INFO_BASE>(data)->FirstContents()[0].Description())
             ->UnitDead())
        told += dead.Value1();
    // The report adds up over all the marches: 7 + 4 + 10 = 21, and nothing for the last.
    EXPECT_EQ(told, 7 + 4 + 10);
}

}  // namespace
}  // namespace game

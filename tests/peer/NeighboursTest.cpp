// Tests the player's neighbours: Nora, who takes revenge, and a friend who calls him to joint attacks.
#include <map>

#include "core/Enums.h"
#include "net/messages/LoaderGroup.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_BASE.h"
#include "net/proto/INFO_MISSILE.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_FIELD.h"
#include "net/request/GS_FIRST.h"
#include "net/request/GS_GUILD.h"
#include "net/request/GS_INVEN.h"
#include "net/request/GS_SQUAD.h"
#include "net/request/GS_USER.h"
#include "peer/Answer.h"
#include "peer/GameRules.h"
#include "peer/People.h"
#include "peer/field/Revenge.h"
#include "peer/field/Siege.h"

namespace game {
namespace {

// Fixture that lets the player provoke Nora and look at what follows. The tests tell the outcome
// of her attack by the player's iron: 200 more if his defenders win, 200 less if they lose, and no
// change if there was no fight.
struct Revenge : GameRules {
    std::int64_t Iron() { return Assets()[static_cast<int>(EnumResourcePoint::Iron)]; }
    // Reads the marches in freshly loaded data and takes one of whatever kind for hers. The
    // player's own marches stand in the same list, so the answer means Nora only while his squads
    // are at home.
    bool IsComing() {
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        return !Open<proto::INFO_BASE>(data)->FieldTask().empty();
    }
    // Each plunder starts with a check that nobody is marching, so neither Nora nor a squad of his
    // own may be under way when this is called. The looks after each order give the squad time to
    // come home before the next check; without them the second lap would fail.
    void PlunderTwice() {  // Nora leaves 100 seconds later, and arrives after another 300
        LeadSoldiers();
        for (int times = 2; times > 0; --times) {
            EXPECT_FALSE(IsComing());
            EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::IsleOutpost, 1, 1)));
            LookIn(3);
        }
    }
};

// Works on peer::Revenge alone, with times in milliseconds. The attack has become due ten minutes
// after two plunders, but Rest() takes its place, and the same moment must then not count as one
// at which somebody is wary.
TEST(NorasRevenge, LeavesNobodyWaryIfATruceHasKeptNoraAtHome) {
    constexpr std::int64_t kLater = 10 * 60 * 1'000;
    peer::Revenge revenge;
    revenge.Suffer(2, 0);
    ASSERT_TRUE(revenge.Due(kLater));
    revenge.Rest();
    EXPECT_FALSE(revenge.IsWary(kLater));
}

// Plays seven cases in one running game. Mails, iron and losses pile up from case to case, so each
// is measured against values read just before the attack, and a day passes first because Nora
// comes only once a day.
TEST_F(Revenge, ComesOnceADayToWhoPlundersTwice) {
    enum Deed { Stays, UsesShield, Moves, GathersEarly, GathersLate };
    struct Case {
        const char* name;
        int defenders;
        Deed deed;
        bool hasClosed;
        int iron, fallen;
    };
    // Ten units of battle power stand for one soldier here, so two fallen soldiers show as 20
    // units less.
    const auto total = [this] { return Assets()[static_cast<int>(EnumResourcePoint::BattlePowerUnit)] / 10; };
    const auto mails = [this] {
        return std::tuple(Mails(EnumMailCategory::Message).size(), Mails(EnumMailCategory::Report).size(),
                          Mails(EnumMailCategory::Notice).size());
    };
    const auto gathers = [this] {
        EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::IsleResource, 1, 1)));
    };
    for (const Case& c : {Case{"all at home", 60, Stays, false, 200, 0},
                          {"too few", 8, Stays, false, -200, 2},
                          {"a shield", 8, UsesShield, false, 0, 0},
                          {"the game is closed", 8, Stays, true, -200, 2},
                          {"closed before they were home", 60, GathersEarly, true, 200, 0},
                          {"still out", 60, GathersLate, true, -200, 0},
                          {"has moved", 8, Moves, false, 0, 0}}) {
        SCOPED_TRACE(c.name);
        Wait(24 * 60 * 60);
        PlunderTwice();
        // Squad 2 is registered without units and squad 1 with the exact number of defenders, so
        // the case alone decides the fight: 60 win without a loss, while 8 lose two of their
        // number and 200 iron.
        Does(request::GS_SQUAD_AUTO_REQ{
            .RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 2)},
                               {.SquadID = ObjID(EnumCategory::Squad, 0, 1),
                                .SquadUnits = {ObjID(EnumCategory::Soldier, 1, c.defenders)}}}});
        // The baselines are read before the early gathering starts, so that whatever happens from
        // here on counts towards the case.
        const std::int64_t before = Iron(), soldiers = total();
        const auto [letters, reports, notices] = mails();
        if (c.deed == GathersEarly) gathers();
        // 120 seconds lie between Nora's departure at 100 and her arrival at 400, so her march
        // must be visible now. If the game is closed, this look is left out and the attack has to
        // be made up for later.
        if (!c.hasClosed) {
            Wait(2 * 60);
            EXPECT_TRUE(IsComing());
        }
        // Shield and move are both used while she is already marching. Each is accepted, and each
        // must still turn the fight away, which the expected iron of 0 shows.
        if (c.deed == UsesShield) EXPECT_TRUE(Does(request::GS_INVEN_USE_SHIELD_REQ{.ItemKIND = 958'502}));
        if (c.deed == Moves) EXPECT_TRUE(Does(request::GS_FIELD_TASK_ISLE_MOVE_REQ{.TargetX = 120, .TargetY = 82}));
        // Sent out at 395 seconds, the gatherers can't be back when Nora arrives five seconds
        // later. The base is then empty: iron is lost, but no soldier falls. Those sent at once
        // are home again by then, and win.
        if (c.deed == GathersLate) {
            Wait(395);
            gathers();
        }
        // With the game open, 120 + 300 = 420 seconds have passed, just beyond her arrival at 400.
        // With it closed, 20 minutes cover the arrival and the way home.
        Wait(c.hasClosed ? 20 * 60 : 5 * 60);
        Come();
        EXPECT_EQ(Iron() - before, c.iron);
        EXPECT_EQ(soldiers - total(), c.fallen);
        const bool isFight = c.iron != 0;
        // One letter comes in every case. A fight adds a report and no notice; an attack that
        // finds nobody to fight adds a notice and no report.
        EXPECT_EQ(mails(), std::tuple(letters + 1, reports + (isFight ? 1 : 0), notices + (isFight ? 0 : 1)));
        // The squads must be at home again before the second round, since PlunderTwice() expects
        // an empty list of marches. Two minutes after it Nora would be on her way, if she came a
        // second time that day.
        Wait(10 * 60);
        Does(request::GS_USER_PING_REQ{});
        LookIn(3);
        PlunderTwice();
        Wait(2 * 60);
        EXPECT_FALSE(IsComing()) << "twice a day";
    }
}

// Both laps use the 8 defenders that lose when alone, so the result depends on the friend's squad:
// 200 iron won if it stays, 200 lost if it is sent home. The order to send it home is refused
// while nobody is there, accepted after 180 seconds, and the fight is over by 480.
TEST_F(Revenge, IsHarderWhereAFriendHelps) {
    const request::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_REQ sendHome;
    for (const bool isHelped : {true, false}) {
        JoinGuild();
        Wait(24 * 60 * 60);
        PlunderTwice();
        Does(request::GS_SQUAD_AUTO_REQ{.RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 2)},
                                                           {.SquadID = ObjID(EnumCategory::Squad, 0, 1),
                                                            .SquadUnits = {ObjID(EnumCategory::Soldier, 1, 8)}}}});
        const std::int64_t before = Iron();
        EXPECT_FALSE(Does(sendHome)) << "nobody is there";
        Wait(3 * 60);
        if (!isHelped) EXPECT_TRUE(Does(sendHome));
        Wait(5 * 60);
        Come();
        EXPECT_EQ(Iron() - before, isHelped ? 200 : -200);
        Wait(10 * 60);
        LookIn(1);
    }
}

// Guards whom he has sent to the siege tower must not count as defenders of his base, whether the
// game is closed during their march or after they have arrived. When the siege ends before Nora
// arrives, they must count again.
TEST_F(Revenge, MeetsNobodyWhoIsOnGuardElsewhere) {
    struct Case {
        const char* name;
        int leaves;  // seconds after the plunders; Nora arrives after 400
        bool isThere;
        int iron;
    };
    Train(59);
    constexpr int kDay = 24 * 60 * 60, kSiege = 7 * kDay, kBeforeItsEnd = 270;
    for (const Case& c : {Case{"closed while they were on their way", 300, false, -200},
                          {"closed while they were there", 150, true, -200},
                          {"closed while they were there, but the siege has ended", 150, true, 200}}) {
        SCOPED_TRACE(c.name);
        // The losing cases start a day later. The winning one starts 270 seconds before the
        // seventh day is over: the guards leave at about 150, the siege ends at about 270, and
        // Nora arrives at 400, which leaves them time to come home.
        Wait(c.iron < 0 ? kDay : kSiege - Seconds() - kBeforeItsEnd);
        PlunderTwice();
        Does(request::GS_SQUAD_AUTO_REQ{.RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 2)}}});
        const std::int64_t before = Iron();
        Wait(c.leaves);
        EXPECT_TRUE(Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, peer::kOldGuard)}))
            << "too late for friends to help";
        EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, peer::Siege::kTower, EnumFieldTaskRally::RallyMember));
        if (c.isThere) LookIn(2);
        // Whatever the hour of leaving, the two waits add up to 402 seconds, two more than Nora
        // needs: 300 + 102 or 150 + 252.
        Wait(402 - c.leaves);
        Come();
        EXPECT_EQ(Iron() - before, c.iron);
        LookIn(1);
        // Leaving the guild frees the guards, which the order against a monster then proves. It
        // also lets the next lap join the guild anew.
        EXPECT_TRUE(Does(request::GS_GUILD_QUIT_REQ{}));
        LookIn(2);
        EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1))) << "they have come home";
        Wait(10 * 60);
        LookIn(3);
    }
}

// Missiles are fired when a base is attacked, at most one for each attack, and the reports must
// name the right victim and his losses. They must also stay the same when the player comes back,
// and vanish when he clears them.
TEST_F(Revenge, IsAnsweredByMissilesOfBothSides) {
    const auto reads = [this] {  // for each player who was hit: the soldiers that each missile has cost him
        std::map<std::int64_t, std::vector<std::uint64_t>> strikes;
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        for (const auto& content : Open<proto::INFO_BASE>(data)->FirstContents()) {
            // The first contents hold entries of other categories too, whose descriptions aren't
            // missile reports and must not be opened as such.
            if (ObjID(static_cast<std::uint64_t>(content.ContentID())).Category() != EnumCategory::Missile) continue;
            const Nested<proto::INFO_MISSILE_REPORT_DESC> strike(content.Description());
            for (const auto& shot : strike->MissileAttacks()) {
                // An attack that damaged no unit still adds a 0, so the length of the list is the
                // number of shots. Otherwise Value1 of the first damaged unit is the number of
                // soldiers lost.
                strikes[strike->TargetUserID()].push_back(
                    shot.DamagedUnits().empty() ? 0 : ObjID(shot.DamagedUnits()[0]).Value1());
            }
        }
        return strikes;
    };
    using Strikes = std::map<std::int64_t, std::vector<std::uint64_t>>;
    constexpr std::int64_t kNora = 1, kMe = 1001;
    const auto build = [this](int missiles) {
        EXPECT_TRUE(Does(request::GS_BUILDING_PRODUCT_REQ{
            .BuildingID = ObjID(EnumCategory::Building, eBuildingKind::MISSILE_CENTER, eBuildingKind::MISSILE_CENTER),
            .ProductID = static_cast<std::int64_t>(ObjID(EnumCategory::Missile, 939'001).ContentID()),
            .ProductCount = missiles}));
    };
    PlunderTwice();
    build(2);
    const auto attacks = [this] {
        EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::IsleUser, 1, kNora)));
        LookIn(3);
    };
    attacks();
    EXPECT_EQ(reads(), Strikes()) << "she isn't wary yet";
    const std::size_t letters = Mails(EnumMailCategory::Notice).size();
    // 420 seconds take the game past Nora's arrival at 400, so her attack has met his missile. He
    // has built two, but just one may be gone.
    Wait(7 * 60);
    // The extra parentheses are needed: the preprocessor doesn't group by braces and would split
    // the macro's arguments at the comma inside Strikes.
    EXPECT_EQ(reads(), (Strikes{{kNora, {5}}})) << "one at a time";
    EXPECT_EQ(Mails(EnumMailCategory::Notice).size(), letters + 1);
    const std::int64_t power = Assets()[static_cast<int>(EnumResourcePoint::BattlePowerUnit)];
    attacks();
    EXPECT_EQ(reads(), (Strikes{{kNora, {5}}, {kMe, {5}}}));
    EXPECT_EQ(Mails(EnumMailCategory::Notice).size(), letters + 2);
    Come();
    EXPECT_EQ(reads(), (Strikes{{kNora, {5}}, {kMe, {5}}}));
    // Five soldiers lost to her missile are 50 units of power. The comparison leaves room for
    // more, since the fight itself may cost him some.
    EXPECT_LE(Assets()[static_cast<int>(EnumResourcePoint::BattlePowerUnit)], power - 50);
    // The missile's number is 0 here: the request clears the reports of the whole category, his
    // and hers.
    Does(request::GS_FIRST_CONTENTS_REPORT_CLEAR_REQ{
        .ContentID = static_cast<std::int64_t>(ObjID(EnumCategory::Missile, 0).ContentID())});
    EXPECT_EQ(reads(), Strikes());
}

// Nora's attack was due some 400 seconds after the plunders, while he was away. Its report must
// still reach him after eight days, though those of his two plunders are gone.
TEST_F(Revenge, IsStillToldToWhoWasAwayForAWeek) {
    PlunderTwice();
    Wait(8 * 24 * 60 * 60);
    Come();
    EXPECT_EQ(Mails(EnumMailCategory::Report).size(), 1) << "that of her attack; his own have ended";
}

// The attack at 400 seconds has changed his iron before he gives the order at 420. The answer must
// carry the amount after both the attack and the cost of the outpost.
TEST_F(Revenge, TellsTheIronThatIsLeftAfterAnOrder) {
    PlunderTwice();
    Wait(7 * 60);
    const auto answers = Does(request::GS_FIELD_CREATE_OUTPOST_REQ{.PosX = 124, .PosY = 76, .Name = "Plum"});
    ASSERT_TRUE(answers);
    std::int64_t told = 0;
    for (const auto& [protocol, message] : *answers) {
        if (protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) continue;
        for (const auto& asset : Open<proto::GS_BASE_ASSET_UPDATE_NFY>(message)->Assets()) {
            // Later updates overwrite earlier ones, because the last amount told is the one that
            // he goes on seeing.
            if (asset.KIND() == static_cast<int>(EnumResourcePoint::Iron)) told = asset.Value();
        }
    }
    EXPECT_EQ(told, Iron());
}

// Adds a guild to the fixture above, so that Ben can call the player to a joint attack. Soldiers
// and guild are ready before each test, and the tests count their waiting time from this meeting.
struct FriendsAttack : Revenge {
    FriendsAttack() {
        LeadSoldiers();
        JoinGuild();
    }
    // Besides the state it stores the march's ID in m_march, for a request that follows. If the
    // user has no march, m_march keeps its old value, so it belongs to the last call that found
    // one.
    std::optional<EnumFieldTaskState> March(std::int64_t user) {  // the user's last march; none: he is at home
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        std::optional<EnumFieldTaskState> state;
        for (const auto& march : Open<proto::INFO_BASE>(data)->FieldTask()) {
            if (march.OwnerID()->DatabaseID() != user) continue;
            state = static_cast<EnumFieldTaskState>(march.State());
            m_march = ObjID(march.GameObjID());
        }
        return state;
    }
    // Returns false without a request unless Ben's squads are gathering. Otherwise it joins with
    // squad 1 and checks that the same request is refused the second time. Afterwards m_march
    // holds Ben's march, not the player's.
    bool Joins() {
        if (March(peer::kBen) != EnumFieldTaskState::WaitRally) return false;
        const request::GS_FIELD_TASK_RALLY_JOIN_REQ join{.LeaderFieldTaskID = m_march,
                                                         .Squads = {ObjID(EnumCategory::Squad, 0, 1)}};
        const bool isDone = Does(join).has_value();
        EXPECT_FALSE(Does(join)) << "he takes part already";
        return isDone;
    }
    ObjID m_march;
};

TEST_F(FriendsAttack, IsWonWithThePlayer) {
    LookIn(17);
    EXPECT_FALSE(Joins()) << "so soon after they have met";
    LookIn(2);
    ASSERT_TRUE(Joins());
    EXPECT_TRUE(Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, 1, 1),
                                                       .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                       .RallyType = static_cast<int>(EnumFieldTaskRally::RallyLeader),
                                                       .Squads = {ObjID(EnumCategory::Squad, 0, 2)},
                                                       .RallyWaitTime = 4}))
        << "he may call others, too";
    LookIn(1);
    Come();
    // Read after the game has been opened again and before the fight, so that the prize of 1,200
    // must arrive later and just once.
    const std::int64_t before = Iron();
    LookIn(4);
    // This look also puts the player's own march into m_march. Without it the cancel below would
    // name Ben's, which Joins() has left there.
    EXPECT_EQ(March(1001), EnumFieldTaskState::WaitRally);
    EXPECT_TRUE(Does(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = m_march}));
    LookIn(1);
    EXPECT_EQ(March(1001), std::nullopt);
    EXPECT_EQ(March(peer::kBen), std::nullopt);
    EXPECT_EQ(Iron(), before + 1'200);
    EXPECT_EQ(Mails(EnumMailCategory::Report), std::vector<EnumMail>());
    LookIn(6 * 60);
    EXPECT_FALSE(Joins()) << "he calls only a few times a day";
    Wait(5 * 60 * 60);
    EXPECT_TRUE(Joins());
}

// The player calls his squad back twice, first on its way and then at the meeting place. Both
// times it comes home, but only the first is followed by another try. Ben goes on waiting without
// him, and in the end gives up.
TEST_F(FriendsAttack, IsGivenUpWithoutHim) {
    Wait(4 * 60);
    ASSERT_TRUE(Joins());
    Wait(1);
    ASSERT_EQ(March(1001), EnumFieldTaskState::GoToRallyPoint);
    EXPECT_TRUE(Does(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = m_march}));
    LookIn(1);
    EXPECT_EQ(March(1001), std::nullopt);
    EXPECT_TRUE(Joins()) << "he may have called them back by mistake";
    Wait(3);
    IsTold({});
    ASSERT_EQ(March(1001), EnumFieldTaskState::WaitRally);
    EXPECT_TRUE(Does(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = m_march}));
    LookIn(1);
    EXPECT_EQ(March(1001), std::nullopt);
    EXPECT_EQ(March(peer::kBen), EnumFieldTaskState::WaitRally);
    Wait(10 * 60);
    const auto news = Does(request::GS_USER_PING_REQ{});
    EXPECT_EQ(std::ranges::count(*news, ePACKET_ID::GS_FIELD_TASK_UPDATE_NFY, &peer::Answer::protocol), 1)
        << "he doesn't leave alone";
    Come();
    EXPECT_EQ(March(peer::kBen), std::nullopt);
}

TEST_F(FriendsAttack, ComesFromABaseThatHeMayDefend) {
    const ObjID base = HostOfTheFirst(), friends(EnumCategory::IsleUser, 1, peer::kBen);
    EXPECT_FALSE(Sends(EnumFieldTaskKind::Move, friends)) << "nobody attacks his friends";
    const auto helpers = [&] {  // how many squads; negative: they are on their way
        // Squads on their way count as negative and those that have arrived as positive. The one
        // squad sent here gives -1 and then 1; two in different states would cancel each other
        // out.
        const auto answers = Does(request::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ{.GameObjID = friends});
        int count = 0;
        for (const auto& each :
             Open<proto::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK>(answers->front().message)->Members())
            count += (each.EndTime() > 0 ? -1 : 1) * static_cast<int>(each.SquadDatas().size());
        return count;
    };
    const request::GS_INVEN_USE_SHIELD_REQ shield{.ItemKIND = 958'502};
    EXPECT_TRUE(Does(shield));
    ASSERT_TRUE(Sends(EnumFieldTaskKind::SquadSupport, friends));
    EXPECT_TRUE(Does(shield)) << "only attacks break it, and forbid another one";
    EXPECT_EQ(helpers(), -1);
    LookIn(1);
    EXPECT_EQ(helpers(), 1);
    const auto left = Does(request::GS_GUILD_QUIT_REQ{});
    ASSERT_TRUE(left);
    // Leaving the guild while his squad is with a friend must send the phone back to the host of
    // his own base.
    EXPECT_EQ(HostToldIn(*left), base) << "he would never see them again";
    EXPECT_FALSE(Sends(EnumFieldTaskKind::SquadSupport, friends));
}

// Squad 1 joins Ben at 120 seconds, when Nora has already left, and it holds the 60 soldiers who
// win at home. The 200 iron show that they were back by 400; the 1,200 of a joint attack aren't
// among them.
TEST_F(FriendsAttack, IsOverBeforeNoraComes) {
    PlunderTwice();
    Does(request::GS_SQUAD_AUTO_REQ{
        .RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 2)},
                           {.SquadID = ObjID(EnumCategory::Squad, 0, 1), .SquadUnits = {kRifleman.ModValue1(60)}}}});
    Wait(2 * 60);
    ASSERT_TRUE(Joins());
    const std::int64_t before = Iron();
    Wait(20 * 60);
    Come();
    EXPECT_EQ(Iron(), before + 200) << "they were there to defend his base";
}

TEST_F(FriendsAttack, GoesOnWhenOthersJoinTheGuild) {
    ASSERT_TRUE(Does(request::GS_GUILD_INVITE_SEND_REQ{.InviteUserID = ObjID(EnumCategory::User, 0, peer::kKim)}));
    Wait(4 * 60);
    const std::int64_t before = Iron();
    ASSERT_TRUE(Joins());
    Does(request::GS_USER_PING_REQ{});  // Kim joins while the squads gather
    LookIn(10);
    EXPECT_EQ(Iron(), before + 1'200);
}

// Quitting one second after joining turns his squad round at once and takes Ben's march out of his
// sight. The squad must still get home after the game has been opened again.
TEST_F(FriendsAttack, GoesOnWithoutWhoLeavesTheGuild) {
    Wait(4 * 60);
    ASSERT_TRUE(Joins());
    Wait(1);
    ASSERT_TRUE(Does(request::GS_GUILD_QUIT_REQ{}));
    EXPECT_EQ(March(1001), EnumFieldTaskState::ComebackHome);
    EXPECT_EQ(March(peer::kBen), std::nullopt);
    Come();
    LookIn(1);
    EXPECT_EQ(March(1001), std::nullopt);
}

}  // namespace
}  // namespace game

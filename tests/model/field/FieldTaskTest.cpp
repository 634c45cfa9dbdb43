/*
 * Checks marches on the field and the container that holds them. The first tests set up a
 * FieldTaskObj by hand and look at its progress, position and speed. The others send serialized
 * records through FieldTaskContainer::Upsert, then read the parsed marches back by ID, target or
 * owner, or by their place in the queue for a battle. The last one judges marches against the
 * player's own ID, base and guild, so User must be filled before the records are checked.
 */
#include <gtest/gtest.h>

#include "core/time/GameTimer.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Log.h"
#include "model/User.h"
#include "model/field/BattleLists.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using enum EnumFieldTaskState;
using Kind = EnumFieldTaskKind;

// The number becomes the database ID, which is what Numbers prints, while the kind sits where
// other IDs have their content kind.
ObjID March(int number, Kind kind = Kind::Move) {
    return ObjID(EnumCategory::FieldTask, kind, number);
}

TEST(FieldTaskMovement, FollowsTheClockAndItsSpeedups) {
    // BeginTime keeps its initial value, which acts as 0 here: at 2500 of 10000 a quarter of the
    // way is done.
    FieldTaskObj march(March(1));
    march.EndTime = 10000;
    EXPECT_EQ(march.CalcProgressRateAtTime(0), 0);
    EXPECT_DOUBLE_EQ(march.CalcProgressRateAtTime(2500), 0.25);
    EXPECT_EQ(march.CalcProgressRateAtTime(10000), 1);

    // From the speedup at 4000 on, the remaining 0.8 of the way is spread over the 6000 left until
    // the end. At 7000 that gives 0.2 + 0.8 * 3000 / 6000 = 0.6.
    march.AccelHistories = {{.Time = 4000, .Amount = 2000}};
    EXPECT_EQ(march.CalcProgressRateAtTime(2000), 0);
    EXPECT_DOUBLE_EQ(march.CalcProgressRateAtTime(4000), 0.2);
    EXPECT_DOUBLE_EQ(march.CalcProgressRateAtTime(7000), 0.6);
    EXPECT_FLOAT_EQ(march.GetLineVelocity(), 0.2f);
    march.AccelHistories.push_back({.Time = 9000, .Amount = 9000});  // leaves no time for the march
    EXPECT_EQ(march.CalcProgressRateAtTime(9999), 0);
    // A march without any duration has progress 0, where a plain division would be by zero.
    march.EndTime = 0;
    EXPECT_EQ(march.CalcProgressRateAtTime(0), 0);
}

TEST(FieldTaskMovement, StandsOnItsWay) {
    FieldTaskObj march(March(1));
    // CalcProgressPos takes the time from GameTimer itself, so the march is laid around the
    // present: 300 of its 1000 milliseconds are gone.
    const std::int64_t now = GameTimer::Now().count();
    march.BeginTime = now - 300, march.EndTime = now + 700;
    // Without a path there is no position to give, and (-1, 0, 0) marks that.
    EXPECT_EQ(march.CalcProgressPos(), engine::Vec3(-1, 0, 0));
    // The path is 10 long, so at 0.3 of the time x is 0.5 + 3 = 3.5. A millisecond moves the march
    // by 0.01, more than the tolerance below, so the test needs GameTimer to stand still
    // meanwhile.
    march.Paths = {{0.5f, 0.5f}, {10.5f, 0.5f}};
    march.FieldTaskState = GoToTarget;
    EXPECT_NEAR(march.CalcProgressPos().x, 3.5, 0.001);
    EXPECT_NEAR(march.CalcVelocity(), 10, 0.01);
    // On the way home the same path is walked from its end: 10.5 - 3 = 7.5.
    march.FieldTaskState = ComebackHome;
    EXPECT_NEAR(march.CalcProgressPos().x, 7.5, 0.001);
    // A march waiting for battle reports a small fixed speed instead of one worked out from path
    // and time.
    march.FieldTaskState = ReadyBattle;
    EXPECT_EQ(march.CalcVelocity(), 0.1f);
    // The direction is then taken from the point before: from (0, 0) to (1, 5) z is 5 / sqrt(26),
    // about 0.98. The last step alone would give 0.
    march.Paths = {{0, 0}, {0, 5}, {1, 5}};  // the last step is too short to give a direction
    EXPECT_NEAR(march.GetAttackTargetCenterPosDir().dir.z, 0.98, 0.01);
}

// Gives each test a new Field and a player 7 in guild 50, whose base also has the number 7.
struct FieldTasks : testing::Test {
    const ObjID me{EnumCategory::User, 0, 7}, base{EnumCategory::IsleUser, 0, 7}, other{EnumCategory::IsleUser, 0, 8};
    // The comma operator drops the old Field before the container of the new one is bound.
    // Destroying Field during a test would leave this reference dangling.
    FieldTaskContainer& marches = (Field::DestroyInstance(), Field::FieldTaskContainer());

    FieldTasks() {
        User::DestroyInstance();
        User::UserBaseData().MyObjID = me;
        User::Instance().IsleObjID = base;
        User::Instance().GuildID = ObjID(EnumCategory::Guild, 0, 50);
    }
    // Both singletons outlive the fixture, so they are cleared for whichever test runs next.
    ~FieldTasks() override {
        Field::DestroyInstance();
        User::DestroyInstance();
    }
    // Fills in what a test leaves out: an empty path, and GoToTarget for a state of 0. The
    // description travels as bytes nested within the record, so it is serialized first.
    void Send(answer::INFO_FIELD_TASK record, const answer::INFO_FIELD_TASK_BASE_CLIENT& description = {}) {
        if (!record.Path.Get()) record.Path = answer::INFO_PATH{};
        record.Description = ToBytes(description);
        if (record.State == 0) record.State = GoToTarget;
        const auto bytes = ToBytes(record);
        marches.Upsert(*Nested<proto::INFO_FIELD_TASK>(bytes));
    }
    // Joins the numbers in the order of the given list, with a space after each, so two marches
    // read "1 2 " and an empty list gives "".
    static std::string Numbers(const FieldTaskContainer::Tasks& tasks) {
        std::string numbers;
        for (const auto& task : tasks) numbers += std::to_string(task->MyObjID.DatabaseID()) + " ";
        return numbers;
    }
};

TEST_F(FieldTasks, ReadWhatTheirKindTells) {
    LoadSample<COMMON_MONSTER_INFO>(R"(
        [TABLE]
        KIND  Name  Level  Type
        4     BEAR  7      2)");
    // Holds every part at once, so the test can see that a march takes over just the parts that
    // belong to its kind of target.
    const answer::INFO_FIELD_TASK_BASE_CLIENT description{
        .Attacker = {{.GuildID = ObjID(EnumCategory::Guild, 0, 50), .Name = "Ann"}},
        .RallyInfo = {{.MemberIDs = {me}, .LeaderFieldTaskID = March(9)}},
        .ResourceInfo = {{.ResourceType = 5}},
        .BattleResult = 1,
        .RelayActionInfo = {{.CurRelayCount = 1, .MaxRelayAction = 3}}};
    struct Case {
        const char* name;
        Kind kind;
        ObjID target;
        EnumFieldTaskRally rally;
        EnumDescType type;
    };
    // Two guild buildings differ by their kind alone: 6 counts as a resource, 4 as a user. The
    // last case shows that RallyMember doesn't make a rally of a march of kind Usual.
    const Case cases[] = {
        {"a monster", Kind::Move, ObjID(EnumCategory::Monster, 4), {}, EnumDescType::Monster},
        {"gold", Kind::Move, ObjID(EnumCategory::IsleResource, 5), {}, EnumDescType::Resource},
        {"a guild's oil", Kind::Move, ObjID(EnumCategory::GuildBuilding, 6), {}, EnumDescType::Resource},
        {"a guild's wall", Kind::Move, ObjID(EnumCategory::GuildBuilding, 4), {}, EnumDescType::User},
        {"a city", Kind::City, ObjID(EnumCategory::City, 4), {}, EnumDescType::None},
        {"a rally", Kind::Move, other, EnumFieldTaskRally::RallyMember, EnumDescType::Rally},
        {"nothing special", Kind::Usual, other, EnumFieldTaskRally::RallyMember, EnumDescType::None},
    };
    // The container keeps the marches of earlier cases, so each case needs a number of its own.
    int number = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const ObjID id = March(++number, c.kind);
        Send({.GameObjID = id, .RallyType = c.rally, .DefenderID = c.target}, description);
        const auto march = marches.GetData(id);
        EXPECT_EQ(march->GetTaskDescType(), c.type);
        EXPECT_EQ(march->Attacker.Name, "Ann");
        EXPECT_EQ(march->ResourceInfo.IsEmpty(), c.type != EnumDescType::Resource);
        EXPECT_EQ(march->RallyInfo.MemberIds.size(), c.type == EnumDescType::Rally ? 1u : 0u);
        EXPECT_EQ(march->IsEngageable(), c.type == EnumDescType::Monster);
        // The attacker's guild 50 is also the player's, which makes each of these marches an
        // ally's.
        EXPECT_TRUE(march->IsAllyTask());
    }
}

TEST_F(FieldTasks, KnowTheirWayAndTroops) {
    answer::INFO_SQUAD soldiers{.Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 3)}}};
    // Two entries of the same soldier, whose counts add up to 11 in the squad.
    soldiers.Units = {{.ContentID = ObjID(EnumCategory::Soldier, 2).ContentID(), .Count = 5},
                      {.ContentID = ObjID(EnumCategory::Soldier, 2).ContentID(), .Count = 6}};
    answer::INFO_SQUAD leaderless = soldiers;
    leaderless.Heroes.clear();
    Send({.GameObjID = March(1),
          .Path = answer::INFO_PATH{.PathBegin = answer::INFO_FLOAT_POINT{.X = 1}, .Paths = {{.X = 10, .Y = 20}}},
          .AttackerSquads = {{}, soldiers, leaderless}});
    const auto march = marches.GetData(March(1));
    // The begin is taken over as it is, while the cell (10, 20) moves by half a cell to its
    // centre. The record sets no further point, yet the path closes with (0, 0).
    EXPECT_EQ(march->Paths, (std::vector<engine::Vec2>{{1, 0}, {10.5f, 20.5f}, {0, 0}}));
    // An assertion rather than an expectation, because the squads are indexed next. Dropping the
    // empty squad moves the others up by one.
    ASSERT_EQ(march->AttkSquads.size(), 2u);  // the first squad has no units
    // The main hero comes from the first squad that is kept; a squad without heroes has hero 0.
    EXPECT_TRUE(march->MainHero == 3 && march->AttkSquads[0].cnt == 11 && march->AttkSquads[1].hero == 0);
}

TEST_F(FieldTasks, AreFoundByWhoAndWhereto) {
    Send({.GameObjID = March(1), .OwnerID = me, .AttackerID = base, .DefenderID = other});
    // March 2 first heads for the player's base. Sending it again with another target must move it
    // in the lookup by target, so nothing may be left under base.
    Send({.GameObjID = March(2), .OwnerID = me, .DefenderID = base});
    Send({.GameObjID = ObjID(EnumCategory::Monster, 2, 3), .DefenderID = other});  // not a march
    Send({.GameObjID = March(2), .OwnerID = me, .DefenderID = other});
    EXPECT_EQ(Numbers(marches.GetDataByTargetID(other)), "1 2 ");
    EXPECT_EQ(Numbers(marches.GetDataByTargetID(base)), "");
    EXPECT_EQ(Numbers(marches.GetMyData()), "1 2 ");
    // A march that arrives as finished leaves the container's lists.
    Send({.GameObjID = March(1), .OwnerID = me, .State = Finish, .DefenderID = other});
    // The target can also be given by its bare number; 8 is that of other.
    EXPECT_EQ(Numbers(marches.GetDataByTargetID(8u)), "2 ");
}

TEST_F(FieldTasks, WaitForTheirTurnToFight) {
    // A march outside a rally gets March(0) as its leader, a number that none of the marches here
    // has.
    const auto send = [&](int number, int end, EnumFieldTaskRally rally = {}, int leader = 0) {
        Send(
            {.GameObjID = March(number), .RallyType = rally, .State = ReadyBattle, .DefenderID = other, .EndTime = end},
            {.RallyInfo = {{.LeaderFieldTaskID = March(leader)}}});
    };
    send(1, 300);
    send(2, 100, EnumFieldTaskRally::RallyLeader, 2);
    send(3, 150, EnumFieldTaskRally::RallyMember, 2);
    send(4, 200);
    // Turns a missing place into -1, so that all results fit in one vector of numbers.
    const auto place = [&](int number, bool checkLeader = false) {
        return marches.GetReadyBattleNumber(March(number), checkLeader).value_or(-1);
    };
    // By end time the queue is 2 (100), 4 (200), 1 (300). Member 3 takes no place of its own but
    // shares that of its leader, so 4 is second and not third. March 5 doesn't exist, and member 3
    // has no place when the leader is checked.
    EXPECT_EQ(std::vector({place(1), place(2), place(3), place(4), place(5), place(3, true)}),
              (std::vector{3, 1, 1, 2, -1, -1}));
}

TEST_F(FieldTasks, StandInTheListsOfThePlayersBattles) {
    // This resource field belongs to the player, which the march record alone can't tell. The
    // object must be in the container before a march to it is judged.
    const ObjID stranger(EnumCategory::User, 0, 8), mine(EnumCategory::IsleResource, 1, 5);
    const auto taken = ToBytes(answer::INFO_GAMEOBJECT{.GameObjID = mine, .OwnerID = me});
    Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(taken));
    struct Case {
        const char* name;
        Kind kind;
        ObjID owner, from, to;
        EnumFieldTaskState state;
        std::int64_t attackingGuild;
        std::vector<UserBattle> lists;
    };
    using enum UserBattle;
    // The player's guild is 50, so attackers of guild 60 are enemies and those of guild 50 are
    // not. Marches that go home, head for a resource field or run between strangers stand in no
    // list, not even when the field is the player's.
    const Case cases[] = {
        {"an attack", Kind::Move, stranger, other, base, GoToTarget, 60, {AttackToMe}},
        {"by one's own guild", Kind::Move, stranger, other, base, GoToTarget, 50, {}},
        {"that goes home", Kind::Move, stranger, other, base, ComebackHome, 60, {}},
        {"a scout", Kind::Scout, stranger, other, base, GoToTarget, 0, {ScoutToMe}},
        {"help", Kind::SquadSupport, stranger, other, base, GoToTarget, 0, {SupportToMe}},
        {"one's own scout", Kind::Scout, me, base, other, GoToTarget, 0, {ScoutFromMe}},
        {"one's own attack", Kind::Move, me, base, other, ReadyBattle, 50, {AttackFromMe}},
        {"gathering", Kind::Move, me, base, ObjID(EnumCategory::IsleResource, 1), GoToTarget, 50, {}},
        {"where one gathers", Kind::Move, stranger, other, mine, GoToTarget, 60, {}},
        {"others' war", Kind::Move, stranger, other, other, GoToTarget, 60, {}},
    };
    int number = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const ObjID id = March(++number, c.kind);
        Send({.GameObjID = id,
              .OwnerID = c.owner,
              .State = c.state,
              .AttackerID = c.from,
              .DefenderID = c.to,
              .PosTarget = answer::INFO_POINT{.X = 5}},
             {.Attacker = {{.GuildID = ObjID(EnumCategory::Guild, 0, c.attackingGuild)}}});
        std::vector<UserBattle> lists;
        // Tries the lists one by one, so a march that also turned up in a wrong list would fail
        // its case.
        for (const UserBattle list : {RallyJoinToMe, SupportToMe, ScoutToMe, AttackToMe, InvaderEvent, ScoutFromMe,
                                      AttackFromMe, AttackToGuildBuilding}) {
            if (Util::IsForUserBattle(list, *marches.GetData(id))) lists.push_back(list);
        }
        EXPECT_EQ(lists, c.lists);
    }
    // All marches of the cases are in the container by now, and just the first is an attack on the
    // player.
    EXPECT_EQ(Numbers(Util::GetUserBattleList(AttackToMe)), "1 ");
}

}  // namespace
}  // namespace game

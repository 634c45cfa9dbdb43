#include "core/jobs/Held.h"
#include "events/BattleEvents.h"
#include "events/ClientEvents.h"
#include "events/jobs/HeroJobs.h"
#include "events/jobs/SubSequentJobManager.h"
#include "handlers/OnRecvHandle.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/answer/INFO_BATTLE.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/GS_DISTRICT.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/INFO_BATTLE.h"
#include "requests/Battles.h"
#include "ui/messages/MessageBox.h"
#include "world/battle/BattleEnd.h"
#include "world/battle/BattleFixture.h"
#include "world/battle/WBattleObjContainer.h"

namespace game {
namespace {
using enum EnumBattle;

struct Battles : BattleFixture {
    // Stays in use after StandIn::Restart, which therefore has to renew this same object and not
    // put another in its place.
    StandIn::Battle& library = StandIn::Instance();
};

TEST_F(Battles, AreFoughtAndToldToTheServer) {
    Login();
    StageManager::ChangeStage<InGame>();
    // Takes the whole way once: the request goes out, and what the server answers changes the
    // stage. Enter skips this and hands the battle's data to the stage itself.
    ASSERT_TRUE(SendHandle::SendGS_BATTLE_ENTER_REQ(march, false));
    ASSERT_TRUE(Until([] { return StageManager::IsCurrentStage(StageType::StageBattle); }));
    Pass(1.5);
    // The order counts. Destroying comes first even though this test has had no battle yet, and
    // the combat is created only after the manager and its data.
    EXPECT_EQ(library.calls, (std::vector<std::string>{"Battle_DestroyManager", "Battle_CreateManager",
                                                       "Battle_InitDataManager", "Battle_CreateCombat"}));
    EXPECT_EQ(BattleManager::CombatState(), EnumCombatState::Update);
    EXPECT_EQ(BattleManager::Info().PlayerID, player);
    EXPECT_EQ(BattleManager::GetPlayerTeamSide(), TeamSide::TEAM_SIDE_ATTACKER);

    // The library's orders reach the server unchanged.
    const std::uint8_t order[] = {1, 0, 255, 7};
    StandIn::SendOrder(march, 5, order, sizeof order);
    const auto* const sent = Asked<proto::GS_BATTLE_ORDER_REQ>();
    EXPECT_EQ(ObjID(sent->FieldWorkerID()), march);
    // The order contains a 0, which would end a text, and a 255, which a signed byte would show as
    // -1. Hence the length is passed along and each byte is compared as unsigned.
    EXPECT_TRUE(std::ranges::equal(sent->Data(), order, {}, [](auto byte) { return std::uint8_t(byte); }));

    // Long enough for the fight to be decided. Done then means that it is over but the stage still
    // waits for the server's answer to the finish request.
    Pass(22);
    EXPECT_EQ(BattleManager::CombatState(), EnumCombatState::Done);
    EXPECT_EQ(BattleManager::Info().WinTeamID, attackers);
    EXPECT_EQ(Asked<proto::GS_BATTLE_FINISH_REQ>()->CheckSum(), library.checkSum);

    // The server has no such battle.
    const IPACKET_ERROR error{.code = static_cast<std::int32_t>(proto::Error::E_BATTLE_CANT_FIND_BATTLE)};
    OnRecvHandle::Find(ePACKET_ID::GS_BATTLE_FINISH_ACK)(nullptr, &error);
    Pass(1);
    EXPECT_FALSE(StageManager::IsCurrentStage(StageType::StageBattle));
    EXPECT_FALSE(library.exists);
    EXPECT_EQ(BattleManager::GetCurrentMSTime(), 0);
    EXPECT_EQ(BattleManager::CombatState(), EnumCombatState::None);
    EXPECT_TRUE(BattleContainer::Instance().GetAllUnits().empty());
    EXPECT_EQ(frame().scale, 1);
    // Both come after the battle has been left. Either could ask for another stage change, and
    // Invalid shows that none is pending.
    BattleManager::ProcInputBattleExit({});                                 // the answer of a box that was still open
    OnRecvHandle::Find(ePACKET_ID::GS_BATTLE_FINISH_ACK)(nullptr, &error);  // a late answer
    EXPECT_EQ(StageManager::NextStage(), StageType::Invalid);

    std::vector<std::uint64_t> times;
    // Notes the library's clock at each step. If it ran on from the first fight, the first entry
    // would lie beyond the 500 checked below.
    library.onStep = [&] { times.push_back(library.time); };
    Enter(Data(CombatOf(BATTLE_MONSTER)));
    ASSERT_FALSE(times.empty());
    EXPECT_LT(times.front(), 500) << "the next battle has time of its own";
}

// The result tells how long the fight took, and some stars depend on that.
TEST_F(Battles, TakeNoTimeAfterTheirEnd) {
    Enter(Data(CombatOf(BATTLE_MONSTER)));
    // Goes in single steps of 0.05 seconds to catch the moment of GameOver, before the state moves
    // on to Done. 1000 steps are 50 seconds, so a fight without an end fails the checks below
    // instead of hanging the test.
    for (int steps = 0; steps < 1000 && BattleManager::CombatState() != EnumCombatState::GameOver; ++steps) Pass(0.05);
    const std::int64_t time = BattleManager::GetCurrentMSTime();
    EXPECT_GT(time, 0);
    Pass(3);
    EXPECT_EQ(BattleManager::CombatState(), EnumCombatState::Done);
    EXPECT_EQ(BattleManager::GetCurrentMSTime(), time);
}

// Stands for any job queued behind the hero's. The flag is static because the job is handed to the
// queue as a temporary, which leaves the test no object to ask; it has to be cleared before use.
struct LaterJob {
    static constexpr JobRule Rule{SubSequentPriority::HarborEvent};
    static inline bool hasRun;
    Routine Run() const {
        hasRun = true;
        co_return;
    }
};
// Drives the queue once a frame, as jobs move on only when Update is called.
struct JobHost : Component {
    void update() override { SubSequentJobManager::Update(*this); }
};
// A job may lead home from a battle, and only there a hero can be shown whose pieces are complete.
TEST_F(Battles, LetJobsGoOnBeforeANewHeroIsShown) {
    LaterJob::hasRun = false;
    Enter(Data(CombatOf(BATTLE_MONSTER)));
    (new SceneObject("host"))->add<JobHost>();
    // Pushed first on purpose: it can't run during a battle, and the queue has to get past it to
    // LaterJob.
    SubSequentJobManager::Push(SubSequentJob_GetHeroPieceHundred{});
    SubSequentJobManager::Push(LaterJob{});
    Pass(0.1);
    EXPECT_TRUE(LaterJob::hasRun);
    // The hero's job is still waiting and would otherwise be left to the next test.
    SubSequentJobManager::Reset();
}

TEST_F(Battles, BeginOnceTheServerIsThere) {
    StandIn::Instance().onStep = [] {};
    // Has to come before Enter, which would otherwise log in by itself and set both flags to true
    // again.
    Login();
    RuntimeData::GameServerLogined = false;  // the connection was lost, and the player logs in again
    Enter(Data(CombatOf(EnumBattle::BATTLE_MONSTER)));
    Pass(4);
    EXPECT_FALSE(BattleManager::IsPlaying());
    RuntimeData::GameServerLogined = true;
    // The flags are tried one at a time: the login is back, but GameStarted alone is enough to
    // hold the battle up. Only with both does it begin, within 0.1 seconds.
    RuntimeData::NetDataStateInfo.GameStarted = false;  // the player's data is loading
    Pass(0.1);
    EXPECT_FALSE(BattleManager::IsPlaying());
    RuntimeData::NetDataStateInfo.GameStarted = true;
    Pass(0.1);
    EXPECT_TRUE(BattleManager::IsPlaying());
}

// Each kind of battle ends with a request of its own, or with none.
TEST_F(Battles, EndAsTheirKindDoes) {
    struct Case {
        const char* name;
        ObjID combat;
        ePACKET_ID asked;            // ID_HTTP: no request
        bool staysUntilTold = true;  // until the server answers
    };
    // The second argument of CombatOf matters: 1 turns an explore battle into its tutorial, and a
    // BATTLE_TEST with 10 is reported to the server while one without it isn't.
    const Case cases[] = {
        {"a field battle", CombatOf(BATTLE_PVP), ePACKET_ID::GS_BATTLE_FINISH_REQ},
        {"a district", CombatOf(BATTLE_DISTRICT), ePACKET_ID::GS_DISTRICT_BATTLE_COMPLETE_REQ, false},
        {"an explore battle", CombatOf(BATTLE_EXPLORE), ePACKET_ID::GS_BATTLE_FINISH_REQ},
        {"its tutorial", CombatOf(BATTLE_EXPLORE, 1), ePACKET_ID::GS_EXPLORE_TUTORIAL_BATTLE_COMPLETE_REQ},
        {"a trial on the server", CombatOf(BATTLE_TEST, 10), ePACKET_ID::GS_BATTLE_FINISH_REQ},
        {"a trial", CombatOf(BATTLE_TEST), ePACKET_ID::ID_HTTP, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        StandIn::Restart();
        StageManager::ChangeStage<InGame>();
        Pass(1);
        Enter(Data(c.combat));
        Pass(26);
        // Done is a battle that has ended and waits for its answer; None is one whose stage has
        // already been left.
        EXPECT_EQ(BattleManager::CombatState(), c.staysUntilTold ? EnumCombatState::Done : EnumCombatState::None);
        SendHandle::SendGS_SERVER_LIST_REQ();  // once this arrives, all earlier requests have arrived, too
        // Lives outside the lambda because TakeRequests empties the list: what one poll has seen
        // is gone in the next. If no request with BATTLE in its name turns up, ID_HTTP remains,
        // which is what the plain trial expects.
        ePACKET_ID asked = ePACKET_ID::ID_HTTP;
        EXPECT_TRUE(Until([&] {
            bool last = false;
            for (const auto& request : server.TakeRequests()) {  // a short battle may end while it is being entered
                if (EnumText(request.protocol).find("BATTLE") != std::string::npos) asked = request.protocol;
                last = last || request.protocol == ePACKET_ID::GS_SERVER_LIST_REQ;
            }
            return last;
        }));
        EXPECT_EQ(asked, c.asked);
    }
}

TEST_F(Battles, EndAsTheServerHasDecidedHoweverManySquadsFight) {
    constexpr double kCost = 0.75;  // what an even fight costs the winner
    // Sets up and plays one battle. The first squad is the sample's own hero, the rest go into
    // others: 3 squads make hero 21, then 22 with soldier 32 and 23 with soldier 33. These members
    // have to be set before Data is called, which makes the battle from them.
    const auto fight = [&](int squads, bool usesSkills) {
        std::vector<ObjID> heroes;
        others.clear();
        for (int number = 0; number < squads; ++number) {
            heroes.emplace_back(EnumCategory::Hero, 1, 21 + number);
            if (number > 0) others.push_back({heroes.back(), ObjID(EnumCategory::Soldier, 1, 31 + number)});
        }
        hero = heroes[0];
        CostWinner(kCost);
        StandIn::Restart();
        Enter(Data(CombatOf(BATTLE_MONSTER)));
        // Each hero strikes the same enemy once the fight has begun. That must change neither the
        // winner nor, beyond the tolerance, what he has left.
        for (const ObjID& each : heroes) {
            const Vec3 there(40, 0, 20);
            if (usesSkills)
                BattleAPI::Battle_Command_SkillHero(&BattleManager::Info().CombatID, &each, &enemy, 1, &there, &there,
                                                    1);
        }
        Pass(26);
    };
    for (const int squads : {1, 3, 5}) {
        for (const bool usesSkills : {false, true}) {
            SCOPED_TRACE(std::to_string(squads) + (usesSkills ? " squads with skills" : " squads"));
            // Has to be read while the battle's stage is still there, since leaving it empties the
            // container.
            const auto left = [](TeamSide side) { return BattleContainer::Instance().GetTeamHealthPercent(side); };
            isHopeless = false;
            fight(squads, usesSkills);
            EXPECT_EQ(BattleManager::Info().WinTeamID, attackers);
            // An even fight that costs 0.75 leaves 100 * 0.25 = 25 percent, so 22 to 28 pass. For
            // the defenders below the range is wider, 19 to 31.
            EXPECT_NEAR(left(TeamSide::TEAM_SIDE_ATTACKER), 100 * (1 - kCost), 3);
            // The same squads fight again, but now the defenders are to win.
            isHopeless = true;
            fight(squads, usesSkills);
            EXPECT_EQ(BattleManager::Info().WinTeamID, defenders);
            EXPECT_NEAR(left(TeamSide::TEAM_SIDE_DEFENDER), 100 * (1 - kCost), 6);
        }
    }
}

TEST_F(Battles, AreRefusedWhenTheyCantBeFought) {
    struct Case {
        const char* name;
        std::function<void(request::INFO_COMBAT_BATTLE_DATA&)> spoil;
    };
    // Each of the first four spoils one thing in data that is otherwise accepted: the fixture's
    // table knows only map 1 in version 1, for instance. The last leaves the data alone and lets
    // the library refuse.
    const Case cases[] = {
        {"an older battle engine", [](auto& combat) { combat.BattleEngineVersion = 2; }},
        {"another map", [](auto& combat) { combat.BattleMapFileVersion = 7; }},
        {"an unknown map", [](auto& combat) { combat.CombatID = ObjID(EnumCategory::Combat, 5); }},
        {"without the player", [](auto& combat) { combat.Attacker.clear(); }},
        {"the library doesn't want it", [](auto&) { StandIn::Instance().refuses = true; }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        StandIn::Restart();
        auto combat = Data(CombatOf(BATTLE_MONSTER));
        c.spoil(combat);
        StageManager::ChangeStage<InGame>();
        Pass(1);
        Enter(combat);
        EXPECT_FALSE(StageManager::IsCurrentStage(StageType::StageBattle));
        // The library must be left without a battle even when it was the one to refuse.
        EXPECT_FALSE(library.exists);
    }
}

// A tutorial or a window may leave the battle as soon as it hears of something.
TEST_F(Battles, CanBeLeftFromInsideACallback) {
    // A stage of the test's own, so that the cast below can tell that this change went through and
    // wasn't replaced by another on leaving the battle.
    struct Elsewhere : Stage {
        Elsewhere() : Stage({.IsInGame = true}) {}
    };
    // A pointer to a member runs the same test for two moments: during the library's creation of
    // the battle and during a step.
    for (auto StandIn::Battle::*const moment : {&StandIn::Battle::onBegin, &StandIn::Battle::onStep}) {
        SCOPED_TRACE(moment == &StandIn::Battle::onBegin ? "while it is created" : "in a step");
        StandIn::Restart();
        StageManager::ChangeStage<InGame>();
        Pass(1);
        bool wasThere = false;
        library.*moment = [&] {
            StageManager::ChangeStage<Elsewhere>();
            // Read right after the change was asked for, while the library is still inside its own
            // call. The battle may be destroyed only after that call has returned, so it has to
            // exist here and be gone later.
            wasThere = library.exists;
        };
        Enter(Data(CombatOf(BATTLE_MONSTER)));
        Pass(1);
        EXPECT_TRUE(wasThere);
        EXPECT_FALSE(library.exists);
        EXPECT_TRUE(dynamic_cast<Elsewhere*>(StageManager::Current()));
        // After the callback returns, the library may go on with others of the same call. They
        // must not fill the containers again for a battle that has been left.
        EXPECT_TRUE(BattleContainer::Instance().GetAllUnits().empty()) << "it went on telling";
        EXPECT_FALSE(WBattleObjContainer::FindBattleObject(enemy));
    }
}

TEST_F(Battles, PauseForEachReasonAndGoOnAtTheChosenSpeed) {
    // No battle is entered. The combat's ID is enough to tell its kind, and the kind decides
    // whether the speed can be changed.
    BattleManager::Instance().Info().CombatID = CombatOf(BATTLE_MONSTER);
    EXPECT_EQ(BattleManager::CirculateTimeScale(), 2);
    using enum EnumBattlePause;
    BattleManager::SetPauseBattle(true, PAUSE_SKILL);
    BattleManager::SetPauseBattle(true, PAUSE_TUTORIAL);
    // Reasons are kept apart: ending one leaves the time at 0 while another lasts. After the last
    // one the chosen 2 comes back, not 1.
    BattleManager::SetPauseBattle(false, PAUSE_SKILL);
    EXPECT_EQ(frame().scale, 0);
    BattleManager::SetPauseBattle(false, PAUSE_TUTORIAL);
    EXPECT_EQ(frame().scale, 2);
    {
        // Pauses for as long as it is in scope, so the end of the block lets the time run again.
        const Held held{Hold::Battle};  // a tutorial may begin before the fight
        EXPECT_EQ(frame().scale, 0);
    }
    EXPECT_EQ(frame().scale, 2);
    BattleManager::SetPauseBattle(true, PAUSE_MSGBOX);
    EXPECT_TRUE(MessageBox::Exists()) << "he is asked whether he leaves";
    MessageBox::RemoveAll();
    BattleManager::SetPauseBattle(false, PAUSE_MSGBOX);
    EXPECT_EQ(BattleManager::CirculateTimeScale(), 3);
    // 3 is the maximum, so the next step starts over at the minimum.
    EXPECT_EQ(BattleManager::CirculateTimeScale(), 1);
    BattleManager::Info().CombatID = CombatOf(BATTLE_PVP);
    EXPECT_EQ(BattleManager::CirculateTimeScale(), 1) << "not in this kind of battle";
}

// Each callback of the library works at any time, and none fails.
TEST_F(Battles, TakeEachCallbackAtAnyTime) {
    const auto callAll = [] {
        std::vector<std::string> names;
// Notes the callback's name and calls it with a default value for each parameter, null for
// pointers and 0 for numbers. The types are taken from the function itself, so a new callback
// needs no arguments written here.
#define CALLBACK(name, ...) \
    names.push_back(#name); \
    [&]<class R, class... A>(R (*call)(A...)) { call(std::remove_cvref_t<A>()...); }(StandIn::name);
// The list sorts its callbacks into three sorts; here they are called alike.
#define IGNORED(name, answer, ...) CALLBACK(name)
#define NOTICE(name, ...) CALLBACK(name)
#include "world/battle/BattleCallbacks.def"
#undef CALLBACK
#undef IGNORED
#undef NOTICE
        for (const std::string& line : takeLog()) {  // a callback that fails is logged by its name
            const std::string who = line.substr(0, line.find(": "));
            // A line without a colon and space is compared as a whole, because substr then gets
            // npos.
            EXPECT_EQ(std::ranges::count(names, who), 0) << line;
        }
        return names.size();
    };
    // First without a battle, then during one and after it was stopped. The count keeps the test
    // from passing on an empty list, and it has to change along with the list.
    EXPECT_EQ(callAll(), 58U);
    Enter(Data(CombatOf(BATTLE_MONSTER)));
    callAll();
    BattleManager::StopBattle();
    callAll();
}

TEST(BattleWinners, AreTheirSidesPlayers) {
    const ObjID attacker(EnumCategory::User, 0, 1), defender(EnumCategory::User, 0, 2), other(EnumCategory::User, 0, 3);
    // Side 1 is the attackers, side 2 the defenders. A user on neither side hasn't won, whichever
    // side did.
    for (const int side : {1, 2}) {
        const Nested<proto::INFO_BATTLE_RESULT_DATA> result(
            ToBytes(answer::INFO_BATTLE_RESULT_DATA{.WinSide = side,
                                                    .Attacker = {answer::INFO_RESULT_TROOP_DATA{.UserID = attacker}},
                                                    .Defender = {answer::INFO_RESULT_TROOP_DATA{.UserID = defender}}}));
        EXPECT_EQ(BattleEnd::IsWinner(attacker, *result), side == 1);
        EXPECT_EQ(BattleEnd::IsWinner(defender, *result), side == 2);
        EXPECT_FALSE(BattleEnd::IsWinner(other, *result));
    }
}

}  // namespace
}  // namespace game

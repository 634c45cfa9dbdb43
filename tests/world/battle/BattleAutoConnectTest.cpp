#include "BattleFixture.h"
#include "app/StageManager.h"
#include "handlers/OnRecvHandle.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/missions/SuppressionContainer.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/GS_EXPLORE.h"
#include "terminal/phone/PhonePlugins.h"
#include "world/battle/BattleAutoConnect.h"

namespace game {
namespace {

using enum EnumBattle;

struct Reconnections : BattleFixture {
    static void SetLab(const ObjID& work) { User::ForgottenLabContainer().FieldTaskID = work; }
    static void SetExplore(const ObjID& work) { User::SuppressionContainer().FieldTaskID = work; }
    static void SetPvp(const ObjID& work) { GlobalPvpBattleManager::Instance().battleFieldTaskID = work; }
    // The manager is a single instance that would outlive the test and carry its task into the
    // next one.
    ~Reconnections() override { GlobalPvpBattleManager::DestroyInstance(); }
    // Requests for other protocols that come in while waiting are taken too, so they cannot be
    // asked for afterwards.
    bool IsAsked(ePACKET_ID wanted) {
        return Until([&] {
            const auto requests = server.TakeRequests();
            return std::ranges::any_of(requests, [&](const auto& each) { return each.protocol == wanted; });
        });
    }
};

TEST_F(Reconnections, LeaveBattlesThatTheServerFightsNoMore) {
    // A kind with a setter goes on while its task is the battle's march, and is left once that
    // task is empty. The kinds without one go on in either case.
    const struct {
        EnumBattle battle;
        void (*set)(const ObjID& work);
        bool alwaysGoesOn;
    } cases[] = {
        {BATTLE_FORGOTTON_LAB, &SetLab, false}, {BATTLE_EXPLORE, &SetExplore, false},
        {BATTLE_GLOBAL_PVP, &SetPvp, false},    {BATTLE_DISTRICT, nullptr, true},
        {BATTLE_TEST, nullptr, true},           {BATTLE_MONSTER, nullptr, true},  // without a march: for practice
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.battle));
        Enter(Data(CombatOf(BATTLE_MONSTER)));
        // Each round enters the same simple battle. Only the ID is exchanged, since that is what
        // tells Run the kind.
        BattleManager::Info().CombatID = CombatOf(c.battle);
        if (c.set) {
            c.set(march);
            BattleAutoConnect::Run();
            Pass(0.3);
            EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageBattle));
            c.set({});
        }
        BattleAutoConnect::Run();
        Pass(0.3);
        EXPECT_EQ(StageManager::IsCurrentStage(StageType::StageBattle), c.alwaysGoesOn);
    }
    // This kind stayed in the table above, where it had no march. With one that no longer exists
    // it has to be left.
    Enter(Data(CombatOf(BATTLE_MONSTER)));
    BattleManager::Info().FieldWorkID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Usual, 1);  // is gone
    BattleAutoConnect::Run();
    Pass(0.3);
    EXPECT_FALSE(StageManager::IsCurrentStage(StageType::StageBattle));
}

TEST_F(Reconnections, TakeNobodyOutOfAReplay) {
    Enter(Data(CombatOf(BATTLE_MONSTER)));
    BattleManager::Info().ReplayMode = EnumReplayMode::Normal;
    BattleAutoConnect::Run();
    Pass(0.3);
    EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageBattle));
}

TEST_F(Reconnections, TellTheServerTheOrdersAndTheEndThatItMayHaveMissed) {
    // With no answers, the client cannot know which orders have arrived and has to keep them.
    server.Faults().Add("silent:GS_BATTLE_ORDER_REQ");
    Enter(Data(CombatOf(BATTLE_EXPLORE)));
    SetExplore(march);
    const auto give = [&](int turn) {
        const std::uint8_t bytes[] = {1, 2};
        StandIn::SendOrder(march, turn, bytes, sizeof bytes);
    };
    give(4), give(5);
    for (const int turn : {4, 5}) EXPECT_EQ(Asked<proto::GS_BATTLE_ORDER_REQ>()->TurnFrame(), turn);
    // One answer settles the oldest order, 4, so 5 is the first that must be told again.
    OnRecvHandle::Find(ePACKET_ID::GS_BATTLE_ORDER_ACK)(nullptr, nullptr);  // the other answer is lost
    // Orders 6 and 7 are given while the login or the game's start is missing, one case for each
    // flag. They must be kept for later and not dropped.
    RuntimeData::GameServerLogined = false;
    give(6);
    RuntimeData::GameServerLogined = true;
    RuntimeData::NetDataStateInfo.GameStarted = false;
    give(7);
    // The battle ends while the game still counts as not started, so its end has to wait along
    // with the orders.
    Pass(26);
    EXPECT_EQ(BattleManager::CombatState(), EnumCombatState::Done);
    RuntimeData::NetDataStateInfo.GameStarted = true;
    BattleAutoConnect::Run();
    std::string told;
    // The requests may come in over several polls, so the text grows until the end is in it. An
    // order told twice would show up twice.
    Until([&] {
        for (const auto& request : server.TakeRequests()) {
            if (request.protocol == ePACKET_ID::GS_BATTLE_ORDER_REQ) {
                told += std::to_string(Open<proto::GS_BATTLE_ORDER_REQ>(request.message)->TurnFrame()) + ' ';
            }
            if (request.protocol == ePACKET_ID::GS_BATTLE_FINISH_REQ) told += "end";
        }
        return told.ends_with("end");
    });
    // The end comes last, after the orders that led to it.
    EXPECT_EQ(told, "5 6 7 end");
}

TEST_F(Reconnections, TellAnEndAgainThatTheServerMayNotHaveHeard) {
    const std::pair<ObjID, ePACKET_ID> ends[] = {
        {CombatOf(BATTLE_EXPLORE), ePACKET_ID::GS_BATTLE_FINISH_REQ},
        {CombatOf(BATTLE_EXPLORE, 1), ePACKET_ID::GS_EXPLORE_TUTORIAL_BATTLE_COMPLETE_REQ},  // the tutorial battle
    };
    for (const auto& [combat, end] : ends) {
        SCOPED_TRACE(EnumText(end));
        // Both rounds need a fresh start, or the first battle's open end could answer for the
        // second.
        StandIn::Restart();
        server.Faults().Add("silent:" + EnumText(end));
        StageManager::ChangeStage<InGame>();
        Pass(1);
        Enter(Data(combat));
        Pass(12);
        // The battle's own task is set as still being fought. Otherwise Run would leave the battle
        // and not tell its end again.
        SetExplore(BattleManager::Info().FieldWorkID);
        EXPECT_TRUE(IsAsked(end));
        BattleAutoConnect::Run();
        EXPECT_TRUE(IsAsked(end));
    }
}

TEST_F(Reconnections, TellAnEndAgainWhoseResultNeverComes) {
    server.Faults().Add("silent:GS_BATTLE_FINISH_REQ=2");
    Enter(Data(CombatOf(BATTLE_EXPLORE)));
    Pass(12);
    EXPECT_TRUE(IsAsked(ePACKET_ID::GS_BATTLE_FINISH_REQ));
    // Run is not called here: the wait alone must bring the end a second time.
    Pass(OpenRequests::kLongestWait);
    EXPECT_TRUE(IsAsked(ePACKET_ID::GS_BATTLE_FINISH_REQ));
}

TEST_F(Reconnections, LeadBackIntoTheBattleThatGoesOn) {
    Login();
    EnterGame();
    Pass(1);
    const ObjID lab(EnumCategory::FieldTask, 0, 1), explore(EnumCategory::FieldTask, 0, 2),
        pvp(EnumCategory::FieldTask, 0, 3);
    // Three battles are open at once, and the IDs differ in their last number, so the request
    // shows which one was chosen. The lab comes first, then the exploration.
    SetLab(lab), SetExplore(explore), SetPvp(pvp);
    EXPECT_TRUE(BattleAutoConnect::CanEnterBattle());
    BattleAutoConnect::Run();
    EXPECT_EQ(ObjID(Asked<proto::GS_BATTLE_ENTER_REQ>()->FieldWorkerID()), lab);
    SetLab({});
    // The other two tasks are still set, so this answer does not speak for them; Run goes on with
    // the exploration by another request.
    EXPECT_FALSE(BattleAutoConnect::CanEnterBattle());
    BattleAutoConnect::Run();
    EXPECT_TRUE(session.Requests().BlocksTouches()) << "else the player could pay for another battle";
    const auto* const goesOn = Asked<proto::GS_EXPLORE_BATTLE_CONTINUE_REQ>();
    EXPECT_EQ(ObjID(goesOn->FieldWorkerID()), explore);
    EXPECT_EQ(goesOn->BattleEnterInfo()->DataCrypto().size(), 20u);
}

TEST_F(Reconnections, LeadHomeWhenTheBattleIsRefused) {
    phone::InstallPlugins("");
    Login();
    SetLab(march);
    RuntimeData::NetDataStateInfo.GotUserContentsInfo = true;
    StageManager::ChangeStage(StageType::StageEnterGame);
    Pass(1);
    // The lab's task is still set, so the stage waits for its battle and does not lead on by
    // itself.
    EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageEnterGame)) << "the battle takes him on";
    LoadSample<COMMON_BATTLE_MAP_INFO>("[TABLE]\nKIND MapVersion\n1 2");  // the server fights on an older map
    Enter(Data(CombatOf(BATTLE_FORGOTTON_LAB)));
    // The battle's data does not fit the newer map, so the player must end up at home and not be
    // stuck in the entering stage.
    EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageTerritory));
}

}  // namespace
}  // namespace game

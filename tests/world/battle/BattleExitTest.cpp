#include "app/StageManager.h"
#include "core/GameFlow.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Test.h"
#include "engine/Threads.h"
#include "events/jobs/SubSequentJobManager.h"
#include "events/jobs/TerritoryJobs.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Receive.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/proto/GS_BATTLE.h"
#include "ui/MessageFixture.h"
#include "ui/messages/MessageBox.h"
#include "world/battle/BattleFixture.h"

namespace game {
namespace {
using enum EnumBattle;

struct BattleExits : BattleFixture, MessagePlace {
    // Waits first because a player can't tap while a request blocks touches. Pausing for
    // PAUSE_MSGBOX stops the time and also opens the question whether he leaves.
    void TapPause() {
        EXPECT_TRUE(Until([&] { return !session.Requests().BlocksTouches(); }));
        BattleManager::SetPauseBattle(true, EnumBattlePause::PAUSE_MSGBOX);
    }
    // Takes the requests away from the server, so a second call sees only what has come since the
    // first.
    bool HasCancelled() {
        letOthersRest();  // then the request has arrived
        return std::ranges::count(server.TakeRequests(), ePACKET_ID::GS_BATTLE_CANCEL_REQ,
                                  &peer::GameServer::Request::protocol) > 0;
    }
};

TEST_F(BattleExits, DependOnTheKindOfBattle) {
    GlobalPvpBattleManager::Instance().seasonActive = true;
    // asksAgain means that a second question follows the first yes. leavesAtOnce means that the
    // stage is left although the server hasn't answered the cancel request.
    struct Case {
        EnumBattle kind;
        bool asksAgain, leavesAtOnce;
        bool isReplay = false;
    };
    const Case cases[] = {
        {BATTLE_MONSTER, true, false},       {BATTLE_FORGOTTON_LAB, false, false},
        {BATTLE_GLOBAL_PVP, false, false},   {BATTLE_EXPLORE, false, false},
        {BATTLE_PVP, false, true},           {BATTLE_DISTRICT, false, true},
        {BATTLE_MONSTER, false, true, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.kind));
        StandIn::Restart();
        StandIn::Instance().onStep = [] {};  // nobody wins
        server.Faults().Add("silent:GS_BATTLE_CANCEL_REQ");
        // A case that waits for the server ends while still in its battle, so the next one has to
        // begin by leaving it.
        StageManager::ChangeStage<InGame>();
        Pass(1);
        Enter(Data(CombatOf(c.kind)));
        Pass(2);
        ASSERT_TRUE(BattleManager::IsPlaying());
        // A replay is the same battle in another mode. Compared with the first case it has another
        // question, asks once, sends no request and leaves at once.
        if (c.isReplay) BattleManager::Info().ReplayMode = EnumReplayMode::Normal;

        TapPause();
        EXPECT_EQ(frame().scale, 0);
        EXPECT_EQ(Box(), c.isReplay ? "COMMON_REPLAY_STOP_POPUP_DESC" : "COMMON_BATTLE_STOP_POPUP_DESC");
        Press("UI_COMMON_CONFIRM_NO");
        Pass(0.5);
        EXPECT_EQ(frame().scale, 1);
        EXPECT_TRUE(BattleManager::IsPlaying());

        TapPause();
        Box();
        Press("UI_COMMON_CONFIRM_YES");
        Pass(0.5);
        if (c.asksAgain) {
            EXPECT_EQ(Box(), "COMMON_UI_POPUP_BATTLE_END_INFO");
            Press("UI_COMMON_CONFIRM_YES");
            Pass(0.5);
        }
        EXPECT_EQ(HasCancelled(), !c.isReplay);
        Pass(1);
        EXPECT_EQ(StageManager::IsCurrentStage(StageType::StageBattle), !c.leavesAtOnce);
        EXPECT_EQ(frame().scale, 1);
        // Holds for the waiting kinds, too: their stage stays, but the library's battle is already
        // gone and the time scale is back at 1.
        EXPECT_FALSE(StandIn::Instance().exists);
    }
    // The manager outlives the test, and with it the active season would reach later ones.
    GlobalPvpBattleManager::DestroyInstance();
}

TEST_F(BattleExits, LeaveNothingOfAQuestionWithoutAnAnswer) {
    StandIn::Instance().onStep = [] {};  // nobody wins
    StageManager::ChangeStage<InGame>();
    Pass(1);
    Enter(Data(CombatOf(BATTLE_PVP)));
    Pass(2);
    TapPause();
    EXPECT_EQ(frame().scale, 0);
    // Neither yes nor no is pressed here, so the pause has to end with the box itself. Otherwise
    // the scale would stay 0 with no question left to answer.
    MessageBox::RemoveAll();  // as when the player confirms that the connection was lost
    EXPECT_EQ(frame().scale, 1) << "the battle goes on";

    TapPause();
    ASSERT_TRUE(MessageBox::Exists());
    scene->OpenDefaultMainScreenWindows();
    EXPECT_FALSE(scene->ShownDefaultMainScreenWindow()) << "it leads away from the battle";
    GameFlow::GoBack();  // the server has ended the battle
    Pass(1);
    EXPECT_FALSE(MessageBox::Exists()) << "a yes would end the next battle";
    EXPECT_EQ(frame().scale, 1);
}

TEST_F(BattleExits, AskNothingMoreOnceTheServerHasEndedTheFight) {
    StandIn::Instance().onStep = [] {};  // nobody wins
    StageManager::ChangeStage<InGame>();
    Pass(1);
    Enter(Data(CombatOf(BATTLE_MONSTER)));
    Pass(2);
    TapPause();
    ASSERT_TRUE(MessageBox::Exists());
    // Taking the question away normally lets the fight go on, as the test above shows. Here the
    // combat has to be Done as well, or it would resume.
    BattleManager::CloseBattleUI();  // as before the result is shown
    Pass(1);
    EXPECT_FALSE(MessageBox::Exists());
    EXPECT_EQ(BattleManager::CombatState(), EnumCombatState::Done) << "the fight would go on below the result";
}

TEST_F(BattleExits, WaitForTheResultHoweverOftenThePlayerLeaves) {
    StandIn::Instance().onStep = [] {};  // nobody wins
    server.Faults().Add("silent:GS_BATTLE_CANCEL_REQ");
    StageManager::ChangeStage<InGame>();
    Pass(1);
    // This kind asks only once and then waits for the server, so the second exit meets a cancel
    // request that is still unanswered.
    Enter(Data(CombatOf(BATTLE_FORGOTTON_LAB)));
    Pass(2);
    for (const bool isFirst : {true, false}) {
        BattleManager::ProcInputBattleExit({});
        Pass(1);
        EXPECT_EQ(HasCancelled(), isFirst);
        EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageBattle));
    }
}

// What the search has found is shown once the player is on the field map again.
TEST_F(BattleExits, WaitForNoSearchThatIsAnsweredLate) {
    // The constant names mission 33, and the update below reports that same mission as finished.
    LoadSample<COMMON_CONST_INFO>("[CONST]\nOPEN_MISSIONKIND_FIELDMOVE 33");
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{
        .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 33),
                      .State = static_cast<std::int8_t>(EnumMissionState::MissionFinished)}}});
    for (const bool isInBattle : {true, false}) {
        SCOPED_TRACE(isInBattle ? "in the battle" : "just before it");
        StandIn::Restart();
        StandIn::Instance().onStep = [] {};  // nobody wins
        // The camera job of the first round is still waiting when that round ends. Without the
        // reset, the last check of the second round would find it and prove nothing.
        SubSequentJobManager::Reset();
        StageManager::ChangeStage<InGame>();
        Pass(1);
        if (isInBattle) Enter(Data(CombatOf(BATTLE_PVP)));
        Receive(answer::GS_FIELD_SEARCH_ACK{
            .IsNewSearch = true, .SearchTarget = {{.GameObjID = ObjID(EnumCategory::Monster, 1, 1), .PosX = 5}}});
        if (!isInBattle) {
            // Goes on as soon as the field map is the next stage, without waiting to arrive there,
            // so that entering the battle has to prevail over a change already under way.
            ASSERT_TRUE(Until([] { return StageManager::NextStage() == StageType::StageField; }));
            Enter(Data(CombatOf(BATTLE_PVP)));
        }
        Pass(5);
        EXPECT_TRUE(BattleManager::IsPlaying());
        EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageBattle));
        EXPECT_TRUE(SubSequentJobManager::Waiting<SubSequentJob_FieldCameraMove>());
    }
}

TEST_F(BattleExits, LeadBackWhenTheServerKnowsNoSuchBattle) {
    StandIn::Instance().onStep = [] {};  // nobody wins
    server.Faults().Add("silent:GS_BATTLE_CANCEL_REQ");
    StageManager::ChangeStage<InGame>();
    Pass(1);
    Enter(Data(CombatOf(BATTLE_EXPLORE)));
    Pass(2);
    BattleManager::ProcInputBattleExit({});
    Pass(1);
    ASSERT_TRUE(StageManager::IsCurrentStage(StageType::StageBattle)) << "the player waits for the result";
    const IPACKET_ERROR refusal{.code = static_cast<std::int32_t>(proto::Error::E_BATTLE_CANT_FIND_BATTLE)};
    // The silent server sends no answer, so the handler is called directly, with an error in place
    // of a packet.
    OnRecvHandle::Find(ePACKET_ID::GS_BATTLE_CANCEL_ACK)(nullptr, &refusal);
    Pass(1);
    EXPECT_FALSE(StageManager::IsCurrentStage(StageType::StageBattle));
}

TEST_F(BattleExits, LeadBackWhenTheServerRefusesTheEndOfTheTutorialsBattle) {
    constexpr ePACKET_ID kAnswer = ePACKET_ID::GS_EXPLORE_TUTORIAL_BATTLE_COMPLETE_ACK;
    server.Faults().Add("silent:GS_EXPLORE_TUTORIAL_BATTLE_COMPLETE_REQ");
    StageManager::ChangeStage<InGame>();
    Pass(1);
    Enter(Data(CombatOf(BATTLE_EXPLORE, 1)));
    Pass(12);
    ASSERT_TRUE(StageManager::IsCurrentStage(StageType::StageBattle));
    // This refusal goes through the session, which is given the ID of the answer that it replaces.
    session.ProcessErrorGamePacket(kAnswer, {.id = static_cast<std::int64_t>(kAnswer), .code = 1});
    Pass(1);
    EXPECT_FALSE(StageManager::IsCurrentStage(StageType::StageBattle));
}

}  // namespace
}  // namespace game

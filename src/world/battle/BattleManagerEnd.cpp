// Ends a battle, when it is decided or when the player leaves. Each kind of battle ends in its own way.
#include "core/GameFlow.h"
#include "core/PlayerMessage.h"
#include "core/SceneChangeManager.h"
#include "core/Windows.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "requests/Battles.h"
#include "ui/system/HistoryManager.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleEnd.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleScreen.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/ExploreClearGrade.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/battle/WProjectileObjContainer.h"

namespace game {
using enum EnumBattle;

static void ShowLocalResult() {
    // The Sx part of the winner's ID is read as the side that won. If the screen can't show the
    // result, the player is taken back instead of being left in a finished battle.
    const auto winner = static_cast<TeamSide>(BattleManager::Info().WinTeamID.Sx());
    if (!BattleScreen::ShowResult(winner)) GameFlow::GoBack();
}
// The server computes most battles, too: it compares the checksums, and sends the result.
static void TellServer() {
    const BattleInfo& battle = BattleManager::Info();
    const auto kind = static_cast<std::int32_t>(battle.StoryID.KIND());
    // Only the Sx parts are compared, so this asks whether the player's side won, not which team
    // on it.
    const bool won = battle.WinTeamID.Sx() == battle.PlayerTeamID.Sx();
    constexpr std::uint32_t kTrialOnServer = 10;
    if (BattleManager::BattleType() == BATTLE_DISTRICT) {
        if (won) LocalData::WonDistrict = kind;  // in case there is no connection now
        // For a district the client's own verdict is sent, and the result is shown at once without
        // waiting for a reply.
        SendHandle::SendGS_DISTRICT_BATTLE_COMPLETE_REQ(kind, won);
        ShowLocalResult();
    } else if (BattleManager::IsExploreTutorial()) {
        // The values are captured as copies, and the grade is worked out now, so the message
        // describes this battle even if Info() has changed by the time it is sent.
        BattleManager::TellEnd([kind, won, grade = Util::ExploreBattle_ClearGradeCondition()] {
            SendHandle::SendGS_EXPLORE_TUTORIAL_BATTLE_COMPLETE_REQ(kind, won, grade);
        });
    } else if (BattleManager::BattleType() == BATTLE_TEST && battle.CombatID.Sy() != kTrialOnServer) {
        ShowLocalResult();
    } else {
        BattleManager::TellEnd([work = battle.FieldWorkID, sum = battle.ClientCheckSum] {
            SendHandle::SendGS_BATTLE_FINISH_REQ(work, sum);
        });
    }
}
static void LeaveReplay() {
    BattleEnd::PushHistoryData_Replay();
    GameFlow::GoBack();
}
static void EndReplay() {
    if (BattleManager::IsGlobalPVP()) return LeaveReplay();
    const auto showResult = [] {
        // The window opens in the middle of the screen change. If it can't open, the replay is
        // left as it would be without a result.
        if (!Windows::Open("GUI_ReplayResult")) LeaveReplay();
    };
    SceneChangeManager::PlayScreenChange(SceneChangeManager::ChangeMode::Logo, {.m_MiddleCB = showResult});
}
void BattleManager::EndFight() {
    // Once the state is Done, StopAndLeave ignores an answer to a question that was still open.
    ChangeCombatState(EnumCombatState::Done);
    WBattleObjContainer::SetBattleObjStateToIdle();
    WProjectileObjContainer::ResetProjectile();
    BattleSkillManager::Reset();
}
Routine BattleManager::ProcGameOver() {
    // The library writes the winner into WinTeamID, which ShowLocalResult and TellServer read
    // later. Without a winner the battle goes on.
    if (!BattleAPI::Battle_GameWinner(&Info().CombatID, &Info().WinTeamID)) co_return;
    BattleEnd::SendGameOverLog();
    // The closing scene is awaited first, because EndFight idles the objects and resets the
    // projectiles.
    co_await BattleEnd::GameOverDirection();
    EndFight();
    CloseBattleUI();
    if (IsReplayMode()) {
        EndReplay();
    } else {
        BattleEnd::RecordPrevForgotten();
        TellServer();
    }
}

// The player leaves

void BattleManager::ForcePauseBattle() {
    // A battle that is already paused is left alone, so the pause keeps its own kind.
    if (GameFlow::IsAt(StageType::StageBattle) && IsPlaying() && !GameFlow::IsInTutorial() &&
        !BattleSkillManager::HasSkillData() && !IsPauseBattle()) {
        SetPauseBattle(true, EnumBattlePause::PAUSE_MSGBOX);
    }
}
static int s_question;  // 0: none was asked
void BattleEnd::WithdrawQuestion() {
    // The number is set to 0 as it is read, so a second call doesn't withdraw the same question
    // again.
    PlayerMessage::Withdraw(std::exchange(s_question, 0));
}
void BattleManager::AskToLeave() {
    // Ends the pause with its question, also when that is removed without an answer.
    struct Pause {
        ~Pause() {
            if (IsPauseBattle()) SetPauseBattle(false, EnumBattlePause::PAUSE_MSGBOX);
        }
    };
    // All copies of this function share one Pause, whose destructor runs when the last copy is
    // gone. ProcInputBattleExit may hand a copy to a second question, and the pause then lasts
    // until that one ends too. After an answer, the destructor's check finds the pause already
    // over.
    const auto resume = [pause = std::make_shared<Pause>()] { SetPauseBattle(false, EnumBattlePause::PAUSE_MSGBOX); };
    const auto onAnswer = [resume](bool yes) {
        if (yes) {
            ProcInputBattleExit(resume);
        } else {
            resume();
        }
    };
    // The keys are put together from a prefix and a part: in a replay the title is
    // COMMON_REPLAY_STOP_POPUP_TITLE.
    const std::string_view keys = IsReplayMode() ? "COMMON_REPLAY_STOP_POPUP_" : "COMMON_BATTLE_STOP_POPUP_";
    const auto text = [&](std::string_view part) { return Util::Text(std::string(keys).append(part)); };
    s_question = PlayerMessage::Ask(text("TITLE"), text("DESC"), PlayerMessage::Buttons::YesNo, onAnswer);
}

// Says when StopAndLeave goes back: regardless of what StopBattle returns, only if it returns
// true, or not at all, because the server's answer will end the battle.
enum class Leave { AtOnce, WhenNothingHasHappened, WhenServerSays };

static void StopAndLeave(Leave leave) {
    // The battle was over before the player answered, or he has left it already, and the server's result is to come.
    const EnumCombatState state = BattleManager::CombatState();
    if (state == EnumCombatState::None || state == EnumCombatState::Done) return;
    const bool atOnce = BattleManager::StopBattle();
    if (leave == Leave::AtOnce || (leave == Leave::WhenNothingHasHappened && atOnce)) GameFlow::GoBack();
}
void BattleManager::ProcInputBattleExit(const std::function<void()>& resume) {
    // An empty function is replaced by one that does nothing, so the branches below can call
    // resume without a check.
    if (!resume) return ProcInputBattleExit([] {});
    const EnumBattle type = BattleType();
    // Tested first, so a forced tutorial can't be left in any kind of battle, nor in a replay.
    if (GameFlow::IsInForcedTutorial()) {
        resume();
        PlayerMessage::Toast(Util::Text("COMMON_SYSTEM_MESSAGE_TUTORIAL_EXIT"));
    } else if (IsReplayMode()) {
        resume();
        LeaveReplay();
    } else if (type == BATTLE_MONSTER || type == BATTLE_RES_MONSTER) {
        HistoryManager::Instance().ClearUIStack();
        // Takes the place of the first question's number, so WithdrawQuestion removes the question
        // that is now open. The battle stays paused until this one is answered or removed.
        s_question = PlayerMessage::Ask(Util::Text("UI_COMMON_NOTICE"), Util::Text("COMMON_UI_POPUP_BATTLE_END_INFO"),
                                        PlayerMessage::Buttons::YesNo, [resume](bool yes) {
                                            resume();
                                            if (yes) StopAndLeave(Leave::WhenNothingHasHappened);
                                        });
    } else if (type == BATTLE_FORGOTTON_LAB) {
        resume();
        // Must be reserved before StopAndLeave, which may go back at once.
        HistoryManager::Instance().SetReserve([] { HistoryManager::Instance().UndoUIHistory(); });
        StopAndLeave(Leave::WhenNothingHasHappened);
    } else if (IsGlobalPVP() || IsExploreBattle()) {
        resume();
        StopAndLeave(Leave::WhenServerSays);
    } else {
        resume();
        HistoryManager::Instance().ClearUIStack();
        StopAndLeave(Leave::AtOnce);
    }
}

}  // namespace game

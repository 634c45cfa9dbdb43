// What the client does when a battle ends: it writes the log, shows the battlefield a last time, and returns to the
// windows from before.
#pragma once
#include "core/ObjID.h"
#include "engine/Routine.h"

namespace game::proto {
struct INFO_BATTLE_RESULT_DATA;
}

namespace game::BattleEnd {

// False also for a user who didn't fight.
bool IsWinner(const ObjID& user, const proto::INFO_BATTLE_RESULT_DATA& result);

void SendGameOverLog();
engine::Routine GameOverDirection();  // the last look at the battlefield
void RecordPrevForgotten();           // keeps the laboratory's score from before this battle
void PushHistoryData_Replay();        // reopens the windows from which the replay was started
void WithdrawQuestion();              // whether the player wants to leave; the battle is over

}  // namespace game::BattleEnd

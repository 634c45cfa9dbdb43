// How a battle ends for the player: what is logged, what he sees, and where he finds himself.
#pragma once
#include "core/ObjID.h"
#include "engine/Routine.h"

namespace game::proto {
struct INFO_BATTLE_RESULT_DATA;
}

namespace game::BattleEnd {

bool IsWinner(const ObjID& user, const proto::INFO_BATTLE_RESULT_DATA& result);  // false for who didn't fight, too

void SendGameOverLog();
engine::Routine GameOverDirection();  // the last look at the battlefield
void RecordPrevForgotten();           // the laboratory's score before this battle
void PushHistoryData_Replay();        // the windows from which the replay was started

}  // namespace game::BattleEnd

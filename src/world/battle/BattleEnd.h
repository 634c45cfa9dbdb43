// How a battle ends for the player: what is logged, what he sees, and where he finds himself.
#pragma once
#include "engine/Routine.h"

namespace game::BattleEnd {

void SendGameOverLog();
engine::Routine GameOverDirection();  // the last look at the battlefield
void RecordPrevForgotten();           // the laboratory's score before this battle
void PushHistoryData_Replay();        // the windows from which the replay was started

}  // namespace game::BattleEnd

// Finds out who the players of a battle are, with one function for each way in which battles begin.
// BattleManager::GetTeam returns them.
#pragma once
#include "core/ObjID.h"
#include "world/battle/BattleEntry.h"

namespace game::BattleUsers {

bool SetReplay(const Nested<proto::INFO_COMBAT_REPLAY_DATA>& replay);  // false: the replay can't be read
void SetGlobalPVP(const ObjID& opponent);
void SetEngage(const ObjID& story);  // the player against a monster, a stage or a district

}  // namespace game::BattleUsers

// Finds out who the players of a battle are, by the three ways in which battles begin. BattleManager::GetTeam has them.
#pragma once
#include "core/ObjID.h"
#include "world/battle/BattleEntry.h"

namespace game::BattleUsers {

bool SetReplay(const Nested<proto::INFO_COMBAT_REPLAY_DATA>& replay);  // false: nobody is known
void SetGlobalPVP(const ObjID& opponent);
void SetEngage(const ObjID& story);  // the player against a monster, a stage or a district

}  // namespace game::BattleUsers

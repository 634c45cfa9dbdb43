// What the player has selected in a battle, and what he orders his squads.
#pragma once
#include "core/ObjID.h"

namespace game::BattleOrders {

void RemovePlayerUnit(const ObjID& unitID);  // it has left the battle; with the last one its squad isn't selected
void Reset();                                // nothing is selected

}  // namespace game::BattleOrders

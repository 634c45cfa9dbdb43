// The faces of heroes over their squads, one over the middle of each. Explore battles have none.
//     BattleHeadUPManager::InitHUD();  // the battle's bars are there
#pragma once
#include "core/ObjID.h"

namespace game::BattleHeadUPManager {

void InitHUD();
void Clear();  // the battle is over
void ReCalcHUD(const ObjID& squadID);
void ReserveRecalcHUD(const ObjID& squadID, float seconds);  // the last time that is named for a squad counts
// While somebody speaks for the squad, say.
void RegistToHide(const ObjID& squadID);
void RemoveFromHide(const ObjID& squadID);
bool IsHide(const ObjID& squadID);

}  // namespace game::BattleHeadUPManager

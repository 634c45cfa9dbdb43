// Shows the face of each squad's hero over the unit in the middle of the squad. Explore battles have no faces.
//     BattleHeadUPManager::InitHUD();  // once the battle's bars are open
#pragma once
#include "core/ObjID.h"

namespace game::BattleHeadUPManager {

void InitHUD();
void Clear();  // when the battle is over
void ReCalcHUD(const ObjID& squadID);
void ReserveRecalcHUD(const ObjID& squadID, float seconds);  // a new call for the same squad replaces the last one
// Hide a squad's face, for example while a text box shows it already.
void RegistToHide(const ObjID& squadID);
void RemoveFromHide(const ObjID& squadID);
bool IsHide(const ObjID& squadID);

}  // namespace game::BattleHeadUPManager

// What the player has selected in a battle, and what he orders his squads.
//     BattleOrders::SelectPlayerSquad(hero.SquadID, true);
#pragma once
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game {
class BattleObject;

namespace BattleOrders {

struct Selection {
    bool allSquads = false;
    ObjID squadID;                       // one of his, unless all are
    ObjID unitID, targetID, lastUnitID;  // tapped: his own, an enemy's, either
};
const Selection& Current();
std::vector<ObjID> SelectedSquads();
bool IsSelected(const ObjID& squadID);

bool SelectUnit(BattleObject& unit);                       // it was tapped; false: the tap means something else
void SelectPlayerSquad(const ObjID& squadID, bool focus);  // focus: the camera goes there
void SelectAllPlayerSquad();
void SelectTargetUnitID(const ObjID& unitID);  // empty: none
void ClearPlayerSelected(bool keepUnit = false);

void MoveTo(float x, float z);
void Attack(const ObjID& unitID);
void PlayVoice(EnumHeroVoice voice, bool fromSelected = true);  // of a selected squad's hero, or of any

void RemovePlayerUnit(const ObjID& unitID);  // it has left the battle; with the last one its squad isn't selected
void Forget(const ObjID& unitID);            // it is no longer seen
void Reset();                                // nothing is selected

}  // namespace BattleOrders
}  // namespace game

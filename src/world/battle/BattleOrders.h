// Keeps what the player has selected in a battle, and gives the player's orders to the squads.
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
    ObjID squadID;                       // one of the player's squads; empty while all are selected
    ObjID unitID, targetID, lastUnitID;  // tapped unit: the player's own, an enemy's, either
};
const Selection& Current();
std::vector<ObjID> SelectedSquads();
bool IsSelected(const ObjID& squadID);

bool SelectUnit(BattleObject& unit);                       // for a tapped unit; false: the tap means something else
void SelectPlayerSquad(const ObjID& squadID, bool focus);  // focus: the camera goes there
void SelectAllPlayerSquad();
void SelectTargetUnitID(const ObjID& unitID);  // empty: none
void ClearPlayerSelected(bool keepUnit = false);

void MoveTo(float x, float z);
void Attack(const ObjID& unitID);
void PlayVoice(EnumHeroVoice voice, bool fromSelected = true);  // fromSelected: a selected squad's hero speaks

void RemovePlayerUnit(const ObjID& unitID);  // the unit has left the battle; an empty squad is deselected
void Forget(const ObjID& unitID);            // the unit isn't shown any more
void Reset();                                // clears the selection

}  // namespace BattleOrders
}  // namespace game

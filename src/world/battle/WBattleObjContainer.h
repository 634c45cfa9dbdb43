// The views of all units, structures and magic objects in the battle, by their ids.
#pragma once
#include <optional>
#include <span>
#include <variant>
#include <vector>

#include "world/battle/BattleObject.h"

namespace game {

using BattleObjectData = std::variant<SQUAD_UNIT_DATA, MAGICOBJECT_DATA, STRUCTURE_DATA>;

namespace WBattleObjContainer {

void PushBattleObject(const ObjID& teamID, const ObjID& playerID, const ObjID& squadID, const BattleObjectData& data);
void RemoveBattleObject(const ObjID& id);
BattleObject* FindBattleObject(const ObjID& id);                           // or null
std::vector<BattleObject*> GetBattleObjectsOfSquad(const ObjID& squadID);  // those that still stand
std::vector<ObjID> GetSquadIDs();                                          // of either side
std::optional<Vec3> GetCenterPosition(const std::vector<ObjID>& unitIDs);  // of those that are seen, but heroes
std::optional<Vec3> GetCenter(std::span<BattleObject* const> views);
// Of these categories, and what the target is to the team; only those that are seen and can be attacked, unless hidden
// ones are wanted, too.
std::vector<BattleObject*> FindBattleObjects(const ObjID& teamID, std::span<const EnumCategory> categories,
                                             EnumTarget target, bool includeHiding = false);
BattleObject* GetCenterUnit(const ObjID& squadID);  // in the middle of those who live; or null
void ShowAllBattleUnits(bool show);
void SetBattleObjStateToIdle();  // the fight is over
void ResetBattle();              // removes all at once

}  // namespace WBattleObjContainer
}  // namespace game

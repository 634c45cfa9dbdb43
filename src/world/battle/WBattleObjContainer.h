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
std::vector<BattleObject*> GetBattleObjectsOfSquad(const ObjID& squadID);  // without dying units
std::vector<ObjID> GetSquadIDs();                                          // of either side
std::optional<Vec3> GetCenterPosition(const std::vector<ObjID>& unitIDs);  // of the shown units, without heroes
std::optional<Vec3> GetCenter(std::span<BattleObject* const> views);
// Finds objects of these categories that are allies or enemies of the team, as `target` says. Without `includeHiding`,
// only those that are visible and can be attacked.
std::vector<BattleObject*> FindBattleObjects(const ObjID& teamID, std::span<const EnumCategory> categories,
                                             EnumTarget target, bool includeHiding = false);
BattleObject* GetCenterUnit(const ObjID& squadID);  // the living unit nearest to the squad's middle; or null
void ShowAllBattleUnits(bool show);
void SetBattleObjStateToIdle();  // call it when the fight is over
void ResetBattle();              // removes all objects

}  // namespace WBattleObjContainer
}  // namespace game

// Finds the building that the player had best upgrade next: the one with the lowest level that can be upgraded.
#pragma once
#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
struct BuildingObj;
struct UserTimedTaskObj;

namespace Util {

Ptr<const BuildingObj> FindUpgradeBuilding();                  // null: none can be upgraded
Ptr<const UserTimedTaskObj> UpgradeOf(const ObjID& building);  // the upgrade that is going on, or null
Ptr<const UserTimedTaskObj> ResearchOf(std::int64_t kind);     // the same for a research in the player's laboratory
void GotoUpgradeBuilding();                                    // shows that building to the player and opens its menu
void GotoBuildingView(const ObjID& building, bool tap);        // does nothing if the scene doesn't show the building

}  // namespace Util
}  // namespace game

// The building that the player had best upgrade next: the lowest of those that he can.
#pragma once
#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
struct BuildingObj;
struct UserTimedTaskObj;

namespace Util {

Ptr<const BuildingObj> FindUpgradeBuilding();                  // null for none
Ptr<const UserTimedTaskObj> UpgradeOf(const ObjID& building);  // that goes on; null for none
void GotoUpgradeBuilding();                                    // shows it to him with its menu
void GotoBuildingView(const ObjID& building, bool tap);        // nothing happens without a view

}  // namespace Util
}  // namespace game

#include "world/WorldObjectManager.h"

#include "pending/NotBuilt.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOViewField.h"

namespace game {

IWorldObjUI* WorldObjectManager::FindWorldObject(const ObjID& id) {
    if (id.IsEmpty()) return nullptr;
    if (WOViewField* const view = WFieldObjContainer::FindFieldObject(id)) return view;
    NotBuilt("WTerritoryObjContainer::FindTerritoryObject");
    return nullptr;
}

}  // namespace game

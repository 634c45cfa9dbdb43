/*
 * Records the lookup and returns null, so callers must test the pointer.
 */
#include "pending/NotBuilt.h"
#include "world/WorldObjectManager.h"

namespace game {

IWorldObjUI* WorldObjectManager::FindWorldObject(const ObjID&) {
    NotBuilt("WorldObjectManager::FindWorldObject");
    return nullptr;
}

}  // namespace game

/*
 * Finds a world object by its id, asking the home base, the field map with its marches and pawns,
 * and the battle in turn.
 */
#include "world/WorldObjectManager.h"

#include "data/local/LocalData.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/field/FieldPawnViews.h"
#include "world/field/FieldTaskViews.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOViewField.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

bool WorldObjectManager::isSawMyServer() {
    return ViewServerID == LocalData::ServerID;
}
IWorldObjUI* WorldObjectManager::FindWorldObject(const ObjID& id) {
    // An empty id belongs to no object, so no container is asked.
    if (id.IsEmpty()) return nullptr;
    if (IWorldObjUI* const building = WTerritoryObjContainer::FindTerritoryObject(id)) return building;
    if (WOViewField* const view = WFieldObjContainer::FindFieldObject(id)) return view;
    if (IWorldObjUI* const march = FieldTaskViews::Find(id)) return march;
    if (IWorldObjUI* const pawn = FieldPawnViews::Find(id)) return pawn;
    // The battle comes last, so its answer, null included, is the final one.
    return WBattleObjContainer::FindBattleObject(id);
}

}  // namespace game

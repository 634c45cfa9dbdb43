// All objects of the world, by their id.
#pragma once
#include "core/ObjID.h"

namespace game {

class IWorldObjUI;

class WorldObjectManager {
public:
    static IWorldObjUI* FindWorldObject(const ObjID& id);  // or null
};

}  // namespace game

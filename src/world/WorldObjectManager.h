// All objects of the world, by their id.
#pragma once
#include "core/ObjID.h"

namespace game {

class IWorldObjUI;

class WorldObjectManager {
public:
    static inline int ViewServerID = 0;  // the server whose field map is shown
    static bool isSawMyServer();         // whether that is the player's own server

    static IWorldObjUI* FindWorldObject(const ObjID& id);  // or null
};

}  // namespace game

// What flies through the battle.
#pragma once
#include "world/battle/BattleRecords.h"

namespace engine {
class SceneObject;
}

namespace game::WProjectileObjContainer {

void CreateProjectile(const ObjID& teamID, const ObjID& playerID, const PROJECTILE_DATA& data);
void RemoveProjectile(const ObjID& id);  // at the end of the frame: the library may still tell where it has hit
engine::SceneObject* FindProjectile(const ObjID& id);  // or null
void SetPosition(const ObjID& id, Vec3 position);      // turns it along its way
void ResetProjectile();                                // removes all

}  // namespace game::WProjectileObjContainer

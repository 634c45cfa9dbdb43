// The projectiles that fly through the battle.
#pragma once
#include "world/battle/BattleRecords.h"

namespace engine {
class SceneObject;
}

namespace game::WProjectileObjContainer {

void CreateProjectile(const ObjID& teamID, const ObjID& playerID, const PROJECTILE_DATA& data);
void RemoveProjectile(const ObjID& id);  // at the end of the frame; until then the library may report its hit
engine::SceneObject* FindProjectile(const ObjID& id);  // or null
void SetPosition(const ObjID& id, Vec3 position);      // also turns it in the direction of flight
void ResetProjectile();                                // removes all

}  // namespace game::WProjectileObjContainer

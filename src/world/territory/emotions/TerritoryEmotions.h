// What turns up in the home base by itself: animals that the player can catch or shoot, bombs that have to be removed,
// cars, and a crew that cleans. Each kind has a place in the template "@TerritoryRoot" and looks after itself.
#pragma once
#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace engine {
class SceneObject;
}

namespace game::TerritoryEmotionManager {

engine::SceneObject* GetEmotionObject(EnumEmotionType type);  // the first animal or bomb; null when none is there
void SetFocus(const ObjID& bomb = {});                        // moves the view to a bomb; empty: to the first one

}  // namespace game::TerritoryEmotionManager

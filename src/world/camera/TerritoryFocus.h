// Moves the view to an object of the home base, and taps the object for the player if its menu is to open.
//     Util::MoveToTerritoryObjectPosition(mission.target);
// Objects that aren't shown there are silently ignored.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"
#include "core/FieldMove.h"
#include "core/ObjID.h"
#include "engine/Callable.h"
#include "engine/Math.h"

namespace engine {
class SceneObject;
}

namespace game {

namespace Util {

void MoveToTerritoryObjectPosition(const ObjID& target, const TerritoryFocus& focus = {});
void MovToTerritoryBuildingPosition(eBuildingKind kind, const TerritoryFocus& focus = {});  // the highest of its kind
void MovToTerritoryBuildingPosition(eBuildingKind kind, std::int32_t position);             // at once, without its menu
void MoveToTerritoryDistrictPosition(int kind, bool setTargetPos);
void MoveToTerritoryEmptyPosition(std::int64_t kind, bool setTargetPos);  // 0: the first free one
void MoveToTerritoryGameObjectPosition(engine::SceneObject* object, bool setTargetPos);
void MoveToReserveTarget();  // GameCameraController::ReservedTarget, which is cleared

void SetTargetPosTerritoryBuildingFocus(const engine::SceneObject& target, engine::Callable<void()> onEnd = {});
engine::Vec3 GetBuildingFocusPosition(const engine::SceneObject& target);
engine::Vec3 GetCalculatedFocusPosition(engine::Vec3 position);  // where the line of sight through it meets the ground

}  // namespace Util
}  // namespace game

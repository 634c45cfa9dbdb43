// Brings something of the home base into the middle of the view, and taps it for the player if he is to see its menu.
//     Util::MoveToTerritoryObjectPosition(mission.target);
// What has no view there is passed over without a word.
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
void MoveToReserveTarget();  // GameCameraController::ReservedTarget, which is used up then

void SetTargetPosTerritoryBuildingFocus(const engine::SceneObject& target, engine::Callable<void()> onEnd = {});
engine::Vec3 GetBuildingFocusPosition(const engine::SceneObject& target);
engine::Vec3 GetCalculatedFocusPosition(engine::Vec3 position);  // the ground in front of it

}  // namespace Util
}  // namespace game

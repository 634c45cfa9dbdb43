// The land of the player's guild: what lies on it, and what can be attacked from it.
#pragma once
#include <functional>

#include "core/FieldCell.h"
#include "core/ObjID.h"
#include "model/guild/GuildRules.h"

namespace game {
struct FieldObjectData;
struct GuildBuildingObj;

namespace GuildManager {

// About an object's ground, if it stood there. Its buildings have land while they work.
bool IsFieldObjectOverlapInGuildRegion(const ObjID& object, FieldCell place);
bool IsFieldObjectInAreaFunctionOpen(const ObjID& object, FieldCell place);  // all of it, where members use the land
bool IsBuildingInAreaFunctionOpen(const ObjID& building);                    // of the guild

FailedReason IsAttackable(const FieldObjectData& target);  // guild buildings, from land beside theirs

// Where invaders can start from: the nearest city, unless guilds fight over it now or soon. Empty when there is none.
ObjID CalcStartPosID(FieldCell place);

// Offers a new member once to move his base to the guild's land, if he can do that. The server finds a place for him,
// and asks with its answer; the older way asks at once, and shows him the headquarters.
void TryShowMoveToGuildAreaPopup();
void TryShowMoveToGuildAreaPopup_Old();
void AskToMoveBase(std::function<void()> go);

}  // namespace GuildManager
}  // namespace game

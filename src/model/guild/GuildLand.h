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

// These check the ground that `object` would take at `place`. A building has land only while it is active.
bool IsFieldObjectOverlapInGuildRegion(const ObjID& object, FieldCell place);
bool IsFieldObjectInAreaFunctionOpen(const ObjID& object, FieldCell place);  // all of it on land that members can use
bool IsBuildingInAreaFunctionOpen(const ObjID& building);                    // for a building of the guild

// Only guild buildings can be attacked, and those with land only if the player's guild has land beside it.
FailedReason IsAttackable(const FieldObjectData& target);

// The city that invaders can start from: the nearest, unless guilds fight over it now or soon. Empty: there is none.
ObjID CalcStartPosID(FieldCell place);

// Offers a new member once to move his base to the guild's land, if he can do that. The server finds a place for the
// base, and its answer brings up the question. The older way asks at once, and then shows the headquarters.
void TryShowMoveToGuildAreaPopup();
void TryShowMoveToGuildAreaPopup_Old();
void AskToMoveBase(std::function<void()> go);

}  // namespace GuildManager
}  // namespace game

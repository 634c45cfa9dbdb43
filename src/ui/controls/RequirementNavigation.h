// Leads the player to where he can get what is missing.
//     Util::GotoForRequirement(requirement);
#pragma once
#include <cstdint>
#include <string>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::Util {

void GotoForRequirement(const ObjID& requirement);  // a building or a research to its next level; an item isn't there
void GotoBuildingUpgrade(eBuildingKind building);   // its window, at home
void OpenResearch(std::int32_t kind);               // as it stands: to begin, to speed up, complete
void GoToUseTimedTaskAccel(EnumAcceleration kind, std::int64_t taskID);  // 0: to where such work could begin
void OpenChallengeEvent();                                               // or to what he needs for it

}  // namespace game::Util

// Leads the player to where a missing requirement can be met.
//     Util::GotoForRequirement(requirement);
#pragma once
#include <cstdint>
#include <string>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::Util {

void GotoForRequirement(const ObjID& requirement);  // to the building or research; for an item, only a message
void GotoBuildingUpgrade(eBuildingKind building);   // opens the upgrade window, at home
void OpenResearch(std::int32_t kind);               // the popup for its state: can begin, runs, or is complete
void GoToUseTimedTaskAccel(EnumAcceleration kind, std::int64_t taskID);  // taskID 0: where such work can begin
void OpenChallengeEvent();                                               // or leads to what the player needs for it

}  // namespace game::Util

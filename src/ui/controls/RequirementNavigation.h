// Leads the player to where he can get what is missing, or do what is asked of him.
#pragma once
#include "core/ObjID.h"

namespace game::Util {

void GotoForRequirement(const ObjID& requirement);

// To where a mission is done, by its kind; or to what a mission's condition names.
bool GotoMissionCompleteCondition(std::int64_t missionKind);
bool GotoCompleteCondition(std::int64_t missionKind, bool showGuide);
bool GotoCompleteCondition(const ObjID& condition, bool showGuide);
bool IsBuildingProducing(std::uint64_t buildingKind);  // it makes units or items

}  // namespace game::Util

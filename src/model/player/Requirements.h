// What the player must have before he may do something.
#pragma once
#include <cstdint>

#include "core/ObjID.h"
#include "data/tables/CLIENT_REQUIREMENT_CONDITIONS_INFO.h"

namespace game::Util {

bool VerifyRequirement(const ObjID& requirement);  // whether it is met; an empty one is

// What the next step of a capacity requires, a slot for an outpost say; null when there is none.
const CLIENT_REQUIREMENT_CONDITIONS_INFO::tagTABLE* GetClientRequirementConditionsQDT(std::uint64_t buffContentID);

}  // namespace game::Util

// Leads the player to where he can get what is missing.
#pragma once
#include "core/ObjID.h"

namespace game::Util {

void GotoForRequirement(const ObjID& requirement);

}  // namespace game::Util

// Decides when to warn the player that an attack on the field map would cost his base its shield.
#pragma once
#include "core/ObjID.h"

namespace game::Util {

bool IsWarningRemoveShield(const ObjID& target);
// The same for an Empire monster and a beginner's shield. The player is warned of this only once on each device.
bool IsWarningRemoveShieldForNewbieAtkEmpire(const ObjID& target);

}  // namespace game::Util

// Whether what the player is about to do on the field map costs him the shield of his base.
#pragma once
#include "core/ObjID.h"

namespace game::Util {

bool IsWarningRemoveShield(const ObjID& target);
// Once on each device: a beginner's shield, for a monster of the empire.
bool IsWarningRemoveShieldForNewbieAtkEmpire(const ObjID& target);

}  // namespace game::Util

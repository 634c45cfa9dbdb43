// Brings the view to the player's troops on the field map, from any stage, and opens the menu of what is found there.
#pragma once
#include "core/ObjID.h"

namespace game::Util {

void GotoSquad(const ObjID& squad);      // where it is stationed
void GotoFieldTask(const ObjID& march);  // where it is now

}  // namespace game::Util

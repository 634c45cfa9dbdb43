/*
 * Resets no flag and only passes its name to NotBuilt.
 */
#include "model/player/CUserBattlePower.h"

#include "pending/NotBuilt.h"

namespace game {

void CUserBattlePower::ResetDynamicUpdateFlag() {
    NotBuilt("CUserBattlePower::ResetDynamicUpdateFlag");
}

}  // namespace game

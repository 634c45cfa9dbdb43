/*
 * Records the question and reports the machine gun view as closed.
 */
#include "pending/NotBuilt.h"
#include "world/MachineGunViewManager.h"

namespace game {

bool MachineGunViewManager::IsOpened() {
    NotBuilt("MachineGunViewManager::IsOpened");
    return false;
}

}  // namespace game

#include "pending/NotBuilt.h"
#include "world/MachineGunViewManager.h"
#include "world/WOFViewCellCluster.h"

namespace game {

void WOFViewCellCluster::Remove() {
    NotBuilt("WOFViewCellCluster::Remove");
}
bool MachineGunViewManager::IsOpened() {
    NotBuilt("MachineGunViewManager::IsOpened");
    return false;
}

}  // namespace game

/*
 * Records each request about the sniper view by name through NotBuilt; the calls change nothing on
 * screen and ignore the mark's flag.
 */
#include "pending/NotBuilt.h"
#include "world/SniperViewManager.h"

namespace game {

void SniperViewManager::Tween_OpenSniperHeadup() {
    NotBuilt("SniperViewManager::Tween_OpenSniperHeadup");
}
void SniperViewManager::Tween_CloseSinperHeadup() {
    NotBuilt("SniperViewManager::Tween_CloseSinperHeadup");
}
void SniperViewManager::SniperHeadupMarkEnable(bool) {
    NotBuilt("SniperViewManager::SniperHeadupMarkEnable");
}

}  // namespace game

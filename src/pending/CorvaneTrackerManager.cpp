#include "platform/reports/CorvaneTrackerManager.h"

#include "pending/NotBuilt.h"

namespace game {

void CorvaneTrackerManager::TrackerEventFunnelDownloadStart() {
    NotBuilt("CorvaneTrackerManager::TrackerEventFunnelDownloadStart");
}

}  // namespace game

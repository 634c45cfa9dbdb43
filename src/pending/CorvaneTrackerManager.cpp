/*
 * Takes tracker events and sends none of them: each method passes its own name to NotBuilt and
 * drops the number it may have been given.
 */
#include "platform/reports/CorvaneTrackerManager.h"

#include "pending/NotBuilt.h"

namespace game {

void CorvaneTrackerManager::TrackerEventFunnelDownloadStart() {
    NotBuilt("CorvaneTrackerManager::TrackerEventFunnelDownloadStart");
}
void CorvaneTrackerManager::TrackerEventFunnelKpi(int) {
    NotBuilt("CorvaneTrackerManager::TrackerEventFunnelKpi");
}
// The level isn't part of the report, so calls for level 5 and level 6 look the same.
// TrackerAppsflyerStartLevel differs only by its name.
void CorvaneTrackerManager::TrackerAppsflyerLevel(int) {
    NotBuilt("CorvaneTrackerManager::TrackerAppsflyerLevel");
}
void CorvaneTrackerManager::TrackerEventChangeUserInfo() {
    NotBuilt("CorvaneTrackerManager::TrackerEventChangeUserInfo");
}

void CorvaneTrackerManager::TrackerAppsflyerStartLevel(int) {
    NotBuilt("CorvaneTrackerManager::TrackerAppsflyerStartLevel");
}

}  // namespace game

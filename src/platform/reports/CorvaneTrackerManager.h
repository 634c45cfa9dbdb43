// Tells the publisher how far players come.
#pragma once

namespace game {

class CorvaneTrackerManager {
public:
    static void TrackerEventFunnelDownloadStart();
};

}  // namespace game

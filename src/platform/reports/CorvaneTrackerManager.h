// Tells the publisher how far players come.
#pragma once

namespace game {

class CorvaneTrackerManager {
public:
    static void TrackerEventFunnelDownloadStart();
    static void TrackerEventFunnelKpi(int kpi);
    static void TrackerAppsflyerLevel(int castleLevel);
    static void TrackerEventChangeUserInfo();
    static void TrackerAppsflyerStartLevel(int castleLevel);  // that he works towards
};

}  // namespace game

// The tracker for platforms where the publisher has no plugin: it writes the records itself and posts them. Phones use
// CorvaneTracker.
#pragma once
#include <string>

#include "core/TMonoSingleton.h"
#include "platform/sdk/CorvaneTracker.h"

namespace game {

class CorvaneTrackerEtcHelper final : public TMonoSingleton<CorvaneTrackerEtcHelper> {
public:
    static constexpr int maxtime = 300;  // seconds of play between two records

    void Initialize(const CorvaneTracker::Settings& settings) { m_settings = settings; }
    void SetTrackerID(std::string trackerID) { m_trackerID = std::move(trackerID); }
    void SetGameBulidVersion(std::string version) { m_gameBuildVersion = std::move(version); }

    void TrackerEventFunnel(const CorvaneTracker::Funnel& step) { TrackerEventFunnelKpi(step.id, step.text); }
    void TrackerEventFunnelKpi(int eventID, std::string_view eventName);
    void TrackerEventChangeUserInfo(CorvaneTracker::Player player);
    void TrackerEventGamePlayStart();
    void TrackerEventGamePlayEnd();
    void TrackerEventLogout();

private:
    static constexpr const char* kNone = "null";  // becomes JSON's null in the record

    void SendAccess(int playSeconds);
    void Send(Json::Object record);
    engine::Routine Post(std::string body);
    engine::Routine CountPlay();

    CorvaneTracker::Settings m_settings;
    std::string m_trackerID = kNone, m_gameBuildVersion = kNone;
    bool m_hasPlayer = false;
    CorvaneTracker::Player m_player;
    engine::RoutineHandle m_play;
    double m_playStart = 0;  // start of the play time that hasn't been reported yet
};

}  // namespace game

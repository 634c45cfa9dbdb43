// Reports how far players get to three services: the publisher's tracker, the attribution service, which knows where
// players came from, and the social network. The server's record says which of them are on.
//     CorvaneTrackerManager::TrackerEventFunnelKpi(100016);  // a row of CLIENT_FUNNEL_INFO, once for each player
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/TSingleton.h"
#include "platform/sdk/CorvaneTracker.h"

namespace game {

class CorvaneTrackerManager final : public TSingleton<CorvaneTrackerManager> {
public:
    static void Init();           // call it once
    static void SettingEnable();  // call it when the server's record has come

    // The way into the game.
    static void TrackerEventFunnelInstallGame();
    static void TrackerEventFunnelInitializeStart() { Tell(CorvaneTracker::InitializeStart); }
    static void TrackerEventFunnelInitializeEnd() { Tell(CorvaneTracker::InitializeEnd); }
    static void TrackerEventFunnelPolicyStart() { Tell(CorvaneTracker::PolicyStart); }
    static void TrackerEventFunnelPolicyEnd() { Tell(CorvaneTracker::PolicyEnd); }
    static void TrackerEventFunnelAuthStart() { Tell(CorvaneTracker::AuthStart); }
    static void TrackerEventFunnelAuthEnd();
    static void TrackerEventFunnelDownloadStart();
    static void TrackerEventFunnelDownloadEnd();
    static void TrackerEventFunnelInGame() { Tell(CorvaneTracker::InGame); }
    static void TrackerEventFunnelTutorialStart();
    static void TrackerEventFunnelTutorialEnd();

    static void TrackerEventFunnelKpi(std::int64_t eventID);
    static void TrackerEventFunnelKpi(std::int64_t eventID, std::string_view eventName);  // each time, needs no row

    // Only for the attribution service and the social network. Event ids are rows of CLIENT_APPSFLYER_INFO.
    static void TrackerAppsflyerEvent(std::int64_t eventID);
    static void TrackerAppsflyerEvent(std::int64_t eventID, std::string_view eventName);
    static void TrackerAppsflyerLevel(int castleLevel);
    static void TrackerAppsflyerStartLevel(int castleLevel);  // the level that the player works towards
    static void TrackerEventPay(std::string_view packName, std::string_view currency, double price,
                                std::string_view order_id);
    static std::string GetAppsflyerID();  // identifies this installation

    // The player and play time.
    static void TrackerEventChangeUserInfo();
    static void TrackerEventGamePlayStart();
    static void TrackerEventGamePlayEnd();
    static void PauseBegin();
    static void PauseEnd();
    static void TrackerEventLogout();
    static void OnLogin();  // the next start of play is reported again

private:
    friend TSingleton;
    CorvaneTrackerManager() = default;

    static void Tell(const CorvaneTracker::Funnel& step);
    static void SendAttribution(std::string_view name, double socialValue);
    Json::Object PlayerValues() const;

    bool m_isCorvaneTracker = false, m_isAppflyer = false, m_isFacebook = false;  // which services are on
    bool m_bInit = false;
    bool m_bPatchDownloadStart = false;   // the start was reported, the end wasn't yet
    bool m_bEventGamePlayStart = false;   // reported since the login
    bool m_bCommonLogPlayeStart = false;  // the tracker is counting play time
    bool m_bSendUserInfo = false;         // the tracker knows who plays
    std::string m_userKey, m_userID, m_userLevel;
};

}  // namespace game

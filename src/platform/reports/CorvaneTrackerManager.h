// Tells the publisher how far players come, to three services: his tracker, the one that knows where players came from,
// and the social network. The server's record says which of them want to know.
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
    static void Init();           // once
    static void SettingEnable();  // when the server's record has come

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
    static void TrackerEventFunnelKpi(std::int64_t eventID, std::string_view eventName);  // each time, without a row

    // What only those hear who brought the player: rows of CLIENT_APPSFLYER_INFO.
    static void TrackerAppsflyerEvent(std::int64_t eventID);
    static void TrackerAppsflyerEvent(std::int64_t eventID, std::string_view eventName);
    static void TrackerAppsflyerLevel(int castleLevel);
    static void TrackerAppsflyerStartLevel(int castleLevel);  // that he works towards
    static void TrackerEventPay(std::string_view packName, std::string_view currency, double price,
                                std::string_view order_id);
    static std::string GetAppsflyerID();  // of this installation

    // The player, and when he plays.
    static void TrackerEventChangeUserInfo();
    static void TrackerEventGamePlayStart();
    static void TrackerEventGamePlayEnd();
    static void PauseBegin();
    static void PauseEnd();
    static void TrackerEventLogout();
    static void OnLogin();  // his play begins anew

private:
    friend TSingleton;
    CorvaneTrackerManager() = default;

    static void Tell(const CorvaneTracker::Funnel& step);
    static void SendAttribution(std::string_view name, double socialValue);
    Json::Object PlayerValues() const;

    bool m_isCorvaneTracker = false, m_isAppflyer = false, m_isFacebook = false;  // who wants to know
    bool m_bInit = false;
    bool m_bPatchDownloadStart = false;   // told, and its end not yet
    bool m_bEventGamePlayStart = false;   // told since the login
    bool m_bCommonLogPlayeStart = false;  // the tracker counts the time
    bool m_bSendUserInfo = false;         // it knows who plays
    std::string m_userKey, m_userID, m_userLevel;
};

}  // namespace game

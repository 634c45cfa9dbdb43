// The publisher's tracker, which records how far a player gets, who the player is, and when he plays.
// reports/CorvaneTrackerManager.h decides what is reported, and when.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumNames.h"
#include "core/text/Json.h"
#include "platform/sdk/IOS.h"

namespace game {

class CorvaneTracker {
public:
    static constexpr std::string_view CORVANE_TRACKER_VERSION = "1.9.6";

    enum class AUTH_TYPE { CORVANE = 1, RUD = 2, RUSSIA_101XP = 10 };
    enum class LOG_SERVER { QA = 1, REVIEW = 2, LIVE = 3 };
    enum class SUPPORTS { FIREBASE = 1 };  // other services that the tracker feeds
    struct Settings {
        int gameID = 0;
        int marketID = 0;  // the store, see CommonLog::Market_ID
        AUTH_TYPE authTypeID = AUTH_TYPE::CORVANE;
        int gCode = 0;
        std::optional<std::vector<SUPPORTS>> providers = {};
        LOG_SERVER targetServer = LOG_SERVER::LIVE;
        bool showConsoleLog = false;
    };
    static void Initialize(const Settings& settings);
    static void SetTrackerID(std::string_view trackerID);  // this installation's id at the attribution service
    static void SetGameBulidVersion(std::string_view gameBulidVersion);

    struct Funnel {
        std::string_view name;  // the plugin's method is called "trackerEventFunnel" + name
        int id;
        std::string_view text;
    };
    static constexpr Funnel InstallGame{"InstallGame", 1000, "install game"},
        InitializeStart{"InitializeStart", 2000, "initialize start"},
        DownloadStart{"DownloadStart", 2100, "download start"}, DownloadEnd{"DownloadEnd", 2200, "download end"},
        InitializeEnd{"InitializeEnd", 3000, "initialize end"}, PolicyStart{"PolicyStart", 3700, "policy start"},
        PolicyShowUI{"PolicyShowUI", 900000, "policy ui show"}, PolicyEnd{"PolicyEnd", 3800, "policy end"},
        AuthStart{"AuthStart", 3900, "auth start"}, AuthShowUI{"AuthShowUI", 900001, "login ui show"},
        AuthEnd{"AuthEnd", 4000, "auth end"}, InGame{"InGame", 4500, "access"},
        TutorialStart{"TutorialStart", 5000, "tutorial start"}, TutorialEnd{"TutorialEnd", 6000, "tutorial end"};
    static constexpr Funnel kFunnel[] = {InstallGame, InitializeStart, DownloadStart, DownloadEnd, InitializeEnd,
                                         PolicyStart, PolicyShowUI,    PolicyEnd,     AuthStart,   AuthShowUI,
                                         AuthEnd,     InGame,          TutorialStart, TutorialEnd};
    static void TrackerEventFunnel(const Funnel& step);
    static void TrackerEventFunnelKpi(int eventID, std::string_view eventName);

    struct Player {
        int worldID = 0;
        std::string gameServerID;
        int gameUserLevel = 0;
        std::string authUserKey, gameUserKey, gameSubUserKey;
    };
    static void TrackerEventChangeUserInfo(const Player& player);
    static void TrackerEvent(std::string_view eventName, const Json::Object& values);
    static void TrackerEventGamePlayStart();
    static void TrackerEventGamePlayEnd();
    static void TrackerEventLogout();

    // Empty if the tracker doesn't answer.
    static std::string GetDeviceOsVersion();
    static std::string GetDeviceModel();
    static std::string GetDeviceUDID();
    static std::string GetDeviceADID();  // the phone's id for advertisers

    struct IOS : Corvane::IOS {  // answers to the tracking question, which this phone doesn't ask
        static void TrackerEventFunnelATTShowUI() {}
        static void TrackerEventFunnelATTAllow() {}
        static void TrackerEventFunnelATTDeny() {}
    };
};
const EnumNames& NamesOf(CorvaneTracker::SUPPORTS);

}  // namespace game

#include "platform/reports/CorvaneTrackerManager.h"

#include "core/QDebug.h"
#include "data/local/LocalData.h"
#include "data/local/PlayerPrefsX.h"
#include "data/settings/NBuildSettings.h"
#include "data/tables/CLIENT_APPSFLYER_INFO.h"
#include "data/tables/CLIENT_FUNNEL_INFO.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Plugin.h"
#include "model/User.h"
#include "net/RuntimeData.h"
#include "platform/device/ZQPlugin.h"
#include "platform/sdk/Facebook.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/PaymentManager.h"

namespace game {

static constexpr int kGameID = 10, kWorldID = 1;
static constexpr int kLevelRow = 10000, kStartLevelRow = 10001;  // rows whose texts have a place for the level

// Calls the attribution service, which knows through which advert a player came.
template <class... A>
static void CallAttribution(std::string_view method, const A&... arguments) {
    engine::guarded("attribution", [&] { engine::callPlugin("AttributionPlugin", method, arguments...); });
}
std::string CorvaneTrackerManager::GetAppsflyerID() {
    std::string id;
    engine::guarded("attribution", [&] { id = engine::callPlugin<std::string>("AttributionPlugin", "GetId"); });
    return id;
}

void CorvaneTrackerManager::Init() {
    CorvaneTrackerManager& me = Instance();
    me.m_userKey.clear();
    me.m_userID.clear();
    me.m_userLevel.clear();
    const BS_Corvane& settings = NBuildSettings::Instance().GetApplier<BS_Corvane>();
    if (settings.developerLogin || std::exchange(me.m_bInit, true)) return;  // testers aren't counted
    me.m_bSendUserInfo = false;
    me.m_isCorvaneTracker = me.m_isAppflyer = me.m_isFacebook = true;

    const BS_PlayerSettings& player = NBuildSettings::Instance().GetApplier<BS_PlayerSettings>();
    const CommonLog log = PaymentManager::GetCommonLogInfo();
    CorvaneTracker::Initialize({.gameID = kGameID,
                                .marketID = log.Market_ID,
                                .gCode = ZQCorvaneSettings::GAME_CODE,
                                .providers = {{CorvaneTracker::SUPPORTS::FIREBASE}}});
    CorvaneTracker::SetGameBulidVersion(player.bundleVersion);
    CallAttribution("Initialize", settings.attributionKey, player.bundleIdentifier);
    CallAttribution("Start");
    CallAttribution("SetCustomerUserId", log.Device_ID.empty() ? engine::device().identifier : log.Device_ID);
    CorvaneTracker::SetTrackerID(GetAppsflyerID());
}
void CorvaneTrackerManager::SettingEnable() {
    CorvaneTrackerManager& me = Instance();
    if (!me.m_bInit) return;
    me.m_isCorvaneTracker = S3URL::IsCorvaneTarcker();
    me.m_isAppflyer = S3URL::IsAppflyer();
    me.m_isFacebook = S3URL::IsFaceBook();
}

// The way into the game

void CorvaneTrackerManager::Tell(const CorvaneTracker::Funnel& step) {
    if (Instance().m_isCorvaneTracker) CorvaneTracker::TrackerEventFunnel(step);
}
void CorvaneTrackerManager::TrackerEventFunnelInstallGame() {
    SendAttribution("App_Open", 1000);
    Tell(CorvaneTracker::InstallGame);
}
void CorvaneTrackerManager::TrackerEventFunnelAuthEnd() {
    SendAttribution("Completed Registration", 1004);
    Tell(CorvaneTracker::AuthEnd);
}
void CorvaneTrackerManager::TrackerEventFunnelTutorialStart() {
    TrackerAppsflyerEvent(1005);
    Tell(CorvaneTracker::TutorialStart);
}
void CorvaneTrackerManager::TrackerEventFunnelTutorialEnd() {
    TrackerAppsflyerEvent(1006);
    Tell(CorvaneTracker::TutorialEnd);
}

static constexpr std::string_view kDownloadTrace = "PatchDownload";
void CorvaneTrackerManager::TrackerEventFunnelDownloadStart() {
    CorvaneTrackerManager& me = Instance();
    SendAttribution("Additional download_Start", 1002);
    if (!me.m_isCorvaneTracker) return;
    me.m_bPatchDownloadStart = true;
    Tell(CorvaneTracker::DownloadStart);
    NPerformancePlugin::AddTrace(kDownloadTrace);
}
void CorvaneTrackerManager::TrackerEventFunnelDownloadEnd() {
    CorvaneTrackerManager& me = Instance();
    if (!me.m_bPatchDownloadStart) return;
    SendAttribution("Additional download_Complete", 1003);
    if (!me.m_isCorvaneTracker) return;
    me.m_bPatchDownloadStart = false;
    Tell(CorvaneTracker::DownloadEnd);
    NPerformancePlugin::StopTrace(kDownloadTrace);
}

void CorvaneTrackerManager::TrackerEventFunnelKpi(std::int64_t eventID) {
    if (!Instance().m_isCorvaneTracker) return;
    const auto* const row = CLIENT_FUNNEL_INFO::Instance().GetTABLE(eventID);
    const std::string key = *Format("TrackerEventFunnelKpi_{0}_{1}", User::UserID(), eventID);
    if (!row || PlayerPrefsX::GetInt32(key, 0) == 1) return;
    TrackerEventFunnelKpi(eventID, row->step_name);
    PlayerPrefsX::SetData(key, 1);
}
void CorvaneTrackerManager::TrackerEventFunnelKpi(std::int64_t eventID, std::string_view eventName) {
    if (Instance().m_isCorvaneTracker) CorvaneTracker::TrackerEventFunnelKpi(static_cast<int>(eventID), eventName);
}

// The attribution service and the social network

Json::Object CorvaneTrackerManager::PlayerValues() const {
    Json::Object values;
    for (const auto& [name, value] :
         {std::pair("user_key", &m_userKey), {"userid", &m_userID}, {"af_level", &m_userLevel}}) {
        if (!value->empty()) values.emplace_back(name, *value);
    }
    return values;
}
void CorvaneTrackerManager::SendAttribution(std::string_view name, double socialValue) {
    const CorvaneTrackerManager& me = Instance();
    if (me.m_isAppflyer) CallAttribution("SendEvent", name, Json(me.PlayerValues()).Write());
    if (me.m_isFacebook) engine::guarded("Facebook", [&] { Corvane::Facebook::LogEvent(name, socialValue); });
}

static std::string AppsflyerName(std::int64_t row) {  // empty without such a row
    const auto* const found = CLIENT_APPSFLYER_INFO::Instance().GetTABLE(row);
    return found ? std::string(found->step_name) : "";
}
void CorvaneTrackerManager::TrackerAppsflyerEvent(std::int64_t eventID) {
    if (const std::string name = AppsflyerName(eventID); !name.empty()) TrackerAppsflyerEvent(eventID, name);
}
void CorvaneTrackerManager::TrackerAppsflyerEvent(std::int64_t eventID, std::string_view eventName) {
    SendAttribution(eventName, static_cast<double>(eventID));
}
static std::string LevelName(std::int64_t row, int level) {
    const auto name = Format(AppsflyerName(row), level);
    return name ? *name : "";
}
void CorvaneTrackerManager::TrackerAppsflyerLevel(int castleLevel) {
    if (const std::string name = LevelName(kLevelRow, castleLevel); !name.empty()) SendAttribution(name, kLevelRow);
}
void CorvaneTrackerManager::TrackerAppsflyerStartLevel(int castleLevel) {
    const std::string name = LevelName(kStartLevelRow, castleLevel);
    if (!name.empty()) SendAttribution(name, kStartLevelRow);
}
void CorvaneTrackerManager::TrackerEventPay(std::string_view packName, std::string_view currency, double price,
                                            std::string_view order_id) {
    const CorvaneTrackerManager& me = Instance();
    if (me.m_isAppflyer) {
        Json::Object values = me.PlayerValues();
        values.emplace_back("af_currency", currency);
        values.emplace_back("af_revenue", *Format("{0}", price));
        values.emplace_back("product_id", packName);
        values.emplace_back("order_id", order_id);
        CallAttribution("SendEvent", "Purchase", Json(std::move(values)).Write());
    }
    if (me.m_isFacebook) {
        engine::guarded("Facebook", [&] {
            Corvane::Facebook::LogPurchase(price, currency, {{"packagename", packName}});
        });
    }
}

// The player and play time

static bool IsValidate() {
    const char* const missing = LocalData::ServerID < 1    ? "ServerID"
                                : LocalData::AccountNo < 1 ? "AccountID"
                                : LocalData::UserID < 1    ? "UserID"
                                                           : nullptr;
    if (missing) QDebug::LogError("Can't find a {0}", missing);
    return !missing;
}
void CorvaneTrackerManager::TrackerEventChangeUserInfo() {
    CorvaneTrackerManager& me = Instance();
    if (!me.m_bInit) return;
    if (me.m_isCorvaneTracker && !LocalData::AccountID.Value().empty()) {
        if (!IsValidate()) return;
        if (User::CastleLevel() == 0) QDebug::LogError(" Level == 0 ");
        const int level = User::GetCastleLevel();
        me.m_userKey = LocalData::AccountID;
        me.m_userID = std::to_string(LocalData::UserID);
        me.m_userLevel = std::to_string(level);
        CorvaneTracker::TrackerEventChangeUserInfo({.worldID = kWorldID,
                                                    .gameServerID = std::to_string(LocalData::ServerID),
                                                    .gameUserLevel = level,
                                                    .authUserKey = me.m_userKey,
                                                    .gameUserKey = std::to_string(LocalData::AccountNo),
                                                    .gameSubUserKey = me.m_userID});
    }
    me.m_bSendUserInfo = true;
}

void CorvaneTrackerManager::TrackerEventGamePlayStart() {
    CorvaneTrackerManager& me = Instance();
    if (!me.m_bInit) return;
    if (User::CastleLevel() == 1) TrackerAppsflyerLevel(1);
    if (!me.m_isCorvaneTracker || !me.m_bSendUserInfo) return;
    if (!std::exchange(me.m_bCommonLogPlayeStart, true)) CorvaneTracker::TrackerEventGamePlayStart();
    if (std::exchange(me.m_bEventGamePlayStart, true)) return;
    constexpr int kPlayStart = 4500;
    const auto* const row = CLIENT_FUNNEL_INFO::Instance().GetTABLE(kPlayStart);
    if (row) TrackerEventFunnelKpi(kPlayStart, row->step_name);
}
void CorvaneTrackerManager::TrackerEventGamePlayEnd() {
    CorvaneTrackerManager& me = Instance();
    if (!me.m_bInit || !me.m_isCorvaneTracker || !me.m_bSendUserInfo) return;
    me.m_bCommonLogPlayeStart = false;
    CorvaneTracker::TrackerEventGamePlayEnd();
}
void CorvaneTrackerManager::PauseBegin() {
    Instance().m_bCommonLogPlayeStart = false;
}
void CorvaneTrackerManager::PauseEnd() {
    if (RuntimeData::NetDataStateInfo.GameStarted) TrackerEventGamePlayStart();
}
void CorvaneTrackerManager::OnLogin() {
    Instance().m_bEventGamePlayStart = Instance().m_bCommonLogPlayeStart = false;
}
void CorvaneTrackerManager::TrackerEventLogout() {
    CorvaneTrackerManager& me = Instance();
    if (!me.m_isCorvaneTracker) return;
    CorvaneTracker::TrackerEventLogout();
    me.m_bPatchDownloadStart = me.m_bEventGamePlayStart = me.m_bSendUserInfo = false;
    me.m_userKey.clear();
    me.m_userID.clear();
    me.m_userLevel.clear();
}

}  // namespace game

/*
 * Builds tracking records as JSON and posts them to the tracker's server. Funnel steps and access
 * records both go through Send, which adds the common fields and starts Post as a routine. Between
 * the start and end of play, CountPlay sends an access record every maxtime seconds, and
 * m_playStart marks where the unreported stretch begins. Initialize has to come first, because
 * Send and Post read the game's ids and the target server from the settings.
 */
#include "platform/sdk/CorvaneTrackerEtcHelper.h"

#include "core/QDebug.h"
#include "core/time/Time.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/TimeText.h"
#include "engine/Device.h"
#include "engine/Frame.h"
#include "engine/WebRequest.h"

namespace game {

static constexpr int kFunnel = 1, kAccess = 2, kWindows = 3, kPlaying = 2;  // record types, platform, access type

// The text "null", which is also the default of the tracker id and build version, becomes a real
// JSON null. An empty text stays empty.
static Json Text(const std::string& text) {
    return text == "null" ? Json() : Json(text);
}

void CorvaneTrackerEtcHelper::TrackerEventFunnelKpi(int eventID, std::string_view eventName) {
    // For InstallGame this gives step_id "1000", as text, and step_name "install game".
    Send({{"subid", kFunnel}, {"step_id", std::to_string(eventID)}, {"step_name", Text(std::string(eventName))}});
}
void CorvaneTrackerEtcHelper::SendAccess(int playSeconds) {
    // Without a player these fields are null, so the record doesn't claim world "0" or level "0".
    const auto text = [this](const std::string& value) { return m_hasPlayer ? Text(value) : Json(); };
    Send({{"subid", kAccess},
          {"world_id", text(std::to_string(m_player.worldID))},
          {"server_name", text(m_player.gameServerID)},
          {"auth_method_id", static_cast<int>(m_settings.authTypeID)},
          {"auth_account_name", text(m_player.authUserKey)},
          {"game_account_name", text(m_player.gameUserKey)},
          {"game_user_level", text(std::to_string(m_player.gameUserLevel))},
          {"game_sub_user_name", text(m_player.gameSubUserKey)},
          {"access_type_id", std::to_string(kPlaying)},
          {"play_seconds", playSeconds}});
}
void CorvaneTrackerEtcHelper::Send(Json::Object record) {
    const engine::Device& device = engine::device();
    const Json::Object common = {
        {"logid", 1},
        {"ip", ""},
        {"game_id", m_settings.gameID},
        {"corvane_game_code", m_settings.gCode},
        {"game_build_version", Text(m_gameBuildVersion)},
        {"market_id", m_settings.marketID},
        {"os_id", kWindows},
        {"os_version", Text(device.operatingSystem)},
        {"device_id", Text(device.identifier)},
        {"device_model", Text(device.model)},
        {"tracker_account_id", Text(m_trackerID)},
        {"ad_id", Json()},
        {"client_log_time", FormatTime(LocalTime(DeviceNow().time_since_epoch()), "yyyy-MM-dd HH:mm:ss")},
        {"log_sdk_version", CorvaneTracker::CORVANE_TRACKER_VERSION},
        {"app_id", Json()}};
    // `record` is the function's own copy, so the common fields can be appended after its specific
    // ones.
    record.insert(record.end(), common.begin(), common.end());
    // The server gets a "logs" array, here with one record per request.
    run(Post(Json(Json::Object{{"logs", Json::Array{std::move(record)}}}).Write()));
}
// The body is taken by value because the routine goes on after Send has returned; a reference
// would dangle.
engine::Routine CorvaneTrackerEtcHelper::Post(std::string body) {
    const BS_Corvane& addresses = NBuildSettings::Instance().GetApplier<BS_Corvane>();
    // QA and REVIEW both go to trackerQAURL.
    const bool isLive = m_settings.targetServer == CorvaneTracker::LOG_SERVER::LIVE;
    auto request = engine::WebRequest::post(
        (isLive ? addresses.trackerURL : addresses.trackerQAURL) + "/collect/v2/logs", body, "application/json");
    request.timeout = 60;
    co_await request.send();
    // The outcome is just logged. A failed record isn't sent again.
    request.status() == 200 ? QDebug::LogForce("Success!!{0}", request.text())
                            : QDebug::LogForce("Failed!!{0}", request.error());
}

void CorvaneTrackerEtcHelper::TrackerEventChangeUserInfo(CorvaneTracker::Player player) {
    m_player = std::move(player);
    m_hasPlayer = true;
}
void CorvaneTrackerEtcHelper::TrackerEventGamePlayStart() {
    // Comes before the check, so a repeated start also writes a record of 0 seconds but leaves the
    // running count alone.
    SendAccess(0);
    if (m_play) return QDebug::LogForce("already running");
    // Set before the routine starts, since both CountPlay and the end of play subtract it.
    m_playStart = engine::frame().realTime;
    m_play = run(CountPlay());
}
engine::Routine CorvaneTrackerEtcHelper::CountPlay() {
    // Each pass moves the start forward, so no second is reported twice. Playing for 700 seconds
    // gives records of about 300 and 300, and the end of play adds the last 100.
    for (;; m_playStart = engine::frame().realTime) {
        co_await engine::realSeconds(maxtime);
        SendAccess(static_cast<int>(engine::frame().realTime - m_playStart));
    }
}
void CorvaneTrackerEtcHelper::TrackerEventGamePlayEnd() {
    if (!m_play) return QDebug::LogForce("not running");
    // Stopped before the last record, so CountPlay can't report the same stretch again.
    m_play.stop();
    SendAccess(static_cast<int>(engine::frame().realTime - m_playStart));
}
void CorvaneTrackerEtcHelper::TrackerEventLogout() {
    // Must come before the flag is cleared, or the last access record would lose its player
    // fields.
    TrackerEventGamePlayEnd();
    m_hasPlayer = false;
}

}  // namespace game

/*
 * Passes the game's tracking events and device questions to the native CorvaneTrackerPlugin. The
 * methods are thin wrappers around Call, which addresses the plugin's method by its text name and
 * guards against failure. Answers come back directly as return values, not through the callback
 * manager. No state is kept here.
 */
#include "platform/sdk/CorvaneTracker.h"

#include "engine/Log.h"
#include "platform/sdk/CorvaneCallbackManager.h"

namespace game {

const EnumNames& NamesOf(CorvaneTracker::SUPPORTS) {
    static const EnumNames names("CORVANE_TRACKER_SUPPORTS", {{"FIREBASE", 1}});
    return names;
}

// When a report fails, the game goes on.
template <class R = void, class... A>
static R Call(std::string_view method, const A&... arguments) {
    // A void call has no value to hold, so it needs a branch of its own.
    if constexpr (std::is_void_v<R>) {
        engine::guarded("the tracker", [&] { engine::callPlugin("CorvaneTrackerPlugin", method, arguments...); });
    } else {
        // Keeps its default when the plugin call fails, which is why the device getters below
        // return an empty string then.
        R answer{};
        engine::guarded("the tracker",
                        [&] { answer = engine::callPlugin<R>("CorvaneTrackerPlugin", method, arguments...); });
        return answer;
    }
}

void CorvaneTracker::Initialize(const Settings& settings) {
    std::string providers;
    // Without providers the plugin gets an empty text, which differs from an empty list, written
    // as "[]". With FIREBASE it gets ["FIREBASE"].
    if (settings.providers) {
        Json::Array names;
        for (const SUPPORTS provider : *settings.providers) names.emplace_back(EnumName(provider));
        providers = Json(std::move(names)).Write();
    }
    // Arguments reach the plugin by position, so their order is part of the agreement with the
    // native side.
    Call("initialize", settings.gameID, settings.marketID, settings.authTypeID, settings.gCode, providers,
         settings.targetServer, settings.showConsoleLog);
}
void CorvaneTracker::SetTrackerID(std::string_view trackerID) {
    Call("setTrackerID", trackerID);
}
void CorvaneTracker::SetGameBulidVersion(std::string_view gameBulidVersion) {
    // The quoted text is the name that the plugin is asked for. Renaming the C++ method must leave
    // it alone.
    Call("setGameBulidVersion", gameBulidVersion);
}

void CorvaneTracker::TrackerEventFunnel(const Funnel& step) {
    // InstallGame calls "trackerEventFunnelInstallGame". The step's id and text aren't sent, as
    // the method name already says which step it is.
    Call("trackerEventFunnel" + std::string(step.name));
}
void CorvaneTracker::TrackerEventFunnelKpi(int eventID, std::string_view eventName) {
    // Here the step is told by its arguments, so steps outside kFunnel can be reported too.
    Call("trackerEventFunnelKpi", eventID, eventName);
}
void CorvaneTracker::TrackerEventChangeUserInfo(const Player& player) {
    Call("trackerEventChangeUserInfo", player.worldID, player.gameServerID, player.gameUserLevel, player.authUserKey,
         player.gameUserKey, player.gameSubUserKey);
}
void CorvaneTracker::TrackerEvent(std::string_view eventName, const Json::Object& values) {
    // The values travel as a single JSON text, not as separate arguments.
    Call("trackerEvent", eventName, Json(values).Write());
}
void CorvaneTracker::TrackerEventGamePlayStart() {
    Call("trackerEventGamePlayStart");
}
void CorvaneTracker::TrackerEventGamePlayEnd() {
    Call("trackerEventGamePlayEnd");
}
void CorvaneTracker::TrackerEventLogout() {
    Call("trackerEventLogout");
}

std::string CorvaneTracker::GetDeviceOsVersion() {
    return Call<std::string>("getDeviceOsVersion");
}
std::string CorvaneTracker::GetDeviceModel() {
    return Call<std::string>("getDeviceModel");
}
std::string CorvaneTracker::GetDeviceUDID() {
    return Call<std::string>("getDeviceUDID");
}
std::string CorvaneTracker::GetDeviceADID() {
    return Call<std::string>("getDeviceADID");
}

}  // namespace game

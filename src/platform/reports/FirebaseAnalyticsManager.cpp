#include "platform/reports/FirebaseAnalyticsManager.h"

#include "core/Enums.h"
#include "core/QDebug.h"
#include "engine/Log.h"
#include "engine/Plugin.h"
#include "model/Global.h"
#include "model/player/ContentStateManager.h"

namespace game {

static constexpr std::string_view kPlugin = "AnalyticsPlugin";

void FirebaseAnalyticsManager::CheckDependencies() {
    engine::guarded("analytics", [] {
        const int status = engine::callPlugin<int>(kPlugin, "CheckAndFixDependencies");
        if (status != 0) QDebug::LogError("Could not resolve all Firebase dependencies: {0}", status);
    });
}

// When a report fails, the game goes on.
template <class... A>
static void Send(const A&... event) {
    if (!Global::ContentStateManager().GetContentStateActive(EnumContentState::FIREBASE_LOG)) return;
    engine::guarded("analytics", [&] { engine::callPlugin(kPlugin, "LogEvent", event...); });
}
void FirebaseAnalyticsManager::LogEvent(std::string_view eventName) {
    Send(eventName);
}
void FirebaseAnalyticsManager::LogEvent(std::string_view eventName, std::string_view parameterName,
                                        int parameterValue) {
    Send(eventName, parameterName, parameterValue);
}
void FirebaseAnalyticsManager::LogRevenue(std::string_view eventName, const Json::Object& parameters) {
    engine::guarded("analytics", [&] { engine::callPlugin(kPlugin, "LogEvent", eventName, Json(parameters).Write()); });
}
void FirebaseAnalyticsManager::SetUserID(std::string_view userID) {
    engine::guarded("analytics", [&] { engine::callPlugin(kPlugin, "SetUserID", userID); });
}

}  // namespace game

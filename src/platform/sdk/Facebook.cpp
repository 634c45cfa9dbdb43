#include "platform/sdk/Facebook.h"

#include "engine/Frame.h"
#include "platform/sdk/CorvaneCallbackManager.h"

namespace game::Corvane {

static constexpr std::string_view kPlugin = "FacebookPlugin";

void Facebook::ActivateApp(std::string_view facebookAppID) {  // posted, so that the phone's own windows needn't wait
    engine::post([id = std::string(facebookAppID)] { engine::callPlugin(kPlugin, "ActivateApp", id); });
}
void Facebook::SetIsDebugEnabled(bool enable) {
    engine::callPlugin(kPlugin, "SetIsDebugEnabled", enable);
}
void Facebook::AddPermissions(const std::vector<std::string>& permissions) {
    std::string all;
    for (const std::string& permission : permissions) all += (all.empty() ? "" : ",") + permission;
    engine::callPlugin(kPlugin, "AddPermissions", all);
}

void Facebook::LogEvent(std::string_view eventName, std::optional<double> valueToSum, const Json::Object& parameters) {
    Json::Object event;
    if (!eventName.empty()) event.emplace_back("logEvent", eventName);
    if (valueToSum) event.emplace_back("valueToSum", *valueToSum);
    if (!parameters.empty()) event.emplace_back("parameters", parameters);
    engine::callPlugin(kPlugin, "LogAppEvent", Json(std::move(event)).Write());
}
void Facebook::LogPurchase(double purchaseAmount, std::string_view currency, const Json::Object& parameters) {
    Json::Object event = {{"logPurchase", purchaseAmount}};
    if (!currency.empty()) event.emplace_back("currency", currency);
    if (!parameters.empty()) event.emplace_back("parameters", parameters);
    engine::callPlugin(kPlugin, "LogAppEvent", Json(std::move(event)).Write());
}

static CorvaneDelegate ForData(Facebook::Callback<const Json&> callback) {
    return [callback = std::move(callback)](const BaseResult& answer) { callback(answer.CorvaneResult, answer.Data); };
}
void Facebook::ExecuteGraphRequest(std::string_view graphPath, Callback<const Json&> callback) {
    Ask(kPlugin, "ExecuteGraphRequest", ForData(std::move(callback)), graphPath);
}
void Facebook::ExecuteGraphRequest(std::string_view graphQuery, const Json::Object& parameters, HTTPMethod httpMethod,
                                   Callback<const Json&> callback) {
    static constexpr std::string_view kMethods[] = {"GET", "POST", "DELETE"};
    Json::Object request;
    if (!graphQuery.empty()) request.emplace_back("graphQuery", graphQuery);
    request.emplace_back("httpMethod", kMethods[static_cast<int>(httpMethod)]);
    if (!parameters.empty()) request.emplace_back("parameters", parameters);
    Ask(kPlugin, "ExecuteGraphRequest", ForData(std::move(callback)), Json(std::move(request)).Write());
}
void Facebook::OpenFriendFinderDialog(Callback<> callback) {
    Ask(kPlugin, "OpenFriendFinderDialog", ForResult(std::move(callback)));
}
void Facebook::UploadImageToMediaLibrary(Callback<> callback) {
    Ask(kPlugin, "UploadImageToMediaLibrary", ForResult(std::move(callback)));
}
void Facebook::UploadVideoToMediaLibrary(Callback<> callback) {
    Ask(kPlugin, "UploadVideoToMediaLibrary", ForResult(std::move(callback)));
}
void Facebook::AppRequest(std::string_view, OGActionType, std::string_view, const std::vector<std::string>&,
                          std::string_view, std::string_view, Callback<const Json&> callback) {
    ForData(std::move(callback))(NotSupported());
}
void Facebook::Share(std::string_view, Callback<> callback) {
    ForResult(std::move(callback))(NotSupported());
}

}  // namespace game::Corvane

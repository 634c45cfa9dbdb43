/*
 * Passes the game's calls on to the common plugin by two routes. Settings, device data and toasts
 * go straight through engine::callPlugin, and a value comes back at once; requests and windows go
 * through Ask, whose answer is converted and given to the callback later. Init also records its
 * arguments in the shared Settings object. The service addresses are the only answer kept in this
 * file: a successful request stores them, and GetServiceURLs reads them.
 */
#include "platform/sdk/Common.h"

#include <algorithm>

#include "platform/sdk/Auth.h"
#include "platform/sdk/CorvaneCallbackManager.h"
#include "platform/sdk/Settings.h"

namespace game::Corvane {

static constexpr std::string_view kPlugin = "CommonPlugin";
static Common::ServiceURLs s_serviceURLs;

// The values go into Settings before the plugin is called, so code that runs because of that call
// already finds them there. The market is stored as ActiveMarket, a separate field from the
// SelectAOSMarket that InitWithEditor reads.
void Common::Init(std::string_view clientSecretKey, int gameCode, Market market, LogLevel logLevel) {
    Settings& settings = Settings::Instance();
    settings.ActiveMarket = market;
    settings.LogMode = logLevel;
    settings.ClientSecretKey = clientSecretKey;
    settings.GameCode = gameCode;
    engine::callPlugin(kPlugin, "Init", clientSecretKey, gameCode, market, logLevel);
}
void Common::InitWithEditor() {
    // A copy, not a reference: Init writes to the shared object while it still uses the arguments
    // it got from here. The providers follow after Init because the plugin must be initialised
    // first.
    const Settings settings = Settings::Instance();
    Init(settings.ClientSecretKey, settings.GameCode, settings.SelectAOSMarket, settings.LogMode);
    Auth::SetAuthProviders(settings.AuthProviders());
}

// This switch and those below go straight to the plugin, and nothing is remembered here. Only the
// VTC switch and the language can be read back.
void Common::SetChinaBuild(bool enable) {
    engine::callPlugin(kPlugin, "SetChinaBuild", enable);
}
void Common::SetUseChineseRealNameDuplicate(bool enable) {
    engine::callPlugin(kPlugin, "SetUseChineseRealNameDuplicate", enable);
}
void Common::SetIsOneStoreIapReleaseMode(bool isRelease) {
    engine::callPlugin(kPlugin, "SetIsOneStoreIapReleaseMode", isRelease);
}
void Common::SetNewPolicyUI(bool enable) {
    engine::callPlugin(kPlugin, "SetNewPolicyUI", enable);
}
void Common::SetActiveGuestTypeInLoginUI(bool enable) {
    engine::callPlugin(kPlugin, "SetActiveGuestTypeInLoginUI", enable);
}
void Common::SetVTCEnabled(bool enable) {
    engine::callPlugin(kPlugin, "SetVTCEnabled", enable);
}
// Asks the plugin instead of a local copy, so the answer is the plugin's own state.
bool Common::GetVTCEnabled() {
    return engine::callPlugin<bool>(kPlugin, "GetVTCEnabled");
}
void Common::SetCorvaneLanguage(std::string_view languageCode) {
    engine::callPlugin(kPlugin, "SetCorvaneLanguage", languageCode);
}
std::string Common::GetCorvaneLanguage() {
    return engine::callPlugin<std::string>(kPlugin, "GetCorvaneLanguage");
}

// An answer without data is skipped, so the callback isn't run for a mere confirmation; it isn't
// told of a failure either, as it gets no Result. The reader keeps the callback and can call it
// many times, so whatever the callback refers to must live as long as events can arrive.
void Common::SetNativeEventReceiver(engine::Callable<void(const Json&)> callback) {
    Ask(kPlugin, "SetNativeEventReceiver", [callback = std::move(callback)](const BaseResult& answer) {
        if (!answer.Data.IsNull()) callback(answer.Data);
    });
}

// The four device getters cache nothing: each call goes to the plugin again, so a caller that
// needs a value often should keep it.
std::string Common::GetDeviceMCC() {
    return engine::callPlugin<std::string>(kPlugin, "GetDeviceMCC");
}
std::string Common::GetDeviceLanguage() {
    return engine::callPlugin<std::string>(kPlugin, "GetDeviceLanguage");
}
std::string Common::GetDeviceId() {
    return engine::callPlugin<std::string>(kPlugin, "GetDeviceId");
}
std::string Common::GetDeviceModel() {
    return engine::callPlugin<std::string>(kPlugin, "GetDeviceModel");
}

// The reference stays valid, but the next successful request changes the texts behind it. Copy an
// address that must not change.
const Common::ServiceURLs& Common::GetServiceURLs() {
    return s_serviceURLs;
}
void Common::RequestCorvaneServiceURL(std::string_view branchURL, Callback<const Json&> callback) {
    const auto read = [callback = std::move(callback)](const BaseResult& answer) {
        const auto url = [&](std::string_view name) { return answer.Data.At(name).As<std::string>(); };
        // The values are assigned by position, so their order must follow the fields of
        // ServiceURLs: "content" goes to Contents, "bill" to Billing, "sys" to System and "push"
        // to Message. They are stored before the callback runs, so it can already use
        // GetServiceURLs.
        if (answer.IsSuccess()) s_serviceURLs = {url("account"), url("content"), url("bill"), url("sys"), url("push")};
        // After a failure the callback gets a null Json, not the data that came with the error.
        callback(answer.CorvaneResult, answer.IsSuccess() ? answer.Data : Json());
    };
    Ask(kPlugin, "RequestCorvaneServiceURL", read, branchURL);
}

void Common::ShowToast(std::string_view message) {
    engine::callPlugin(kPlugin, "ShowToast", message);
}
void Common::ShowWebviewByUI(bool enableLoadingBar, std::string_view url, Callback<> callback) {
    Ask(kPlugin, "ShowWebviewByUI", ForResult(std::move(callback)), enableLoadingBar, url);
}
void Common::ShowShareUI(std::string_view text, Callback<> callback) {
    Ask(kPlugin, "ShowShareUI", ForResult(std::move(callback)), text);
}
void Common::CopyText(std::string_view text, Callback<> callback) {
    Ask(kPlugin, "CopyText", ForResult(std::move(callback)), text);
}

// The plugin returns text, which is parsed here. Text that isn't valid JSON gives nullopt, the
// same as having no information.
std::optional<MaintenanceInfo> Common::GetMaintenanceInfo() {
    const auto info = Json::Parse(engine::callPlugin<std::string>(kPlugin, "GetMaintenanceInfo"));
    return info ? MaintenanceInfo::Read(*info) : std::nullopt;
}
void Common::RequestMaintenanceInfo(Callback<const std::optional<MaintenanceInfo>&> callback) {
    Ask(kPlugin, "RequestMaintenanceInfo", [callback = std::move(callback)](const BaseResult& answer) {
        // Read is tried only after a success, so the data of an error is never taken for a
        // maintenance notice.
        callback(answer.CorvaneResult, answer.IsSuccess() ? MaintenanceInfo::Read(answer.Data) : std::nullopt);
    });
}
void Common::ShowMaintenanceInfoByUI(Callback<> callback) {
    Ask(kPlugin, "ShowMaintenanceInfoByUI", ForResult(std::move(callback)));
}

void Common::RequestPolicyURL(std::string_view language, Callback<const Json&> callback) {
    const auto read = [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, answer.Data);
    };
    Ask(kPlugin, "RequestPolicyURL", read, language);
}
void Common::RequestPolicyInfo(Callback<const std::vector<CorvanePolicyInfo>&> callback) {
    Ask(kPlugin, "RequestPolicyInfo", [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, CorvanePolicyInfo::ReadAll(answer));
    });
}
void Common::ShowPolicyUI(Callback<const std::vector<CorvanePolicyInfo>&> callback) {
    Ask(kPlugin, "ShowPolicyUI", [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, CorvanePolicyInfo::ReadAll(answer));
    });
}
void Common::CheckUserPolicy(Callback<bool, const std::vector<CorvaneUserPolicyInfo>&> callback) {
    Ask(kPlugin, "CheckUserPolicy", [callback = std::move(callback)](const BaseResult& answer) {
        const auto policies = CorvaneUserPolicyInfo::ReadAll(answer);
        // Optional policies don't count: one required and accepted plus one optional and declined
        // gives true, while a single required one not accepted gives false.
        const bool agreed =
            std::ranges::all_of(policies, [](const auto& policy) { return !policy.Required || policy.AgreePolicyed; });
        // all_of is true for an empty list, so without the test for success a failed call that
        // brought no policies would count as agreement. A successful answer with no policies does
        // count as agreement.
        callback(answer.CorvaneResult, answer.IsSuccess() && agreed, policies);
    });
}
// Sends one JSON text of the form {"agreedPolicyList": [...]}. Every policy passed in lands in
// that list without a check, so pass only those the player has accepted.
void Common::UpdateUserPolicy(const std::vector<CorvanePolicyInfo>& policyInfos, Callback<> callback) {
    Json::Array policies;
    for (const CorvanePolicyInfo& policy : policyInfos) policies.push_back(policy.getJsonInfo());
    Ask(kPlugin, "UpdateUserPolicy", ForResult(std::move(callback)),
        Json(Json::Object{{"agreedPolicyList", std::move(policies)}}).Write());
}

void Common::CheckExistGoogleUser(Callback<bool> callback) {
    Ask(kPlugin, "CheckExistGoogleUser", [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, IsTrue(answer.Member("is_exist")));
    });
}
// Shared by both notice requests, whose answers are read in the same way.
static CorvaneDelegate ForNotices(Common::Callback<const CorvaneNoticeInfos&> callback) {
    return [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, CorvaneNoticeInfos::Read(answer));
    };
}
void Common::RequestNoticeInfos(Callback<const CorvaneNoticeInfos&> callback) {
    Ask(kPlugin, "RequestNoticeInfos", ForNotices(std::move(callback)));
}
// Both numbers are ints and are sent in this order, so swapping them would compile without a
// warning.
void Common::RequestNoticeInfosWithUserData(int lv, int vip, Callback<const CorvaneNoticeInfos&> callback) {
    Ask(kPlugin, "RequestNoticeInfosWithUserData", ForNotices(std::move(callback)), lv, vip);
}
void Common::RequestCountryCode(Callback<const std::string&> callback) {
    Ask(kPlugin, "RequestCountryCode", [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, answer.Member("code").As<std::string>());
    });
}

}  // namespace game::Corvane

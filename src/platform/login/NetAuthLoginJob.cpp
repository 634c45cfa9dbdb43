/*
 * Sends the account ID, password and platform tokens to the account server as JSON and hands its
 * answer to the caller. Connect checks and stores the login data, packs it into parameters and
 * starts the job; OnExecute then builds one request body and posts it until an answer is final or
 * the tries are used up. ReadAnswer turns a response into an error code, and IsWorthAnotherTry
 * decides from that code whether to go on. The outcome goes to the callback, except that a success
 * during server maintenance restarts the game.
 */
#include "platform/login/NetAuthLoginJob.h"

#include "core/BlockScreen.h"
#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/Windows.h"
#include "core/jobs/SingleJobManager.h"
#include "core/text/Json.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/Language.h"
#include "engine/Device.h"
#include "engine/WebRequest.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/RuntimeData.h"
#include "platform/device/Phone.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/shop/PaymentManager.h"

namespace game {

static constexpr int kOwnLogin = 1, kPublisherLogin = 2;  // the server's numbers for these ways to log in
static constexpr std::size_t kMaxAnswer = 1 << 20;        // far more than a genuine answer needs

// Carries the arguments of Connect into the job, which gets them as plain JobParams and casts them
// back. The strings are copies, so the caller's may go away while the job runs.
struct NetAuthLoginParams : JobParams {
    std::string AuthAddress, ID, PW;
    int LimitedCountOfConnect = 0;
    NetAuthLoginJob::AuthConnectCompleted FnCompleted;
};

// An empty url, ID or password fails at once through the callback, before anything is stored or
// sent. So fnCompleted can run before Connect returns.
void NetAuthLoginJob::Connect(const std::string& url, const std::string& accountID, const std::string& accountPW,
                              int limitedCountOfConnect, AuthConnectCompleted fnCompleted) {
    FirebaseAnalyticsManager::LogEvent("Connect");
    for (const auto& [value, name] : {std::pair(&url, "url"), {&accountID, "id"}, {&accountPW, "pw"}}) {
        if (!value->empty()) continue;
        QDebug::LogError("NetGameConnector::ConnectToAuth. {0} is empty.", name);
        return fnCompleted(proto::Error::E_CLIENT_FAIL_CONNECT_AUTH, Json());
    }
    // Stored before the request goes out, so these values stay in LocalData even if the server
    // then refuses the login.
    LocalData::AccountID = accountID;
    LocalData::AccountPW = accountPW;
    const auto params = std::make_shared<NetAuthLoginParams>();
    params->AuthAddress = url;
    params->ID = accountID;
    params->PW = accountPW;
    params->LimitedCountOfConnect = limitedCountOfConnect;
    params->FnCompleted = std::move(fnCompleted);
    SingleJobManager::Instance().Execute<NetAuthLoginJob>(Ptr<JobParams>(params));
}

// OnExecute calls this once for all tries, so each try sends the same tokens. A tester's request
// has empty tokens and falls back to the device's own identifier.
static std::string MakeRequest(const NetAuthLoginParams& params) {
    // Testers log in without the platform.
    const bool isTester = NBuildSettings::Instance().GetApplier<BS_Corvane>().developerLogin;
    const std::string deviceID = isTester ? "" : PaymentManager::GetCommonLogInfo().Device_ID;
    return Json(Json::Object{
                    {"accnt_id", params.ID},
                    {"password", params.PW},
                    {"auth_type", isTester ? kOwnLogin : kPublisherLogin},
                    {"platform", Util::GetPlayerPlatform()},
                    {"device_id", deviceID.empty() ? engine::device().identifier : deviceID},
                    {"client_ver", NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().GetBundleVersion()},
                    {"auth_key", isTester ? "" : Corvane::Auth::GetAccessToken()},
                    {"refresh_key", isTester ? "" : Corvane::Auth::GetRefreshToken()},
                    {"mcc_code", ZQCorvaneSettings::MCC},
                    {"language", static_cast<int>(Language::Instance().GetLanguageCode())},
                    {"server_ip", ""},
                    {"server_port", 0}})
        .Write();
}

// A success counts only if the answer names a game server to connect to.
static bool IsLogin(const Json& data) {
    const int port = data.At("server_port").As<int>();
    // The port must lie between 1 and 65535, as 1 << 16 is 65536.
    return !data.At("user_id").IsNull() && !data.At("server_ip").As<std::string>().empty() && port > 0 &&
           port < 1 << 16 && data.At("status").As<int>() != static_cast<int>(EnumAuthStatus::None);
}
// Fills data only once the text has proved to be a JSON object. Text that can't be parsed counts
// as a failed connection and is tried again, whereas valid JSON of another kind, such as a list,
// is an E_AUTH_NO_JSONSTYLE error.
static proto::Error ReadAnswer(const engine::WebRequest& request, Json& data) {
    using enum proto::Error;
    if (!request.ok()) return E_CLIENT_FAIL_CONNECT_AUTH;
    const Result<Json> answer = Json::Parse(request.text());
    if (!answer) return E_CLIENT_FAIL_CONNECT_AUTH;
    if (!answer->If<Json::Object>()) return E_AUTH_NO_JSONSTYLE;
    data = *answer;
    const Json& result = data.At("result");
    // A result that is there but can't be read as a number must not reach the cast below, where it
    // could pass for a real code.
    if (!result.IsNull() && !result.To<int>()) return E_CLIENT_FAIL_CONNECT_AUTH;
    const auto error = static_cast<proto::Error>(result.As<int>());
    return error == E_SUCCCEED && !IsLogin(data) ? E_AUTH_NO_JSONSTYLE : error;
}

// A failed connection is always tried again. Other errors are repeated only if they have no custom
// message and are no graver than a warning, since the rest would hardly change within seconds.
static bool IsWorthAnotherTry(proto::Error result) {
    if (result == proto::Error::E_CLIENT_FAIL_CONNECT_AUTH) return true;
    return result != proto::Error::E_SUCCCEED && !NetErrorHelper::IsCustomErrorMsg(result) &&
           NetErrorHelper::GetErrorCodeLevel(result) <= NetErrorHelper::ErrorCodeLevel::Warning;
}

engine::Routine NetAuthLoginJob::OnExecute(Ptr<JobParams> param) {
    // The reference stays valid across the waits below because the coroutine holds param itself.
    const auto& params = static_cast<const NetAuthLoginParams&>(*param);
    const std::string body = MakeRequest(params);
    proto::Error result{};
    Json data;
    for (int tries = 1; tries <= params.LimitedCountOfConnect; ++tries) {
        if (GameFlow::IsInGame() && !Windows::IsOpen("GUI_TitleScreen")) Util::ShowNetworkScreen();
        auto request = engine::WebRequest::post(params.AuthAddress, body, "application/json");
        // The time grows with the square of the try: 5, 20 and 45 seconds for three tries, so a
        // slow connection gets a real chance later on.
        request.timeout = DEFAULT_TIMEOUT * tries * tries;
        request.maxSize = kMaxAnswer;
        co_await request.send();
        result = ReadAnswer(request, data);
        if (!IsWorthAnotherTry(result)) break;
        co_await engine::realSeconds(0.5);
    }
    // The flag is read and cleared only after a success, so a failed login leaves the maintenance
    // mark in place. When it was set, the game reboots and the callback isn't called.
    if (result == proto::Error::E_SUCCCEED && std::exchange(RuntimeData::ServerMaintenance, false)) {
        GameFlow::Reboot();
    } else {
        params.FnCompleted(result, data);
    }
}

}  // namespace game

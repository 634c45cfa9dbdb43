#include "platform/sdk/Auth.h"

#include <algorithm>

#include "core/text/JsonRecord.h"
#include "platform/sdk/CorvaneCallbackManager.h"
#include "platform/sdk/Settings.h"

namespace game::Corvane {

static constexpr std::string_view kPlugin = "AuthPlugin";

const EnumNames& NamesOf(Auth::EmailOperationType) {
    static const EnumNames names("EmailOperationType", {{"EMAIL_FIND_PASSWD", 11},
                                                        {"EMAIL_DUPLICATE", 12},
                                                        {"EMAIL_CHANGE_PASSWORD", 13},
                                                        {"EMAIL_CHECK_PASSWORD", 14}});
    return names;
}
const EnumNames& NamesOf(Auth::ProfileUIState) {
    static const EnumNames names("ProfileUIState", {{"WITHDRAW", 0}, {"DUPLICATE_ACCOUNT", 1}, {"CLOSED", 2}});
    return names;
}

bool Auth::ExistUser::IsExistUser(AuthType type) const {
    return std::ranges::find(mExistUserAuthType, type) != mExistUserAuthType.end();
}

// Answered at once

bool Auth::HasAccessToken() {
    return engine::callPlugin<bool>(kPlugin, "HasAccessToken");
}
bool Auth::IsLoggedIn() {
    return engine::callPlugin<bool>(kPlugin, "IsLoggedIn");
}
bool Auth::IsAlreadyLogin() {
    return engine::callPlugin<bool>(kPlugin, "IsAlreadyLogin");
}
std::string Auth::GetAccessToken() {
    return engine::callPlugin<std::string>(kPlugin, "GetAccessToken");
}
std::string Auth::GetRefreshToken() {
    return engine::callPlugin<std::string>(kPlugin, "GetRefreshToken");
}
bool Auth::IsGuestUser() {
    return engine::callPlugin<bool>(kPlugin, "IsGuestUser");
}
std::optional<Auth::AuthType> Auth::GetCurrentAuthType() {
    const int type = engine::callPlugin<int>(kPlugin, "GetCurrentAuthType");
    return type == -1 ? std::nullopt : std::optional(static_cast<AuthType>(type));
}
void Auth::SetIgnoreEULA(bool ignoreEULA) {
    engine::callPlugin(kPlugin, "SetIgnoreEULA", ignoreEULA);
}
void Auth::SetAuthProviders(const std::vector<AuthProvider>& authProviders) {
    Json::Array providers;
    for (const AuthProvider& provider : authProviders) providers.push_back(provider.ForPlugin());
    engine::callPlugin(kPlugin, "SetAuthProviders", Json(std::move(providers)).Write());
}
void Auth::SetCustomerServiceInfo(std::string_view gameNickName, std::string_view gameServerName,
                                  std::string_view userFieldsJson) {
    engine::callPlugin(kPlugin, "SetCustomerServiceInfo", gameNickName, gameServerName, userFieldsJson);
}

// Login

void Auth::Login(AuthType authType, Callback<> callback) {
    Ask(kPlugin, "LoginWithType", ForResult(std::move(callback)), authType);
}
void Auth::Login(AuthType authType, std::string_view snsAccessToken, Callback<> callback) {
    Ask(kPlugin, "LoginWithType", ForResult(std::move(callback)), authType, snsAccessToken);
}
void Auth::LoginWithEmail(std::string_view email, std::string_view password, Callback<> callback) {
    Ask(kPlugin, "LoginWithEmail", ForResult(std::move(callback)), email, password);
}
void Auth::LoginWithJoin(std::string_view email, std::string_view password, Callback<> callback) {
    Ask(kPlugin, "LoginWithJoin", ForResult(std::move(callback)), email, password);
}
void Auth::LoginWithKakao(std::string_view kakaoAccessToken, std::string_view kakaoPlayerId, Callback<> callback) {
    Ask(kPlugin, "LoginWithKakao", ForResult(std::move(callback)), kakaoAccessToken, kakaoPlayerId);
}
void Auth::LoginByUI(LoginUIType loginUIType, Callback<> callback) {
    Ask(kPlugin, "LoginByUI", ForResult(std::move(callback)), loginUIType);
}
void Auth::LoginByPGS(std::string_view userKey, Callback<> callback) {
    Ask(kPlugin, "LoginByPGS", ForResult(std::move(callback)), userKey);
}
void Auth::LoginByOTPW(Callback<> callback) {
    callback(NotSupported().CorvaneResult);
}
void Auth::Logout(Callback<> callback) {
    Ask(kPlugin, "Logout", ForResult(std::move(callback)));
}
void Auth::Withdraw(Callback<> callback) {
    Ask(kPlugin, "Withdraw", ForResult(std::move(callback)));
}
void Auth::ResetGuest(Callback<> callback) {
    Ask(kPlugin, "ResetGuest", ForResult(std::move(callback)));
}

// Links

void Auth::LinkServiceWithAuthType(AuthType authType, Callback<> callback) {
    Ask(kPlugin, "LinkServiceWithAuthType", ForResult(std::move(callback)), authType);
}
void Auth::LinkServiceWithAuthType(AuthType authType, std::string_view snsAccessToken, Callback<> callback) {
    Ask(kPlugin, "LinkServiceWithAuthType", ForResult(std::move(callback)), authType, snsAccessToken);
}
void Auth::LinkServiceWithEmail(std::string_view email, std::string_view password, Callback<> callback) {
    Ask(kPlugin, "LinkServiceWithEmail", ForResult(std::move(callback)), email, password);
}
void Auth::LinkServiceWithGuestByUI(Callback<> callback) {
    Ask(kPlugin, "LinkServiceWithGuestByUI", ForResult(std::move(callback)));
}

// The platform's windows

void Auth::ShowCustomerServiceByUI(std::string_view gameNickName, std::string_view gameServerName,
                                   std::string_view userFieldsJson, Callback<> callback) {
    Ask(kPlugin, "ShowCustomerServiceByUI", ForResult(std::move(callback)), gameNickName, gameServerName,
        userFieldsJson);
}
void Auth::ShowProfileByUI(Callback<ProfileUIState, const std::string&> callback) {
    Ask(kPlugin, "ShowProfileByUI", [callback = std::move(callback)](const BaseResult& answer) {
        auto state = ProfileUIState::CLOSED;
        static_cast<void>(ReadJson(answer.Member("profile_ui_state"), state));
        callback(answer.CorvaneResult, state, answer.Member("profile_ui_data").As<std::string>());
    });
}
void Auth::ShowClickWrapByUI(Callback<const std::vector<CorvanePolicyInfo>&> callback) {
    Ask(kPlugin, "ShowClickWrapByUI", [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, CorvanePolicyInfo::ReadAll(answer));
    });
}
void Auth::ShowChineseRealNameAuthByUI(Callback<> callback) {
    Ask(kPlugin, "ShowChineseRealNameAuthByUI", ForResult(std::move(callback)));
}
void Auth::ShowKRAgreeAdPushUI(Callback<> callback) {
    Ask(kPlugin, "ShowKRAgreeAdPushUI", ForResult(std::move(callback)));
}
void Auth::UpdateProfileImage(Callback<> callback) {
    Ask(kPlugin, "UpdateProfileImage", ForResult(std::move(callback)));
}

// Questions

void Auth::CheckExistGuest(Callback<bool> callback) {
    Ask(kPlugin, "CheckExistGuest", [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, answer.IsSuccess() && answer.Data.At("game_exists").As<int>() != 0);
    });
}
void Auth::CheckExistUserWithVXID(Callback<const ExistUser&> callback) {
    Ask(kPlugin, "CheckExistUserWithVXID", [callback = std::move(callback)](const BaseResult& answer) {
        ExistUser user;
        for (const Json& service : answer.Items("services"))
            user.mExistUserAuthType.push_back(static_cast<AuthType>(service.As<int>()));
        callback(answer.CorvaneResult, user);
    });
}
void Auth::RequestMergeAccount(std::string_view userkey, Callback<> callback) {
    Ask(kPlugin, "RequestMergeAccount", ForResult(std::move(callback)), userkey);
}
void Auth::RequestVerifyAccount(AuthType authType, Callback<const std::string&> callback) {
    const auto read = [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, answer.IsSuccess() ? answer.Data.Write() : "");
    };
    Ask(kPlugin, "RequestVerifyAccount", read, authType);
}
void Auth::ManagementEmailAccount(EmailOperationType operationType, std::string_view email, std::string_view password,
                                  Callback<> callback) {
    Json::Object arguments = {{"operationType", EnumName(operationType)}};
    if (!email.empty()) arguments.emplace_back("email", email);
    if (!password.empty()) arguments.emplace_back("password", password);
    Ask(kPlugin, "ManagementEmailAccount", ForResult(std::move(callback)), Json(std::move(arguments)).Write());
}
void Auth::RequestUserKeyByPGS(Callback<const std::vector<PGSUserInfo>&> callback) {
    Ask(kPlugin, "RequestUserKeyByPGS", [callback = std::move(callback)](const BaseResult& answer) {
        std::vector<PGSUserInfo> users;
        for (const Json& user : answer.Items("pgs_user_infos")) {
            users.push_back({user.At("userkey").As<std::string>(), user.At("collected_login_type").As<int>(),
                             user.At("pgs_display_name").As<std::string>(),
                             user.At("pgs_info_collect_date").As<std::int64_t>()});
        }
        callback(answer.CorvaneResult, users);
    });
}

// Real names

void Auth::CheckExistChineseRealName(Callback<bool, const std::string&> callback) {
    Ask(kPlugin, "CheckExistChineseRealName", [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, answer.Member("exists").As<int>() == 1,
                 answer.Member("value").As<std::string>());
    });
}
void Auth::AddChineseRealName(std::string_view realName, std::string_view idNumber,
                              Callback<const std::string&> callback) {
    const auto read = [callback = std::move(callback), asked = std::string(idNumber)](const BaseResult& answer) {
        callback(answer.CorvaneResult, answer.IsSuccess() ? answer.Data.At("value").As<std::string>() : asked);
    };
    Ask(kPlugin, "AddChineseRealName", read, realName, idNumber);
}
void Auth::CheckDuplicateExistChineseIDNumber(std::string_view idNumber, Callback<bool, const std::string&> callback) {
    const auto read = [callback = std::move(callback), asked = std::string(idNumber)](const BaseResult& answer) {
        callback(answer.CorvaneResult, answer.Member("exists").As<int>() == 1,
                 answer.IsSuccess() ? answer.Data.At("value").As<std::string>() : asked);
    };
    Ask(kPlugin, "CheckDuplicateExistChineseIDNumber", read, idNumber);
}

void Auth::RequestExistRealName(std::string_view, Callback<bool, const std::string&> callback) {
    callback(NotSupported().CorvaneResult, false, "");
}
void Auth::RequestOPTWInfo(Callback<const std::string&> callback) {
    callback(NotSupported().CorvaneResult, "");
}
void Auth::RequestPccUrl(bool, std::string_view, Callback<const std::string&> callback) {
    callback(NotSupported().CorvaneResult, "");
}
void Auth::RequestPccInfoByGameLocalMode(Callback<const PCCInfo&> callback) {
    callback(NotSupported().CorvaneResult, {});
}

}  // namespace game::Corvane

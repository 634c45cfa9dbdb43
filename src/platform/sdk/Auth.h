// The player's platform account: login, linked services, and the platform's own windows for all that.
//     Corvane::Auth::Login(Corvane::Auth::GUEST, [](const Corvane::Result& result) { … });
// Values that only a successful call returns are empty when the call fails.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumNames.h"
#include "engine/Callable.h"
#include "platform/sdk/CommonInfos.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

// A declaration is enough here, because SetAuthProviders only names the type in a reference to a
// vector. Code that builds such a vector needs the full definition.
struct AuthProvider;

class Auth {
public:
    // The numbers are explicit and have gaps, so an enumerator's position says nothing about its
    // value. A new entry without a number would take the one before it plus one: after GUEST = 1
    // it would become 2.
    enum AuthType {
        AUTO_LOGIN = 0,  // the same way as last time
        GUEST = 1,
        EMAIL = 3,
        FACEBOOK = 4,
        GOOGLE = 5,
        JOIN = 10,
        FB_GAMEROOM = 23,
        GAMECENTER = 26,
        APPLE = 31,
        VTC = 38
    };
    // Scoped, so that its AUTO_LOGIN doesn't clash with the unscoped AuthType::AUTO_LOGIN in the
    // same class.
    enum class LoginUIType { AUTO_LOGIN, LOGIN_UI, SWITCH_ACCOUNT_UI };
    enum class EmailOperationType {
        EMAIL_FIND_PASSWD = 11,
        EMAIL_DUPLICATE = 12,
        EMAIL_CHANGE_PASSWORD = 13,
        EMAIL_CHECK_PASSWORD = 14
    };
    // WITHDRAW is 0, so a value-initialised state reads as WITHDRAW. The callback of
    // ShowProfileByUI must therefore look at its Result before it acts on the state.
    enum class ProfileUIState { WITHDRAW, DUPLICATE_ACCOUNT, CLOSED };

    struct ExistUser {  // login types for which this device already has an account
        std::vector<AuthType> mExistUserAuthType;
        bool IsExistUser(AuthType type) const;
        // True as soon as one type is listed, whichever it is: {GUEST} gives true, and only an
        // empty list gives false. Ask IsExistUser about one particular type.
        bool IsExistUserAll() const { return !mExistUserAuthType.empty(); }
        std::string ToString() const;
    };
    struct PGSUserInfo {  // an account that the phone's game service knows
        std::string UserKey;
        // A plain int rather than an AuthType, so it can also hold a number for which AuthType has
        // no enumerator.
        int CollectedLoginType = 0;
        std::string PGSDisplayName;
        // Starts at 0, so a 0 can also mean that no date was filled in.
        std::int64_t PGSInfoCollectDate = 0;
        std::string ToString() const;
    };
    struct PCCInfo {
        std::string ID, Name, RegData;
        std::string ToString() const;
    };

    // More lists what follows the Result: Callback<> takes a Result alone, and Callback<bool>
    // takes a Result and a bool. The Result comes first in each form.
    template <class... More>
    using Callback = engine::Callable<void(const Result&, More...)>;

    // Answered at once. Tokens never go into a log.
    static bool HasAccessToken();
    static bool IsLoggedIn();
    static bool IsAlreadyLogin();
    static std::string GetAccessToken();
    static std::string GetRefreshToken();
    static bool IsGuestUser();
    // An empty optional means that there is no current type. Test the optional itself and not the
    // number in it, since AUTO_LOGIN is 0 and still a value.
    static std::optional<AuthType> GetCurrentAuthType();
    static void SetIgnoreEULA(bool ignoreEULA);
    // Common::InitWithEditor calls this right after Common::Init. Common::Init doesn't pass on any
    // providers, so a game that calls it directly has to call this too.
    static void SetAuthProviders(const std::vector<AuthProvider>& authProviders);
    static void SetCustomerServiceInfo(std::string_view gameNickName, std::string_view gameServerName,
                                       std::string_view userFieldsJson);

    static void Login(AuthType authType, Callback<> callback);
    static void Login(AuthType authType, std::string_view snsAccessToken, Callback<> callback);
    // A string_view doesn't own its text, and a temporary string passed here is gone when the
    // calling statement ends. Whatever is needed after the return must be copied first.
    static void LoginWithEmail(std::string_view email, std::string_view password, Callback<> callback);
    static void LoginWithJoin(std::string_view email, std::string_view password, Callback<> callback);
    static void LoginWithKakao(std::string_view kakaoAccessToken, std::string_view kakaoPlayerId, Callback<> callback);
    static void LoginByUI(LoginUIType loginUIType, Callback<> callback);
    static void LoginByPGS(std::string_view userKey, Callback<> callback);
    static void LoginByOTPW(Callback<> callback);
    static void Logout(Callback<> callback);
    static void Withdraw(Callback<> callback);
    static void ResetGuest(Callback<> callback);

    static void LinkServiceWithAuthType(AuthType authType, Callback<> callback);
    static void LinkServiceWithAuthType(AuthType authType, std::string_view snsAccessToken, Callback<> callback);
    static void LinkServiceWithEmail(std::string_view email, std::string_view password, Callback<> callback);
    static void LinkServiceWithGuestByUI(Callback<> callback);

    static void ShowCustomerServiceByUI(std::string_view gameNickName, std::string_view gameServerName,
                                        std::string_view userFieldsJson, Callback<> callback);
    static void ShowProfileByUI(Callback<ProfileUIState, const std::string&> callback);
    static void ShowClickWrapByUI(Callback<const std::vector<CorvanePolicyInfo>&> callback);
    static void ShowChineseRealNameAuthByUI(Callback<> callback);
    static void ShowKRAgreeAdPushUI(Callback<> callback);
    static void UpdateProfileImage(Callback<> callback);

    // A false alone doesn't tell "no guest" from a failed call; the Result does.
    static void CheckExistGuest(Callback<bool> callback);
    // An empty ExistUser is ambiguous in the same way, since IsExistUserAll is false for it after
    // a failure too.
    static void CheckExistUserWithVXID(Callback<const ExistUser&> callback);
    static void RequestMergeAccount(std::string_view userkey, Callback<> callback);
    static void RequestVerifyAccount(AuthType authType, Callback<const std::string&> callback);
    // One entry point for the four operations, chosen by operationType. No parameter has a
    // default, so a password argument must be given for each of them.
    static void ManagementEmailAccount(EmailOperationType operationType, std::string_view email,
                                       std::string_view password, Callback<> callback);
    static void RequestUserKeyByPGS(Callback<const std::vector<PGSUserInfo>&> callback);

    // The callbacks tell whether there is a real name, and what is known of it. An id number that was asked for comes
    // back when the call fails.
    static void CheckExistChineseRealName(Callback<bool, const std::string&> callback);
    static void AddChineseRealName(std::string_view realName, std::string_view idNumber,
                                   Callback<const std::string&> callback);
    static void CheckDuplicateExistChineseIDNumber(std::string_view idNumber,
                                                   Callback<bool, const std::string&> callback);

    // This platform refuses these at once.
    static void RequestExistRealName(std::string_view countryCode, Callback<bool, const std::string&> callback);
    static void RequestOPTWInfo(Callback<const std::string&> callback);
    static void RequestPccUrl(bool isGameLocalMode, std::string_view redirectUrl,
                              Callback<const std::string&> callback);
    static void RequestPccInfoByGameLocalMode(Callback<const PCCInfo&> callback);
};
// Only the parameter's type matters: it selects the overload. AuthType and LoginUIType have no
// such overload here.
const EnumNames& NamesOf(Auth::EmailOperationType);
const EnumNames& NamesOf(Auth::ProfileUIState);

}  // namespace game::Corvane

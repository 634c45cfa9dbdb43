// The platform's common services: initialisation, service addresses, data of the phone, policies, notices, and a few
// windows. Values that only a successful call returns are empty when the call fails.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Callable.h"
#include "platform/sdk/CommonInfos.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

enum class LogLevel;
enum class Market;

class Common {
public:
    template <class... More>
    using Callback = engine::Callable<void(const Result&, More...)>;

    // Before all other calls.
    static void Init(std::string_view clientSecretKey, int gameCode, Market market, LogLevel logLevel);
    static void InitWithEditor();  // with the values in Settings.h

    static void SetChinaBuild(bool enable);
    static void SetUseChineseRealNameDuplicate(bool enable);
    static void SetIsOneStoreIapReleaseMode(bool isRelease);
    static void SetNewPolicyUI(bool enable);
    static void SetActiveGuestTypeInLoginUI(bool enable);
    static void SetVTCEnabled(bool enable);
    static bool GetVTCEnabled();
    static void SetCorvaneLanguage(std::string_view languageCode);  // of the platform's windows, such as "en"
    static std::string GetCorvaneLanguage();

    // The callback gets every event that the platform raises by itself, as JSON.
    static void SetNativeEventReceiver(engine::Callable<void(const Json&)> callback);

    static std::string GetDeviceMCC();
    static std::string GetDeviceLanguage();
    static std::string GetDeviceId();
    static std::string GetDeviceModel();

    // Addresses of the platform's services. Empty until they were requested; a failed request changes none.
    struct ServiceURLs {
        std::string Account, Contents, Billing, System, Message;
    };
    static const ServiceURLs& GetServiceURLs();
    static void RequestCorvaneServiceURL(std::string_view branchURL, Callback<const Json&> callback);

    static void ShowToast(std::string_view message);
    static void ShowWebviewByUI(bool enableLoadingBar, std::string_view url, Callback<> callback);
    static void ShowShareUI(std::string_view text, Callback<> callback);
    static void CopyText(std::string_view text, Callback<> callback);

    static std::optional<MaintenanceInfo> GetMaintenanceInfo();  // what is known already
    static void RequestMaintenanceInfo(Callback<const std::optional<MaintenanceInfo>&> callback);
    static void ShowMaintenanceInfoByUI(Callback<> callback);

    static void RequestPolicyURL(std::string_view language, Callback<const Json&> callback);
    static void RequestPolicyInfo(Callback<const std::vector<CorvanePolicyInfo>&> callback);
    static void ShowPolicyUI(Callback<const std::vector<CorvanePolicyInfo>&> callback);
    // The bool tells whether the player has agreed to all required policies.
    static void CheckUserPolicy(Callback<bool, const std::vector<CorvaneUserPolicyInfo>&> callback);
    static void UpdateUserPolicy(const std::vector<CorvanePolicyInfo>& policyInfos, Callback<> callback);

    static void CheckExistGoogleUser(Callback<bool> callback);
    static void RequestNoticeInfos(Callback<const CorvaneNoticeInfos&> callback);
    static void RequestNoticeInfosWithUserData(int lv, int vip, Callback<const CorvaneNoticeInfos&> callback);
    static void RequestCountryCode(Callback<const std::string&> callback);
};

}  // namespace game::Corvane

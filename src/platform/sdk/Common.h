// The platform's common services: their start and addresses, what the phone is, policies, notices, and a few windows.
// What only has a meaning when the call succeeds is empty when it fails.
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
    static void InitWithEditor();  // as Settings.h says

    static void SetChinaBuild(bool enable);
    static void SetUseChineseRealNameDuplicate(bool enable);
    static void SetIsOneStoreIapReleaseMode(bool isRelease);
    static void SetNewPolicyUI(bool enable);
    static void SetActiveGuestTypeInLoginUI(bool enable);
    static void SetVTCEnabled(bool enable);
    static bool GetVTCEnabled();
    static void SetCorvaneLanguage(std::string_view languageCode);  // of its windows, "en"
    static std::string GetCorvaneLanguage();

    // What the platform itself has to tell, again and again, as JSON.
    static void SetNativeEventReceiver(engine::Callable<void(const Json&)> callback);

    static std::string GetDeviceMCC();
    static std::string GetDeviceLanguage();
    static std::string GetDeviceId();
    static std::string GetDeviceModel();

    // Addresses of its services. Empty until the platform has told them; a failure changes none.
    struct ServiceURLs {
        std::string Account, Contents, Billing, System, Message;
    };
    static const ServiceURLs& GetServiceURLs();
    static void RequestCorvaneServiceURL(std::string_view branchURL, Callback<> callback);

    static void ShowToast(std::string_view message);
    static void ShowWebviewByUI(bool enableLoadingBar, std::string_view url, Callback<> callback);
    static void ShowShareUI(std::string_view text, Callback<> callback);
    static void CopyText(std::string_view text, Callback<> callback);

    static std::optional<MaintenanceInfo> GetMaintenanceInfo();  // as it is known already
    static void RequestMaintenanceInfo(Callback<const std::optional<MaintenanceInfo>&> callback);
    static void ShowMaintenanceInfoByUI(Callback<> callback);

    static void RequestPolicyURL(std::string_view language, Callback<const Json&> callback);
    static void RequestPolicyInfo(Callback<const std::vector<CorvanePolicyInfo>&> callback);
    static void ShowPolicyUI(Callback<const std::vector<CorvanePolicyInfo>&> callback);
    static void CheckUserPolicy(Callback<bool, const std::vector<CorvaneUserPolicyInfo>&> callback);  // all required?
    static void UpdateUserPolicy(const std::vector<CorvanePolicyInfo>& policyInfos, Callback<> callback);

    static void CheckExistGoogleUser(Callback<bool> callback);
    static void RequestNoticeInfos(Callback<const CorvaneNoticeInfos&> callback);
    static void RequestNoticeInfosWithUserData(int lv, int vip, Callback<const CorvaneNoticeInfos&> callback);
    static void RequestCountryCode(Callback<const std::string&> callback);
};

}  // namespace game::Corvane

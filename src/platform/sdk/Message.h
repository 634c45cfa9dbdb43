// Messages that reach the player outside of the game, from the platform's servers or from the phone itself.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/Callable.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

class Message {
public:
    enum class PUSH_STATUS { PUSH_ON = 0, PUSH_OFF = 2 };
    struct PushToken {  // the phone's address for messages
        enum class TYPE { FCM, ADM, APNS };
        TYPE Type = TYPE::FCM;
        std::string Value;
        std::string ToString() const;
    };
    struct AdPushInfo {  // whether the player wants advertising
        std::string AdType;
        PUSH_STATUS PushStatus = PUSH_STATUS::PUSH_OFF;
        std::int64_t ChangedTime = 0;
        std::string ToString() const;
    };
    template <class... More>
    using Callback = engine::Callable<void(const Result&, More...)>;

    static void SetFCMSenderID(std::string_view gcmSenderID);
    static void SetNotificationIconStyle(std::string_view smallIcon, std::string_view largeIcon);
    static std::optional<PushToken> GetPushToken();
    static std::optional<PushToken> GetPushTokenWithType(PushToken::TYPE pushType);
    static void RequestRegisterPushToken(std::string_view userKey, std::string_view pushToken, Callback<> callback);
    static void SetPushEnabled(bool isEnable, Callback<> callback);  // nothing happens before a login
    static void SendToUser(std::string_view userKey, std::string_view title, std::string_view message,
                           Callback<> callback);
    static void RequestPushStatus(Callback<std::optional<PUSH_STATUS>> callback);
    static void UpdateAdPushStatus(bool isShowToast, PUSH_STATUS pushStatus,
                                   Callback<const std::optional<AdPushInfo>&> callback);

    static void SendLocalPush(int eventID, bool alwaysIsShow, std::int64_t delaySeconds, std::string_view title,
                              std::string_view content);
    static void CancelLocalPush(int eventID);
    static void CancelAllLocalPush();
};

}  // namespace game::Corvane

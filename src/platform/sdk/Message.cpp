#include "platform/sdk/Message.h"

#include "platform/sdk/CorvaneCallbackManager.h"
#include "platform/sdk/JLog.h"
#include "platform/sdk/User.h"

namespace game::Corvane {

static constexpr std::string_view kPlugin = "MessagePlugin";

void Message::SetFCMSenderID(std::string_view gcmSenderID) {
    engine::callPlugin(kPlugin, "SetFCMSenderID", gcmSenderID);
}
void Message::SetNotificationIconStyle(std::string_view smallIcon, std::string_view largeIcon) {
    engine::callPlugin(kPlugin, "SetNotificationIconStyle", smallIcon, largeIcon);
}

static std::optional<Message::PushToken> ReadToken(const std::string& text) {
    using TYPE = Message::PushToken::TYPE;
    const auto token = Json::Parse(text);
    if (!token) return std::nullopt;
    const auto type = static_cast<TYPE>(token->At("type").As<int>());
    return Message::PushToken{type == TYPE::ADM || type == TYPE::APNS ? type : TYPE::FCM,
                              token->At("push_token").As<std::string>()};
}
std::optional<Message::PushToken> Message::GetPushToken() {
    return ReadToken(engine::callPlugin<std::string>(kPlugin, "GetPushToken"));
}
std::optional<Message::PushToken> Message::GetPushTokenWithType(PushToken::TYPE pushType) {
    return ReadToken(engine::callPlugin<std::string>(kPlugin, "GetPushTokenWithType", pushType));
}
void Message::RequestRegisterPushToken(std::string_view userKey, std::string_view pushToken, Callback<> callback) {
    Ask(kPlugin, "RequestRegisterPushToken", ForResult(std::move(callback)), userKey, pushToken);
}

void Message::SetPushEnabled(bool isEnable, Callback<> callback) {
    if (!User::LocalUser()) return JLog("User Profile is null");
    Ask(kPlugin, "SetPushEnabled", ForResult(std::move(callback)), isEnable);
}
void Message::SendToUser(std::string_view userKey, std::string_view title, std::string_view message,
                         Callback<> callback) {
    Ask(kPlugin, "SendToUser", ForResult(std::move(callback)), userKey, title, message);
}
void Message::RequestPushStatus(Callback<std::optional<PUSH_STATUS>> callback) {
    Ask(kPlugin, "RequestPushStatus", [callback = std::move(callback)](const BaseResult& answer) {
        const auto number = answer.Member("status").To<int>();
        const bool known = number == 0 || number == 2;
        callback(answer.CorvaneResult, known ? std::optional(static_cast<PUSH_STATUS>(*number)) : std::nullopt);
    });
}
void Message::UpdateAdPushStatus(bool isShowToast, PUSH_STATUS pushStatus,
                                 Callback<const std::optional<AdPushInfo>&> callback) {
    const auto read = [callback = std::move(callback)](const BaseResult& answer) {
        if (!answer.IsSuccess()) return callback(answer.CorvaneResult, std::nullopt);
        const bool on = answer.Data.At("changed_ad_status").As<std::string>() == "on";
        callback(answer.CorvaneResult, AdPushInfo{answer.Data.At("changed_ad_type").As<std::string>(),
                                                  on ? PUSH_STATUS::PUSH_ON : PUSH_STATUS::PUSH_OFF,
                                                  answer.Data.At("changed_date").As<std::int64_t>()});
    };
    Ask(kPlugin, "UpdateAdPushStatus", read, isShowToast, pushStatus);
}

void Message::SendLocalPush(int eventID, bool alwaysIsShow, std::int64_t delaySeconds, std::string_view title,
                            std::string_view content) {
    engine::callPlugin(kPlugin, "SendLocalPush", eventID, alwaysIsShow, delaySeconds, title, content);
}
void Message::CancelLocalPush(int eventID) {
    engine::callPlugin(kPlugin, "CancelLocalPush", eventID);
}
void Message::CancelAllLocalPush() {
    engine::callPlugin(kPlugin, "CancelAllLocalPush");
}

}  // namespace game::Corvane

#include "platform/device/PushLogin.h"

#include "core/QDebug.h"
#include "core/text/Json.h"
#include "platform/device/ZQPlugin.h"

namespace game {

std::optional<Util::PushLogin> Util::PushLoginCheck() {
    const std::string message = ZQPushPlugin::GetPushJson();
    if (message.empty()) return std::nullopt;
    const auto outer = Json::Parse(message);
    const auto event = outer ? Json::Parse(outer->At("pushEvent").As<std::string>()) : outer;
    if (!event) {
        QDebug::LogError("UserChangeController PushToken Parsing exception : {0}", event.Why());
        return std::nullopt;
    }
    PushLogin login{event->At("uid").As<std::string>(), event->At("sn").As<std::string>()};
    if (!login.uid.empty() && !login.sn.empty()) return login;
    QDebug::LogError("UserChangeController Push UID or SN is 0");
    return std::nullopt;
}

}  // namespace game

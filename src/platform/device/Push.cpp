#include "platform/device/Push.h"

#include "platform/device/ZQPlugin.h"

namespace game {

std::string Util::GetPushToken() {
    return ZQPushPlugin::GetPushToken();
}

}  // namespace game

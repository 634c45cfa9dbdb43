/*
 * Hands the request for the push token on to ZQPushPlugin.
 */
#include "platform/Push.h"

#include "platform/ZQPlugin.h"

namespace game {

std::string Util::GetPushToken() {
    return ZQPushPlugin::GetPushToken();
}

}  // namespace game

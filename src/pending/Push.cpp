/*
 * Records each request for the push token through NotBuilt, by name.
 */
#include "platform/Push.h"

#include "pending/NotBuilt.h"

namespace game {

std::string Util::GetPushToken() {
    NotBuilt("Util::GetPushToken");
    return "";
}

}  // namespace game

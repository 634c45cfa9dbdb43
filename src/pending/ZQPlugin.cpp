/*
 * Records the question and reports the network as reachable each time.
 */
#include "platform/ZQPlugin.h"

#include "pending/NotBuilt.h"

namespace game {

bool ZQPlugin::IsNetworkReachable() {
    NotBuilt("ZQPlugin::IsNetworkReachable");
    return true;
}

}  // namespace game

/*
 * Records both resets by name and leaves the count and the server info alone.
 */
#include "net/RuntimeData.h"

#include "pending/NotBuilt.h"

namespace game {

void RuntimeData::ClearReloginCount() {
    NotBuilt("RuntimeData::ClearReloginCount");
}
void RuntimeData::ResetRefreshConfigServerInfo() {
    NotBuilt("RuntimeData::ResetRefreshConfigServerInfo");
}

}  // namespace game

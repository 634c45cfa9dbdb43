#include "net/RuntimeData.h"

#include "pending/NotBuilt.h"

namespace game {

void RuntimeData::ResetRefreshConfigServerInfo() {
    NotBuilt("RuntimeData::ResetRefreshConfigServerInfo");
}

}  // namespace game

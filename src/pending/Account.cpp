#include "pending/NotBuilt.h"
#include "platform/CorvaneLoginManager.h"

namespace game {

void CorvaneLoginManager::OpenCSView() {
    NotBuilt("CorvaneLoginManager::OpenCSView");
}

}  // namespace game

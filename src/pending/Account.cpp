/*
 * Opens no view and only passes its name to NotBuilt.
 */
#include "app/login/CorvaneLoginManager.h"
#include "pending/NotBuilt.h"

namespace game {

void CorvaneLoginManager::OpenCSView() {
    NotBuilt("CorvaneLoginManager::OpenCSView");
}

}  // namespace game

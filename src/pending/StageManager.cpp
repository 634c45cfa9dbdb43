#include "app/StageManager.h"

#include "pending/NotBuilt.h"

namespace game {

void StageManager::RebootSystem() {
    NotBuilt("StageManager::RebootSystem");
}

}  // namespace game

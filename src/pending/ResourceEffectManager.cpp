/*
 * Passes its own name to NotBuilt and plays nothing itself.
 */
#include "ui/main/ResourceEffectManager.h"

#include "pending/NotBuilt.h"

namespace game {

void ResourceEffectManager::PlayResserv() {
    NotBuilt("ResourceEffectManager::PlayResserv");
}

}  // namespace game

#include "app/SceneChangeManager.h"

#include "pending/NotBuilt.h"

namespace game {

SceneChangeManager::FADEPARAM SceneChangeManager::FadeParam() {
    NotBuilt("SceneChangeManager::FadeParam");
    return {};
}

}  // namespace game

/*
 * Gives fixed answers about effects and graphics, after a call to NotBuilt.
 */
#include "pending/NotBuilt.h"
#include "world/EffectManager.h"
#include "world/GraphicSetting.h"

namespace game {

// False for any object, so none counts as belonging to an effect.
bool EffectManager::Holds(const engine::SceneObject&) {
    NotBuilt("EffectManager::Holds");
    return false;
}
void GraphicSetting::InitializeUIDrawcallSettings() {
    NotBuilt("GraphicSetting::InitializeUIDrawcallSettings");
}
// The time stands still at 0: the difference between two calls is 0 as well, so a wait measured
// with it doesn't end.
float GraphicSetting::ElapsedTime() {
    NotBuilt("GraphicSetting::ElapsedTime");
    return 0;
}

}  // namespace game

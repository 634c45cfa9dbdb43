/*
 * Finds the scene's result camera by tag and switches its pivot together with the nested "CAM"
 * object, which has an active flag of its own; without a linked pivot, nothing happens.
 */
#include "world/battle/BattleResultAniObj.h"

#include "core/scene/TransformExtensionMethods.h"
#include "engine/Named.h"

namespace game {

BattleResultAniObj* BattleResultAniObj::Instance() {
    for (const SceneObject* const tagged : findTagged(STR_TAG_NAME)) {
        if (auto* const found = tagged->get<BattleResultAniObj>()) return found;
    }
    return nullptr;
}
void BattleResultAniObj::ShowCamera(bool show) {
    if (!go_CamPivot) return;
    go_CamPivot->setActive(show);
    if (SceneObject* const camera = FindChildRecursive(go_CamPivot, "CAM")) camera->setActive(show);
}

static const Named<BattleResultAniObj> s_named;

}  // namespace game

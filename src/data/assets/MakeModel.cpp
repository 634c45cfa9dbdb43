/*
 * Probes for the asset before cloning it, so that a missing one yields an empty object under the
 * parent rather than the error that ResourcesEx::Create would log.
 */
#include "data/assets/MakeModel.h"

#include "core/content/Defines.h"
#include "data/assets/ResourcesEx.h"
#include "engine/SceneObject.h"

namespace game {

engine::SceneObject& MakeModel(std::string_view group, std::string_view asset, engine::SceneObject& parent) {
    engine::SceneObject* const model =
        ResourcesEx::IsExisting(group, asset) ? ResourcesEx::Create(group, asset, Defines::PoolGroup::IGNORE) : nullptr;
    if (!model) return *new engine::SceneObject(asset, &parent);
    model->setParent(&parent);
    return *model;
}

}  // namespace game

// Creates the model of an object in the world from its asset. Without an asset it is an empty object, which is enough:
// the object's class makes the parts that it needs through its Bound members.
//     MakeModel(GamePath::eAssetType::FIELD, "fov_basecamp_05", field).getOrAdd<WOFViewUser>();
#pragma once
#include <string_view>

#include "data/settings/GamePath.h"

namespace engine {
class SceneObject;
}

namespace game {

engine::SceneObject& MakeModel(std::string_view group, std::string_view asset, engine::SceneObject& parent);
inline engine::SceneObject& MakeModel(GamePath::eAssetType type, std::string_view asset, engine::SceneObject& parent) {
    return MakeModel(GamePath::GetPathOrAssetBundleName(type, asset), asset, parent);
}

}  // namespace game

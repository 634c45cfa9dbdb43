// What stands in the world looks as its asset says. Where there is none, its class makes what it needs by its Bound
// members, so an empty object does:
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

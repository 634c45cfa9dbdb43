// Makes the small scenes of animals, cars and others that turn up in the home base.
#pragma once
#include <string_view>

#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/MakeModel.h"
#include "engine/Cutscene.h"

namespace game {

inline Cutscene& MakeEmotionScene(std::string_view asset, SceneObject& place) {
    return MakeModel(GamePath::eAssetType::CUTSCENE, asset, place).getOrAdd<Cutscene>();
}
// The object that moves along the scene's path.
inline SceneObject& MovingRootOf(const Cutscene& scene) {
    SceneObject* const root = FindChildRecursive(&scene.object(), "root_01");
    return root ? *root : scene.object().findOrMake("root_01");
}

}  // namespace game

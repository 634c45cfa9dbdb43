// Where scene objects come from and go back to.
#pragma once
#include <string_view>

namespace engine {
class SceneObject;
}

namespace game::ResourcesEx {

void Unload(std::string_view assetBundleOrPath, std::string_view assetName);  // the next use reads it anew
void Destroy(engine::SceneObject* object);                                    // or back into its pool

}  // namespace game::ResourcesEx

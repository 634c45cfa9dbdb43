// Holds a copy of a template below itself for as long as it is enabled.
#pragma once
#include "engine/Bound.h"

namespace game {

class PrefabSpawner : public engine::Component {
public:
    engine::Link<engine::SceneObject> prefab{"prefab"};

    void onEnable() override;
    void onDisable() override;

private:
    engine::Ref<engine::SceneObject> m_child;
};

}  // namespace game

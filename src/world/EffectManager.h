// Makes, keeps and ends the game's effects.
#pragma once

namespace engine {
class SceneObject;
}

namespace game {

class EffectManager {
public:
    static bool Holds(const engine::SceneObject& object);  // it waits there for its next use
};

}  // namespace game

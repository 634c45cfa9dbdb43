// Leads the player through a mission, step by step.
#pragma once

namespace engine {
class SceneObject;
}

namespace game {

class GUIDisplayBase;

class MissionGuideManager {
public:
    static void CheckStepValid(const GUIDisplayBase& display);  // goes on when its step waits for this display
    static void InvokeCheckNextStep(const engine::SceneObject& clicked);
};

}  // namespace game

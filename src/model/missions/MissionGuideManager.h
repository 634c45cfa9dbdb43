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
    static bool CheckNowClickButton(const engine::SceneObject& clicked);  // its step waits for just this
    static void CheckDragValid();                                         // the world has moved under its finger
};

}  // namespace game

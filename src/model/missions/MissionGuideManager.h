// Leads the player through a mission, step by step: a hand points at what he has to touch next. Each mission that has
// such steps brings a guide; the one that fits the screen and comes first is shown.
#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "core/EnumsFwd.h"

namespace engine {
class SceneObject;
}

namespace game {
class GUIDisplayBase;
struct MissionGuideStep;

class MissionGuideManager {
public:
    // As missions come, change and go.
    static void SettingMissionGuide(std::int64_t missionKind);
    static void RemoveMissionGuide(std::int64_t missionKind, EnumMissionType type);
    static void ClearMissionGuide();

    // What opens and closes, and what the player touches.
    static void CheckStepValid(const GUIDisplayBase& display);   // goes on when its step waits for this display
    static void CheckCloseValid(const GUIDisplayBase& display);  // a plate or menu of the world has gone
    static void StageChangeCheck();
    static void CheckDragValid();            // the world has moved under its finger
    static void FollowButtons(bool follow);  // from when the player enters the game until he leaves it
    static void InvokeCheckNextStep(const engine::SceneObject& clicked);
    static bool CheckNowClickButton(const engine::SceneObject& clicked);  // its step waits for just this
    static void ClearResetStep();                                         // begins the first guide anew

    // He has asked to be led to this mission: at once, or when he is at home next.
    static void SetFromGoToCurrent(std::int64_t missionKind);
    static void SetFromGoToCurrentAtHome(std::int64_t missionKind);
    static void PlayStageChaingAction();
    // Runs once, when a guide begins so next, with the step that it has come to. The first one counts.
    static void SetReserve(std::function<void(const MissionGuideStep&)> action);

    // For the window with the hand.
    static const MissionGuideStep* CurrentStep();  // null for none
    static bool CheckHideState();                  // something speaks against showing it
    static std::string GetGuideState();            // for developers
};

}  // namespace game

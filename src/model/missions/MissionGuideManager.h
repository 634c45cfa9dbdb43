// Leads the player through a mission step by step: a hand points at what he has to touch next. Every mission with such
// steps has a guide; of the guides that fit the current screen, the first one is shown.
#pragma once
#include <cstdint>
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
    // Called when missions arrive, change and end.
    static void SettingMissionGuide(std::int64_t missionKind);
    static void RemoveMissionGuide(std::int64_t missionKind, EnumMissionType type);
    static void ClearMissionGuide();

    // Called when something opens or closes, and when the player touches something.
    static void CheckStepValid(const GUIDisplayBase& display);   // shows the current step if it is on this display
    static void CheckCloseValid(const GUIDisplayBase& display);  // a plate or a menu in the world has closed
    static void StageChangeCheck();
    static void CheckDragValid();            // the player has dragged the view
    static void FollowButtons(bool follow);  // on while the player is in the game
    static void InvokeCheckNextStep(const engine::SceneObject& clicked);
    static bool CheckNowClickButton(const engine::SceneObject& clicked);  // the current step waits for this touch
    static void ClearResetStep();                                         // starts the first guide from its beginning

    // The player asked to be led to this mission: at once, or the next time he is at home.
    static void SetFromGoToCurrent(std::int64_t missionKind);
    static void SetFromGoToCurrentAtHome(std::int64_t missionKind);
    static void PlayStageChaingAction();

    // For the window that shows the hand.
    static const MissionGuideStep* CurrentStep();  // null: no guide is shown
    static bool CheckHideState();                  // the hand must stay hidden for now
    static std::string GetGuideState();            // for developers
};

}  // namespace game

// One step of a mission guide: what the player has to touch next, and how to find it on the screen.
#pragma once
#include <cstdint>
#include <string_view>

#include "core/ObjID.h"

namespace engine {
class SceneObject;
}

namespace game {
namespace gen {
struct CLIENT_MISSION_GUIDE_TABLE;
}

struct MissionGuideStep {
    enum class Type { Start, Button, BackButton, Sheet, WorldMenu, HUD, TerritoryObject, HideGuide, Util, Unknown };
    static constexpr std::int64_t kStart = -1;  // index of the first step of every guide whose mission is shown

    std::int64_t kind = 0, index = kStart;  // the step's row in CLIENT_MISSION_GUIDE
    Type type = Type::Start;
    bool fieldPlay = true;  // also shown on the field map

    static Type TypeOf(std::string_view name);
    const gen::CLIENT_MISSION_GUIDE_TABLE* Row() const;  // null for the Start step
    ObjID Key() const;                                   // the object that the step is about

    // The window or the object in the world that holds the target, and the target itself. Null when it isn't there, or
    // when `openCheck` wants it open and it isn't.
    engine::SceneObject* GetTargetDisplay(bool openCheck) const;
    engine::SceneObject* GetTargetInput(bool openCheck = false) const;
    engine::SceneObject* GetRequirementTarget() const;  // for a Start step without a target: what blocks an upgrade
    engine::SceneObject* FindAtHome() const;            // the object at the home base that Key() names
    bool IsInWorld() const { return type == Type::HUD || type == Type::WorldMenu || type == Type::TerritoryObject; }

    bool ConfirmTimedTaskJumping() const;  // the player has already begun what the step leads to
    static bool ConfirmTimedTaskJumping(const ObjID& target, const ObjID& acceleration, const ObjID& work);
    bool IsHidingGuide() const;  // only for steps of type HideGuide
};

}  // namespace game

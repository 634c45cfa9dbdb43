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
    static constexpr std::int64_t kStart = -1;  // the index of the step that every guide of a shown mission begins with

    std::int64_t kind = 0, index = kStart;  // its row
    Type type = Type::Start;
    bool fieldPlay = true;  // shown on the field map, too

    static Type TypeOf(std::string_view name);
    const gen::CLIENT_MISSION_GUIDE_TABLE* Row() const;  // null for the start
    ObjID Key() const;                                   // the thing that it is about

    // The window or the object of the world that holds the target, and the target itself; null when it isn't there, or
    // isn't open although it should.
    engine::SceneObject* GetTargetDisplay(bool openCheck) const;
    engine::SceneObject* GetTargetInput(bool openCheck = false) const;
    engine::SceneObject* GetRequirementTarget() const;  // at the start without a target: what keeps him from a building
    engine::SceneObject* FindAtHome() const;            // what its key names there
    bool IsInWorld() const { return type == Type::HUD || type == Type::WorldMenu || type == Type::TerritoryObject; }

    bool ConfirmTimedTaskJumping() const;  // the player has begun what it leads to
    static bool ConfirmTimedTaskJumping(const ObjID& target, const ObjID& acceleration, const ObjID& work);
    bool IsHidingGuide() const;  // of the type HideGuide
};

}  // namespace game

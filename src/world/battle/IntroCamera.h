// How the camera moves over a battle's map before the fight begins.
#pragma once
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "engine/Curve.h"
#include "engine/Math.h"

namespace game {

struct IntroCameraTransform {
    engine::Vec3 Pos{0, 0, 0};  // on the ground, in the middle of the view
    float Zoom = 0;
};

struct IntroCameraData {
    EnumIntroDirection DirectionType = EnumIntroDirection::NONE;
    std::vector<ObjID> TargetObjectIDs;  // units that the camera shows at the end
    engine::Curve AnimationData{
        std::vector<engine::Curve::Key>{{0, 0}, {1, 1}}};  // how far the camera has come, by time / duration
    float Duration = 0;                                    // seconds
    IntroCameraTransform From, To;
};

}  // namespace game

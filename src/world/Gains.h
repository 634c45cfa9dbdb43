// What the player gains somewhere in the world flies to where it is counted.
//     Gains::FlyToCounter(ObjID(EnumCategory::Resource, EnumResourcePoint::Dollar, share), MovingPlace());
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "engine/Math.h"

namespace game::Gains {

// With the amount in Value1.
void FlyToCounter(const ObjID& gain, engine::Vec3 place, bool grows = false);  // resources or gems
void FlyToBag(std::vector<ObjID> items);                                       // from the middle of the screen

}  // namespace game::Gains

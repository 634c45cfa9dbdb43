// Lets what the player gains in the world fly to the place where it is counted.
//     Gains::FlyToCounter(ObjID(EnumCategory::Resource, EnumResourcePoint::Dollar, share), MovingPlace());
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "engine/Math.h"

namespace game::Gains {

// The amount of a gain is in its Value1.
void FlyToCounter(const ObjID& gain, engine::Vec3 place, bool grows = false);  // resources or gems
void FlyToBag(std::vector<ObjID> items);                                       // from the middle of the screen

}  // namespace game::Gains

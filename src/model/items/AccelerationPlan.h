// Plans which of the player's accelerators finish a timed task with little waste: special ones before common ones, the
// largest that still fit first, and in the end the smallest that covers the rest.
//     const AccelerationPlan plan = PlanAcceleration(GetAccelerationGroup(task->Acceleration), seconds);
//     if (plan.Seconds() >= seconds) …
#pragma once
#include <vector>

#include "core/content/Accel_Consumption.h"

namespace game {

struct AccelerationPlan {
    std::vector<Util::Accel_Consumption> steps;  // an item may appear twice

    std::int64_t Seconds() const { return Util::Accel_Consumption::GetAccelConsumptionTotalTime(steps); }
    std::vector<ObjID> Items() const;  // each once, with its count in Value1, as requests want them
};
// Uses all of the player's accelerators if they aren't enough.
AccelerationPlan PlanAcceleration(EnumAcceleration group, std::int64_t seconds);

// The group of accelerators that work on `kind`: Learn, Product, Common, or the kind itself.
EnumAcceleration GetAccelerationGroup(EnumAcceleration kind);

}  // namespace game

// Which of the player's accelerators finish some work with little waste: those for just this work before common ones,
// the largest that still fit first, and in the end the smallest that covers the rest.
//     const AccelerationPlan plan = PlanAcceleration(GetAccelerationGroup(task->Acceleration), seconds);
//     if (plan.Seconds() >= seconds) …
#pragma once
#include <vector>

#include "core/content/Accel_Consumption.h"

namespace game {

struct AccelerationPlan {
    std::vector<Util::Accel_Consumption> steps;  // an item may come twice

    std::int64_t Seconds() const { return Util::Accel_Consumption::GetAccelConsumptionTotalTime(steps); }
    std::vector<ObjID> Items() const;  // each once, with its count in Value1, as requests want them
};
AccelerationPlan PlanAcceleration(EnumAcceleration group, std::int64_t seconds);  // all he has, if that isn't enough

// For which accelerators there are: Learn, Product, Common, or the kind itself.
EnumAcceleration GetAccelerationGroup(EnumAcceleration kind);

}  // namespace game

/*
 * Chooses accelerators greedily for a given time and sums the chosen steps up by item.
 * GetAccelerationGroup supplies the group that PlanAcceleration expects.
 */
#include "model/items/AccelerationPlan.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/tasks/UserTimedTaskManager.h"

namespace game {

std::vector<ObjID> AccelerationPlan::Items() const {
    std::vector<ObjID> items;
    for (const auto& step : steps) {
        const auto known = std::ranges::find(items, step.ItemID.ContentID(), &ObjID::ContentID);
        if (known == items.end()) {
            // The first ID goes in unchanged and only repeats are added to it, so its Value1 must
            // already hold the count of its own step.
            items.push_back(step.ItemID);
        } else {
            known->SetValue1(known->Value1() + step.Count());
        }
    }
    return items;
}

AccelerationPlan PlanAcceleration(EnumAcceleration group, std::int64_t seconds) {
    AccelerationPlan plan;
    auto left = User::InventoryContainer().GetAllAcceleration(group, true);
    // The loop below relies on this: it divides by TimeSec, and clamp needs an upper bound of at
    // least 1.
    std::erase_if(left, [](const auto& item) { return item.TimeSec < 1 || item.Count() < 1; });
    while (seconds > 0 && !left.empty()) {
        const auto rest = static_cast<double>(seconds);
        // For 4000 s with special 3600 and 300, one each, and many common 60: 3600 leaves 400, 300
        // leaves 100, one 60 leaves 40. Nothing fits now, so another 60 covers the rest, as a
        // second step with the same item.
        const auto next = std::ranges::min_element(left, {}, [&](const auto& item) {
            const bool isCommon = item.AccelType != group;
            return item.TimeSec <= rest ? std::tuple(0, double(isCommon), -item.TimeSec)
                                        : std::tuple(1, item.TimeSec, double(isCommon));
        });
        // Only the very last accelerator may take off more time than is left.
        const auto fitting = static_cast<std::int64_t>(rest / next->TimeSec);
        const std::int64_t count = std::clamp<std::int64_t>(fitting, 1, next->Count());
        plan.steps.emplace_back(next->ItemID, next->AccelType, next->TimeSec, count);
        seconds -= static_cast<std::int64_t>(next->TimeSec * static_cast<double>(count));
        next->SetCount(next->Count() - count);
        // next is invalid after the erase; the following pass searches afresh.
        if (next->Count() < 1) left.erase(next);
    }
    return plan;
}

EnumAcceleration GetAccelerationGroup(EnumAcceleration kind) {
    if (UserTimedTaskManager::IsAccelerationOfLearn(kind)) return EnumAcceleration::Learn;
    // Asked before the product test, so this kind goes to Common whatever that test says.
    if (kind == EnumAcceleration::Product_Item) return EnumAcceleration::Common;
    return UserTimedTaskManager::IsAccelerationOfProduct(kind) ? EnumAcceleration::Product : kind;
}

}  // namespace game

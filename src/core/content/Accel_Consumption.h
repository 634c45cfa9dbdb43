// How many accelerators of one kind a player spends on a timed task.
#pragma once
#include <cstdint>
#include <span>

#include "core/Enums.h"
#include "core/ObjID.h"

namespace game::Util {

class Accel_Consumption {
public:
    Accel_Consumption() = default;
    Accel_Consumption(const ObjID& item, EnumAcceleration accelType, double timeSec, std::int64_t count)
        : ItemID(item.ModValue1(count)), AccelType(accelType), TimeSec(timeSec) {}

    ObjID ItemID;  // its value is the count, as requests need it
    EnumAcceleration AccelType = EnumAcceleration::None;
    double TimeSec = 0;  // seconds that one item takes off the task

    std::int64_t Count() const { return ItemID.Value1(); }
    void SetCount(std::int64_t count) { ItemID.SetValue1(count); }

    // The share of each kind is cut to whole seconds.
    static std::int64_t GetAccelConsumptionTotalTime(std::span<const Accel_Consumption> items) {
        std::int64_t seconds = 0;
        for (const Accel_Consumption& item : items)
            seconds += static_cast<std::int64_t>(item.TimeSec * static_cast<double>(item.Count()));
        return seconds;
    }
};

}  // namespace game::Util

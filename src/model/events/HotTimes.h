// What gives the player more buffs for some hours: hot times of the server, those that he begins with an item, and his
// season pass.
//     for (const HotTime& hotTime : GetHotTimes()) Show(hotTime.Title(), hotTime.Left());
#pragma once
#include <optional>

#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/time/Time.h"
#include "data/tables/COMMON_EVENT_HOT_TIME.h"

namespace game {
struct ScheduleObj;
struct UserTimedTaskObj;

struct HotTime {
    ObjID id;                          // empty for the season pass
    Ptr<const ScheduleObj> event;      // of the server, or
    Ptr<const UserTimedTaskObj> task;  // of his item

    std::string Title() const;
    std::vector<HotTimeBuff> Buffs() const;
    std::optional<TimeSpan> Left() const;  // none when its end isn't known
};
std::vector<HotTime> GetHotTimes();
std::optional<HotTime> FindHotTime(const ObjID& id);

}  // namespace game

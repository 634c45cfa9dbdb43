// Hot times, which give the player more buffs for some hours. The server starts them for everybody, and the player can
// start some with an item. His season pass counts as one, too.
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
    Ptr<const ScheduleObj> event;      // if the server started it
    Ptr<const UserTimedTaskObj> task;  // if the player started it with an item

    std::string Title() const;
    std::vector<HotTimeBuff> Buffs() const;
    std::optional<TimeSpan> Left() const;  // none when its end isn't known
};
std::vector<HotTime> GetHotTimes();
std::optional<HotTime> FindHotTime(const ObjID& id);

}  // namespace game

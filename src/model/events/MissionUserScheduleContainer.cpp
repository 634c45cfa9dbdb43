/*
 * Keeps the player's own event schedules and finds them by type. The queries by type share Of,
 * which brings them into arrival order and drops the entry for the type itself; one then picks the
 * first running schedule, the other sorts them all. Two helpers work on plain mission lists,
 * without the container's state.
 */
#include "model/events/MissionUserScheduleContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "model/User.h"
#include "model/missions/MissionContainer.h"
#include "net/proto/INFO_SCHEDULE.h"

namespace game {
template class TDefaultObjContainer<MissionUserScheduleContainer, ObjID, UserScheduleObj,
                                    DATA_BASE_INFO_MISSION_SCHEDULE>;

using Schedule = MissionUserScheduleContainer::Schedule;

ObjID MissionUserScheduleContainer::ExportObjID(const proto::INFO_SCHEDULE& record) {
    return record.ScheduleObjID();
}

// Unlike the queries by type, this includes the schedules that stand for a whole type, and it
// promises no particular order.
std::vector<ObjID> MissionUserScheduleContainer::Get_UserScheduleEvent() const {
    std::vector<ObjID> ids;
    for (const auto& [id, schedule] : Repository()) ids.push_back(id);
    return ids;
}
// Leaves out the schedule that stands for the whole type: its kind is the type's own number.
std::vector<Schedule> MissionUserScheduleContainer::Of(EnumUserScheduleEvent type) const {
    std::vector<Schedule> schedules;
    for (const ObjID& id : ByArrival(*this, m_byType->GetValues(type))) {
        if (id.KIND() != static_cast<std::uint64_t>(type)) schedules.push_back(GetData(id));
    }
    return schedules;
}
// If several schedules run at once, the one that arrived first wins. The id is empty when none is
// running.
ObjID MissionUserScheduleContainer::Get_UserScheduleEvent(EnumUserScheduleEvent type) const {
    for (const Schedule& schedule : Of(type)) {
        if (schedule->IsRunning()) return schedule->MyObjID;
    }
    return {};
}
std::vector<Schedule> MissionUserScheduleContainer::Get_UserScheduleEventList(EnumUserScheduleEvent type,
                                                                              SortedBy order) const {
    auto schedules = Of(type);
    // The sort is stable, so schedules with the same kind or begin time stay in arrival order.
    std::ranges::stable_sort(schedules, {}, [&](const Schedule& schedule) {
        return order == SortedBy::Kind ? schedule->GetKIND() : schedule->BeginTime;
    });
    return schedules;
}

int MissionUserScheduleContainer::Get_RewardCountFromMissionList(List<ObjID> missions) {
    return static_cast<int>(
        std::ranges::count_if(missions, [](const ObjID& id) { return User::MissionContainer().IsClaimable(id); }));
}
// The map puts lower Priority numbers first, and missions of equal priority keep their order in
// the list. A with priority 2, B with 1 and A again give 1: B, 2: A.
std::map<int, std::vector<ObjID>> MissionUserScheduleContainer::Get_PriorityMissionList(List<ObjID> missions) {
    std::map<int, std::vector<ObjID>> sorted;
    for (const ObjID& id : missions) {
        const MissionRow* const row = COMMON_MISSION_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
        // Must come before the use of row, which is null for a mission without a table entry.
        if (id.IsEmpty() || !row) continue;
        auto& same = sorted[row->Priority];
        if (std::ranges::find(same, id) == same.end()) same.push_back(id);
    }
    return sorted;
}

}  // namespace game

// Live events that run for this player alone: the events and the pass for new players, and explore battles.
#pragma once
#include <map>

#include "core/objects/TDefaultObjContainer.h"
#include "model/events/MissionScheduleContainer.h"

namespace game {

class MissionUserScheduleContainer final
    : public TBaseObjContainer<MissionUserScheduleContainer, UserScheduleObj, DATA_BASE_INFO_MISSION_SCHEDULE> {
public:
    using Schedule = Ptr<const UserScheduleObj>;
    enum class SortedBy { BeginTime, Kind };

    static ObjID ExportObjID(const proto::INFO_SCHEDULE& record);

    std::vector<ObjID> Get_UserScheduleEvent() const;
    ObjID Get_UserScheduleEvent(EnumUserScheduleEvent type) const;  // the one that runs now; empty for none
    std::vector<Schedule> Get_UserScheduleEventList(EnumUserScheduleEvent type, SortedBy order) const;

    static int Get_RewardCountFromMissionList(List<ObjID> missions);  // that the player can claim
    static std::map<int, std::vector<ObjID>> Get_PriorityMissionList(List<ObjID> missions);  // by their priority

private:
    std::string_view DefaultEventID() const override { return GameEvent::ID::DATA_BASE_INFO_MISSION_USER_SCHEDULE; }
    std::vector<Schedule> Of(EnumUserScheduleEvent type) const;

    Index<EnumUserScheduleEvent> m_byType{this, [](const UserScheduleObj& schedule) { return schedule.EventType; }};
};

}  // namespace game

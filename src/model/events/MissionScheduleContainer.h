// The live events that run on the player's server, their buffs, and the rewards for the points that they count. A group
// is all events of one EnumEventCategory, in the order in which they came.
//     if (const auto daily = User::MissionScheduleContainer().GetServerScheduleObj(EnumEventCategory::DailyMission))
//     ...
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "events/GameEvent.h"
#include "model/events/ScheduleObj.h"

namespace game {

struct DATA_BASE_INFO_MISSION_SCHEDULE {  // without ids when events of other containers have changed
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_MISSION_SCHEDULE;
    HashMap<ObjID, bool> updatedItemDic;  // true: removed
};

class MissionScheduleContainer final
    : public TBaseObjContainer<MissionScheduleContainer, ServerScheduleObj, DATA_BASE_INFO_MISSION_SCHEDULE> {
public:
    using Schedule = Ptr<const ServerScheduleObj>;
    using RewardStep = COMMON_POINT_REWARD_INFO::tagREWARD;

    static ObjID ExportObjID(const proto::INFO_MISSION_SCHEDULE& record);  // the same for all runs of a kind

    std::vector<ObjID> Get_ServerScheduleGroupEvent(EnumEventCategory group) const;
    std::vector<Schedule> OfGroup(EnumEventCategory group) const;
    Schedule GetServerScheduleObj(EnumEventCategory group) const;  // the group's first event, or null
    bool ExistEvent(EnumEventCategory group, std::uint64_t kind) const;
    EnumResourcePoint Get_ResourcePointType(EnumEventCategory group) const;
    std::vector<std::uint64_t> Get_ContainMissionKinds(EnumEventCategory group) const;
    std::vector<std::uint64_t> Get_ContainBuffKinds(EnumEventCategory group) const;
    bool Check_ValidEventMission(EnumEventCategory group) const;  // whether the player can do all its missions
    float GetDisplayPerCentValue(EnumEventCategory group) const;

    // The reward steps for an event's points; without `eventKind`, for those of the group's first event.
    Rows<RewardStep> Get_PointRewardInfo(EnumEventCategory group, std::int64_t eventKind = 0) const;
    static bool Check_PointRewardPreRequirement(const RewardStep& step, int level);
    std::vector<const RewardStep*> Meet_RequirementPointRewardList(EnumEventCategory group) const;
    std::vector<const RewardStep*> Get_RewardListByPoint(EnumEventCategory group, std::int64_t point) const;
    int Get_AvailableRewardCount(const ServerScheduleObj& schedule) const;  // for points and for missions
    int GetAllCompleteEventMissionCount(EnumEventCategory group) const;     // only for points, with the day's bonus

    // The marks of new events, and how many of them belong to normal and to extreme events.
    std::vector<ObjID> Get_NewMissionEventList() const;
    std::pair<int, int> Get_NewMissionEventCount() const;

    // The bonus that an event adds to the rewards of a certain place in the game.
    Schedule Get_BonusRewardObjForSupplyPlace(EnumBonusRewardsSupplyPlace place) const;
    ObjID Get_BonusRewardObjID(EnumBonusRewardsSupplyPlace place, std::int64_t step) const;  // empty for none

    void GrantHotTime(const ObjID& hotTime) const;  // grants its buffs while a task of the type ItemBuff runs for it

private:
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_MISSION_SCHEDULE* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<ServerScheduleObj>& schedule,
                           DATA_BASE_INFO_MISSION_SCHEDULE* event) override;

    Index<EnumEventCategory> m_byGroup{this, [](const ServerScheduleObj& schedule) { return schedule.EventCategory; }};
    std::int64_t m_runBefore = 0;
};

}  // namespace game

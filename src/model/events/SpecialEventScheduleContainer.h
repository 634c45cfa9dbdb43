// Live events that the server describes completely: times, missions, rewards, and everything that their page shows. A
// group is all events of one EnumSpecialEvent, in the order in which they came.
#pragma once
#include <string>

#include "core/objects/TDefaultObjContainer.h"
#include "model/events/MissionScheduleContainer.h"

namespace game {
namespace proto {
struct INFO_SPECIAL_EVENT_SCHEDULE;
}

struct SpecialEventRewardInfo {
    std::int32_t Step = 0, Point = 0;
    std::vector<ObjID> Rewards;
};

// Texts are text keys, or texts written by the server.
struct SpecialEventUI {
    EnumEvent_UIType UIType{};
    std::uint16_t SortPriority = 0;
    std::int32_t TabCategory = 0;  // the group of tabs
    std::string TabSpriteURL, TabTypeText, TabTitleText;
    std::string PageSpriteURL, PageTypeText, PageTitleText, PageDescSpriteKey, PageDescText;
    std::string NoticeText, NoticeTitle;
    ObjID MoveTarget;  // where the event's button leads, given as a mission's condition
    std::string MoveTargetText;
};

struct SpecialEventObj : ArrivalOrder {
    explicit SpecialEventObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_SPECIAL_EVENT_SCHEDULE& record);
    bool Expired() const { return DataBaseID < 1; }

    const ObjID MyObjID;
    EnumSpecialEvent GroupID{};
    std::int64_t DataBaseID = 0;  // different for each run of the event
    std::int64_t EventKIND = 0;
    std::int64_t BeginTime = 0, EndTime = 0;  // seconds since 1970
    EnumResourcePoint ResourceKIND{};
    std::int64_t RankingKIND = 0, RankingJoinPoint = 0;
    SpecialEventUI clientUIData;
    std::vector<ObjID> Missions, Requirements;
    std::vector<SpecialEventRewardInfo> Rewards;
};

class SpecialEventScheduleContainer final
    : public TBaseObjContainer<SpecialEventScheduleContainer, SpecialEventObj, DATA_BASE_INFO_MISSION_SCHEDULE> {
public:
    using Event = Ptr<const SpecialEventObj>;

    static ObjID IDOf(std::int64_t eventKind) { return ObjID(EnumEventCategory::SpecialEvent, eventKind); }
    static ObjID ExportObjID(const proto::INFO_SPECIAL_EVENT_SCHEDULE& record);

    std::vector<ObjID> Get_SpecialScheduleGroupEvent(EnumSpecialEvent group) const;
    Event GetSpecialEventObj(EnumSpecialEvent group) const;  // the group's first event, or null
    EnumResourcePoint Get_ResourcePointType(EnumSpecialEvent group) const;
    std::vector<std::uint64_t> Get_ContainMissionKinds(EnumSpecialEvent group) const;
    bool Check_ValidEventMission(EnumSpecialEvent group) const;         // whether the player can do all its missions
    static int Get_AvailableRewardCount(const SpecialEventObj& event);  // for points and for missions

private:
    std::string_view DefaultEventID() const override { return GameEvent::ID::DATA_BASE_INFO_SPECIAL_EVENT_SCHEDULE; }
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_MISSION_SCHEDULE* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<SpecialEventObj>& special,
                           DATA_BASE_INFO_MISSION_SCHEDULE* event) override;

    Index<EnumSpecialEvent> m_byGroup{this, [](const SpecialEventObj& event) { return event.GroupID; }};
    std::int64_t m_runBefore = 0;
};

}  // namespace game

// The secret operations that the player's heroes are on.
//     if (User::UnitMissionContainer().CanReceiveReward(kind)) ...
#pragma once
#include <vector>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
struct HeroObj;
namespace proto {
struct INFO_UNIT_MISSION;
}

struct UnitMissionObj {
    explicit UnitMissionObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_UNIT_MISSION& record);
    bool Expired() const { return SentState == EnumMissionState::MissionForceDeleted; }
    std::int64_t RemainedTime() const;  // milliseconds, 0 once it is over
    EnumMissionState State() const;     // completed as soon as its time is up

    const ObjID MyObjID;
    std::int32_t Kind = 0;
    std::int64_t BeginTime = 0, EndTime = 0;  // game time, milliseconds
    std::vector<ObjID> JoinUnit_list;         // heroes
    EnumMissionState SentState = EnumMissionState::MissionFinished;
};

struct DATA_BASE_INFO_UNIT_MISSION {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_UNIT_MISSION;
    void Add(const ObjID& id, bool removed) { updatedItemDic[id] = removed; }

    HashMap<ObjID, bool> updatedItemDic;  // true: removed
};

class UnitMissionContainer final
    : public TBaseObjContainer<UnitMissionContainer, UnitMissionObj, DATA_BASE_INFO_UNIT_MISSION> {
public:
    static ObjID ExportObjID(const proto::INFO_UNIT_MISSION& record);

    std::vector<Ptr<const UnitMissionObj>> GetUnitMissions() const;  // one of each kind
    Ptr<const UnitMissionObj> GetUnitMissionByKind(std::int64_t kind) const;
    bool CheckOperationCenterState(EnumMissionState state) const;  // whether any operation is in this state
    std::vector<Ptr<const HeroObj>> GetMissionJoinHeroes() const;
    bool IsHeroOnOperation(const ObjID& hero) const;
    bool CanReceiveReward(std::int64_t kind) const;

    // What an operation requires.
    static std::int64_t GetRequirementHeroLevel(std::int64_t missionKind);
    static std::vector<std::uint64_t> GetAllowHeroList(std::int64_t missionKind);  // kinds of owned heroes that may go

private:
    Index<std::optional<std::int64_t>> m_byKind{this, [](const UnitMissionObj& mission) {
                                                    return mission.MyObjID.Category() == EnumCategory::UnitMission
                                                               ? std::optional<std::int64_t>(mission.Kind)
                                                               : std::nullopt;
                                                }};
};

}  // namespace game

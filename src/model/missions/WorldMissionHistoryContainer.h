// The missions of the server's chronicle whose reward the player has taken.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_WORLD_MISSION_HISTORY;
}

// The id is fixed when the entry is made; SetData changes nothing but State.
struct WorldMissionHistoryObj {
    explicit WorldMissionHistoryObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_WORLD_MISSION_HISTORY& record);
    // A new entry starts with State 0, so it doesn't count as rewarded until a record has set 1.
    bool IsRewarded() const { return State == 1; }

    const ObjID MyObjID;  // the mission's
    std::int32_t State = 0;
};

// Holds plain values from before and after a change, so that listeners can compare them even if
// the entry has changed again or is gone.
struct DATA_BASE_INFO_WORLD_MISSION_HISTORY {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_WORLD_MISSION_HISTORY;
    struct SimpleInfo {
        bool isExist = false;
        std::int32_t State = 0;
    };
    void SetPrev(const WorldMissionHistoryObj* mission) { kPrevInfo = InfoOf(mission); }
    // The id is read from the mission, so it must not be null here, even for a removal; SetPrev
    // does accept null.
    void SetCurr(const WorldMissionHistoryObj* mission, bool removed) {
        id = mission->MyObjID;
        kCurrInfo = InfoOf(mission);
        isRemoved = removed;
    }
    // Null gives isExist false with State 0, so check isExist to tell a missing entry from one
    // whose State is 0.
    static SimpleInfo InfoOf(const WorldMissionHistoryObj* mission) {
        return mission ? SimpleInfo{true, mission->State} : SimpleInfo();
    }

    ObjID id;  // of the last change in a batch
    SimpleInfo kPrevInfo, kCurrInfo;
    bool isRemoved = false;
};

class WorldMissionHistoryContainer final
    : public TBaseObjContainer<WorldMissionHistoryContainer, WorldMissionHistoryObj,
                               DATA_BASE_INFO_WORLD_MISSION_HISTORY> {
public:
    static ObjID ExportObjID(const proto::INFO_WORLD_MISSION_HISTORY& record);
};

}  // namespace game

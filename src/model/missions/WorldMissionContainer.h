// The missions of the server's chronicle that all players work on.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_WORLD_MISSION;
}

struct WorldMissionObj {
    enum class EnumMissionRequireType { NONE, TIME, CHRONICLE };

    explicit WorldMissionObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_WORLD_MISSION& record);
    bool Expired() const { return IsRemoveFlag || State == 0; }
    bool IsCompleted() const { return State == 3; }
    ObjID OwnerID() const { return ObjID(MyObjID.ReservedID(), MyObjID.DatabaseID()); }  // such as a guild
    bool QDTExistReward() const;  // whether the mission has a reward

    const ObjID MyObjID;
    std::int32_t State = 0;
    std::int64_t CurrValue = 0, MaxValue = 0;
    EnumMissionRequireType RequireType{};  // what opens the mission: a time, or steps of the chronicle
    std::int64_t RequireChronicleStartKIND = 0, RequireChronicleEndKIND = 0;
    std::int64_t RequireBeginTime = 0, RequireEndTime = 0;
    bool IsRemoveFlag = false;
};

struct DATA_BASE_INFO_WORLD_MISSION {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_WORLD_MISSION;
    struct SimpleInfo {
        bool isExist = false;
        std::int32_t State = 0;
        std::int64_t CurrValue = 0;
    };
    void SetPrev(const WorldMissionObj* mission) { kPrevInfo = InfoOf(mission); }
    void SetCurr(const WorldMissionObj* mission, bool removed) {
        id = mission->MyObjID;
        kCurrInfo = InfoOf(mission);
        isRemoved = removed;
    }
    static SimpleInfo InfoOf(const WorldMissionObj* mission) {
        return mission ? SimpleInfo{true, mission->State, mission->CurrValue} : SimpleInfo();
    }

    ObjID id;  // of the last change in a batch
    SimpleInfo kPrevInfo, kCurrInfo;
    bool isRemoved = false;
};

class WorldMissionContainer final
    : public TBaseObjContainer<WorldMissionContainer, WorldMissionObj, DATA_BASE_INFO_WORLD_MISSION> {
public:
    static ObjID ExportObjID(const proto::INFO_WORLD_MISSION& record);
    Ptr<const WorldMissionObj> SeekAll(std::uint64_t kind) const;  // whoever owns the mission; null: there is none
};

}  // namespace game

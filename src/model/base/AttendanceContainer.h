// Daily attendance rewards. They come in runs of seven days, and several runs can be active at once. A day begins at
// midnight UTC.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_ATTENDANCE;
struct INFO_ATTENDANCE_PROPERTIES;
}  // namespace proto

struct AttendanceProperty {  // a day of a run
    std::int32_t Step = 0, Type = 0, Sequence = 0;
    bool Completed = false, PremiumReward = false;
};

struct AttendanceObj {
    enum REWARDS_TYPE { NORMAL, SELECT };
    static constexpr int kLastDay = 7;

    explicit AttendanceObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_ATTENDANCE& record);
    std::uint64_t KIND() const { return MyObjID.KIND(); }
    bool IsReceivedToday() const;

    const ObjID MyObjID;
    std::int32_t Sequence = 0;  // with the kind, the run's row in COMMON_ATTENDANCE_INFO
    std::int32_t CurrStep = 0;  // the last day rewarded, 1 to 7
    std::int32_t Season = 0;
    std::int32_t AttendanceTYPE = 0;  // which rewards it brings
    std::int64_t RewardTime = 0;      // of the last reward, seconds since 1970
    bool Activated = false;
    std::vector<AttendanceProperty> AttendanceProperties;
};

// The state of a day in a run. After its last day, a run begins anew.
enum class DayState { Taken, Today, Later };  // Today: the reward can be taken
DayState StateOf(const AttendanceObj& run, int day);

struct AttendanceToShow {
    std::uint64_t KIND = 0;  // of the run
    std::int32_t AttendanceTYPE = 0, Step = 0;
    bool operator==(const AttendanceToShow&) const = default;
};

struct DATA_BASE_INFO_ATTENDANCE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_ATTENDANCE;
    HashMap<std::int32_t, std::int32_t> ChangedSteps;  // by AttendanceTYPE
};

class AttendanceContainer final
    : public TBaseObjContainer<AttendanceContainer, AttendanceObj, DATA_BASE_INFO_ATTENDANCE> {
public:
    static ObjID ExportObjID(const proto::INFO_ATTENDANCE& record);

    using Base::GetData;
    Ptr<const AttendanceObj> GetData(std::int64_t kind) const;
    static int GetAttendanceMaxStep(std::int32_t type);                       // how many days such a run has
    Ptr<const AttendanceObj> GetActivateAttendance(std::int32_t type) const;  // null: none is active

    bool HasNewMark() const;  // a reward can be taken today

    // These open a window for each run, one after the other.
    bool OpenAttendances() const;                                // all active runs; false: there are none
    void OpenAttendances_Reward() const;                         // runs with a reward for today
    void RefreshAttendance_GM(std::int32_t type) const;          // a run that the server has just begun
    static AttendanceToShow NextStep(const AttendanceObj& run);  // after its last day, a run begins anew

private:
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_ATTENDANCE* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<AttendanceObj>& run,
                           DATA_BASE_INFO_ATTENDANCE* event) override;
    std::int32_t m_lastStep = 0;
};

}  // namespace game

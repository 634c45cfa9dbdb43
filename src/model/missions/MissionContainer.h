// The player's missions: story, daily, achievements and events. Tells which one he should do first, and which rewards
// wait for him.
//     if (const auto mission = User::MissionContainer().GetPriorityObj(EnumMissionType::DailyMission)) Show(*mission);
#pragma once
#include <utility>

#include "core/objects/ArrivalOrder.h"
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_MISSION;
}
namespace gen {
struct COMMON_MISSION_GROUP_INFO_TABLE;
struct COMMON_MISSION_INFO_TABLE;
}  // namespace gen
using MissionRow = gen::COMMON_MISSION_INFO_TABLE;

struct MissionObj : ArrivalOrder {
    explicit MissionObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_MISSION& record);
    bool Expired() const { return State == EnumMissionState::MissionForceDeleted; }
    std::int64_t KIND() const { return static_cast<std::int64_t>(MyObjID.KIND()); }
    bool IsDone() const {  // with its reward taken or not
        return State == EnumMissionState::MissionCompleted || State == EnumMissionState::MissionFinished;
    }
    const MissionRow* TblMissionInfo() const;  // null without such a row

    const ObjID MyObjID;
    EnumMissionType MissionType{};
    EnumMissionState State{};
    std::int64_t CurrProgressCount = 0, MaxProgressCount = 0;
    std::vector<ObjID> SelectRewardList;  // what the player chose of a chapter's rewards
};

struct DATA_BASE_INFO_MISSION {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_MISSION;
    EnumMissionState SeekState(std::uint64_t kind) const {
        const auto found = preStateDic.find(kind);
        return found == preStateDic.end() ? EnumMissionState::MissionProcessing : found->second;
    }

    HashMap<std::uint64_t, bool> updatedItemDic;           // by kind; true: removed
    HashMap<std::uint64_t, EnumMissionState> preStateDic;  // before the change; MissionForceDeleted for a new one
};

class MissionContainer final : public TBaseObjContainer<MissionContainer, MissionObj, DATA_BASE_INFO_MISSION> {
public:
    using Mission = Ptr<const MissionObj>;

    static ObjID ExportObjID(const proto::INFO_MISSION& record);

    Mission GetMission(std::uint64_t kind) const;         // the latest of this kind, or null
    EnumMissionState GetState(std::uint64_t kind) const;  // finished if the player doesn't have the mission
    bool IsCompleted(std::uint64_t kind) const;           // with its reward taken or not
    bool IsFinished(std::uint64_t kind) const;
    std::vector<Mission> FindMissionsByType(EnumMissionType type) const;
    void ResetReward();  // forgets the rewards chosen in chapters that the player hasn't finished

    // What the player may see and do.
    bool CheckPreRequirement(std::int64_t kind) const;
    static bool IsVisibleMission(std::int64_t kind);
    static int GetRequirementLevel(std::int64_t kind);  // commander level; 0: any
    bool IsClaimable(const ObjID& mission) const;       // only the kind of the mission counts

    // In the order in which windows list them.
    std::vector<Mission> GetMissionsSorted() const;
    std::vector<Mission> FindMissionsSortedByType(EnumMissionType type) const;  // without those whose reward is taken

    struct Waiting {
        int achievements = 0, daily = 0, main = 0;
        int All() const { return achievements + daily + main; }
    };
    int GetMissionCount(EnumMissionType type, EnumMissionState state, bool checkPreRequirement) const;
    Waiting GetAllCompleteMissionCount() const;  // rewards that the player can take
    int GetChapterCompleteMissionCount() const;

    // The player's current chapter of the story; null or -1: none.
    const gen::COMMON_MISSION_GROUP_INFO_TABLE* GetCurChapterMissionGroup() const;
    std::int64_t GetCurChapterMissionGroupID() const;
    int GetCurChapterCompleteMissionCount() const;
    bool CheckChapterCompleteMission() const;  // all its missions are done
    Mission GetCurrentFinalChapterMissionObj() const;

    // The mission that the main screen shows for a type: main, daily or chapter. Achievement stands for side missions.
    Mission GetPriorityObj(EnumMissionType type) const;
    EnumMissionState GetPriorityMissionState(EnumMissionType type) const;  // finished when there is none
    std::string GetMissionSubjectText(const MissionObj* mission) const;
    // Request that mission's reward (true: a request was sent), or lead the player to where the mission is done.
    bool GotoTargetMission(EnumMissionType type) const;
    bool GotoTargetChapterMission() const;
    static void GotoMissionGuid(std::int64_t kind);
    static std::string GetTargetTalk(std::int64_t kind);  // what the mission's monster says

    static double GetEventMissionPointByResourceType(EnumResourcePoint resource);  // for one unit of the resource

    // An achievement starts where the one before it ended: 35 of 50, after one of 20, counts as one half.
    static float GetAdjustedProgress(std::int64_t kind, std::int64_t current, std::int64_t max);
    std::pair<float, const MissionRow*> GetHighestProgressAcheivement() const;  // nearest to its end; {0, null}: none

    bool CanReceiveAccountLinkReward() const;
    void ReceiveAccountLinkReward() const;

private:
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_MISSION* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<MissionObj>& mission,
                           DATA_BASE_INFO_MISSION* event) override;
    void Tell(const MissionObj& mission) const;

    Index<std::uint64_t> m_byKind{this, [](const MissionObj& mission) { return mission.MyObjID.KIND(); }};
    Index<EnumMissionType> m_byType{this, [](const MissionObj& mission) { return mission.MissionType; }};
    EnumMissionState m_stateBefore{};
};

}  // namespace game

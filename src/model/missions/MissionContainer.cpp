/*
 * Turns mission records into objects, finds them by kind or type, and reacts when they change.
 * OnPreProcessData keeps the state from before a record is applied, and OnPostProcessData compares
 * it with the new one, so they have to run as a pair around each change. From the difference
 * follow notices by NPCs and the adding or removing of guides; progress is reported as well.
 */
#include "model/missions/MissionContainer.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "events/jobs/StoryJobs.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/UserGooglePlayMissioManager.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_MISSION.h"

namespace game {
template class TDefaultObjContainer<MissionContainer, ObjID, MissionObj, DATA_BASE_INFO_MISSION>;

using enum EnumMissionState;

const MissionRow* MissionObj::TblMissionInfo() const {
    return COMMON_MISSION_INFO::Instance().GetTABLE(KIND());
}
void MissionObj::SetData(const proto::INFO_MISSION& record) {
    // The state comes first, because IsDone below depends on it. It is taken even if the row is
    // missing; type, progress and chosen rewards then keep their old values.
    Take(State, record.State());
    const MissionRow* const row = TblMissionInfo();
    if (!row) return QDebug::LogError("Mission table is null! Kind={0}", KIND());
    Take(MissionType, row->MissionType);
    constexpr int kYesOrNo = 2;
    if (MissionType == EnumMissionType::EventNormal || MissionType == EnumMissionType::EventExtreame) {
        // These event missions get no target here, and their current count isn't touched.
        MaxProgressCount = 0;
    } else if (row->ProgressType == kYesOrNo) {
        MaxProgressCount = 1;
        // Progress follows from the state alone: 1 once the mission is done, else 0.
        CurrProgressCount = IsDone();
    } else {
        const std::int64_t wanted = row->CompleteCondition.Value2();
        // A target of 0 becomes 1, so that the maximum isn't zero; a target of 20 stays 20.
        MaxProgressCount = wanted == 0 ? 1 : wanted;
        CurrProgressCount = record.CurrValue();
    }
    Take(SelectRewardList, record.SelectRewards());
}

ObjID MissionContainer::ExportObjID(const proto::INFO_MISSION& record) {
    return record.MissionObjID();
}

MissionContainer::Mission MissionContainer::GetMission(std::uint64_t kind) const {
    Mission last;
    // Several missions can share a kind under different IDs. The highest Order is the one that
    // arrived last.
    for (const ObjID& id : m_byKind->GetValues(kind)) {
        Mission mission = GetData(id);
        if (!last || last->Order < mission->Order) last = std::move(mission);
    }
    return last;
}
EnumMissionState MissionContainer::GetState(std::uint64_t kind) const {
    const Mission mission = GetMission(kind);
    // A mission that the player doesn't have counts as finished here, while IsFinished returns
    // false for it.
    return mission ? mission->State : MissionFinished;
}
bool MissionContainer::IsCompleted(std::uint64_t kind) const {
    const Mission mission = GetMission(kind);
    return mission && mission->IsDone();
}
bool MissionContainer::IsFinished(std::uint64_t kind) const {
    const Mission mission = GetMission(kind);
    return mission && mission->State == MissionFinished;
}
std::vector<MissionContainer::Mission> MissionContainer::FindMissionsByType(EnumMissionType type) const {
    std::vector<Mission> found;
    for (const ObjID& id : m_byType->GetValues(type)) found.push_back(GetData(id));
    // Sorted by arrival, so that callers needn't depend on the order of the index.
    std::ranges::sort(found, {}, [](const Mission& mission) { return mission->Order; });
    return found;
}

void MissionContainer::ResetReward() {
    for (const auto& group : COMMON_MISSION_GROUP_INFO::Instance().GetTABLE()) {
        for (const ObjID& id : group.Missions) {
            const Mission mission = GetMission(id.KIND());
            if (mission && mission->TblMissionInfo() && mission->State != MissionFinished) {
                // GetMission hands out a const object, so the change goes through Stored. Finished
                // missions keep their choice.
                Stored(mission->MyObjID)->SelectRewardList.clear();
            }
        }
    }
}

void MissionContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_MISSION* event) {
    const Mission known = GetData(id);
    // MissionForceDeleted stands for a mission that wasn't there before; Tell recognizes new
    // missions by it.
    m_stateBefore = known ? known->State : MissionForceDeleted;
    if (event) event->preStateDic[id.KIND()] = m_stateBefore;
}
void MissionContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<MissionObj>& mission,
                                         DATA_BASE_INFO_MISSION* event) {
    if (result == eObjContainerProcess::PostFailed) return;
    const bool removed = result == eObjContainerProcess::PostRemoved;
    if (event) event->updatedItemDic[id.KIND()] = removed;
    // While events are locked, neither notices nor progress reports go out.
    if (!removed && !LockedDispatchEvent()) Tell(*mission);

    // A record that arrives under the lock with an unchanged state needs no work on its guide. On
    // a first load the state before is MissionForceDeleted, so guides are still set up.
    const bool isReloaded = !removed && LockedDispatchEvent() && mission->State == m_stateBefore;
    if (isReloaded || mission->MissionType == EnumMissionType::EventPeriod) return;
    if (removed || mission->IsDone()) {
        MissionGuideManager::RemoveMissionGuide(mission->KIND(), mission->MissionType);
    } else {
        MissionGuideManager::SettingMissionGuide(mission->KIND());
    }
}

void MissionContainer::Tell(const MissionObj& mission) const {
    const MissionRow* const row = mission.TblMissionInfo();
    // A new mission that arrives already completed passes this test too, and so gets its notice.
    if (row && mission.State != m_stateBefore) {
        if (mission.State == MissionCompleted) {
            SubSequentJobManager::Push(SubSequentJob_NPCNotice{.npcNoticeKIND = row->CompleteNoticeKIND,
                                                               .szCutsceneName = std::string(row->NoticeCutScene)});
        } else if (mission.State == MissionFinished) {
            SubSequentJobManager::Push(SubSequentJob_NPCNotice{.npcNoticeKIND = row->RewardNoticeKind});
        }
    }
    if (m_stateBefore == MissionForceDeleted) return;  // a new mission has no progress to report
    // Reported even when the state is the same, since the count may have moved.
    UserGooglePlayMissioManager::Report(mission.KIND(), mission.State, mission.CurrProgressCount,
                                        mission.MaxProgressCount);
}

}  // namespace game

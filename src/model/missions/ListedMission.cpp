/*
 * Joins a mission's table row with the player's own record of it, if there is one. Listed fills in
 * state and progress and leaves isOpen true; MissionsOf then sets isOpen from the requirements,
 * and Waits combines both.
 */
#include "model/missions/ListedMission.h"

#include "data/local/LocalData.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "model/User.h"

namespace game {
using enum EnumMissionState;

std::int64_t ListedMission::Kind() const {
    return row->KIND;
}
std::uint64_t ListedMission::ContentID() const {
    return ObjID::MakeContentID(EnumCategory::Mission, row->KIND);
}
bool ListedMission::IsDone() const {
    return state == MissionCompleted || state == MissionFinished;
}
bool ListedMission::Waits() const {
    return state == MissionCompleted && isOpen;
}
bool ListedMission::IsTaken() const {
    return state == MissionFinished;
}
ObjID ListedMission::Reward() const {
    return row->Rewards.empty() ? ObjID() : row->Rewards[0];
}
std::string ListedMission::KindForDevelopers() const {
    return LocalData::ShowMissionKind ? " - KIND : " + std::to_string(Kind()) : "";
}

ListedMission Listed(const MissionRow& row) {
    // Without a record, the mission counts as in progress, with count 0 and the row's target.
    ListedMission listed{.row = &row, .state = MissionProcessing, .most = row.CompleteCondition.Value2()};
    const auto own = User::MissionContainer().GetMission(static_cast<std::uint64_t>(row.KIND));
    if (!own) return listed;
    listed.id = own->MyObjID;
    listed.state = own->State;
    // Replaces the row's target, because SetData adjusts it: a yes-or-no mission has 1 here.
    listed.most = own->MaxProgressCount;
    // A done mission is listed as full: with a current count of 18 of 20, it still shows 20 of 20.
    listed.count = own->IsDone() ? own->MaxProgressCount : own->CurrProgressCount;
    return listed;
}
std::vector<ListedMission> MissionsOf(const std::vector<ObjID>& ids) {
    std::vector<ListedMission> missions;
    for (const ObjID& id : ids) {
        const auto kind = static_cast<std::int64_t>(id.KIND());
        const MissionRow* const row = COMMON_MISSION_INFO::Instance().GetTABLE(kind);
        if (!row) continue;
        missions.push_back(Listed(*row));
        // Both must hold: the required missions and the commander level.
        missions.back().isOpen = User::MissionContainer().CheckPreRequirement(kind) &&
                                 User::UserLevel() >= MissionContainer::GetRequirementLevel(kind);
    }
    return missions;
}

}  // namespace game

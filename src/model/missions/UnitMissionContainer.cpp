/*
 * Keeps the operations that heroes are sent on and answers questions about their state, heroes and
 * requirements. State() combines the state last sent with the game clock, so an operation becomes
 * completed without a new record. The checks on states and heroes start from GetUnitMissions,
 * which lets one mission of each kind through, while the static functions begin with the table
 * row.
 */
#include "model/missions/UnitMissionContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_UNIT_MISSION_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_UNIT.h"

namespace game {
template class TDefaultObjContainer<UnitMissionContainer, ObjID, UnitMissionObj, DATA_BASE_INFO_UNIT_MISSION>;

void UnitMissionObj::SetData(const proto::INFO_UNIT_MISSION& record) {
    Take(Kind, record.KIND());
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
    SentState = static_cast<EnumMissionState>(record.State());
    Take(JoinUnit_list, record.Units());
}
std::int64_t UnitMissionObj::RemainedTime() const {
    // Clamped, so an EndTime of 5000 gives 0 at 7000, not -2000.
    return std::max<std::int64_t>(EndTime - GameTimer::Now().count(), 0);
}
EnumMissionState UnitMissionObj::State() const {
    // Only a mission in progress is overridden by the clock; a finished or deleted one keeps the
    // state that was sent.
    const bool isOver = SentState == EnumMissionState::MissionProcessing && RemainedTime() < 1;
    return isOver ? EnumMissionState::MissionCompleted : SentState;
}

ObjID UnitMissionContainer::ExportObjID(const proto::INFO_UNIT_MISSION& record) {
    return record.MissionObjID();
}

std::vector<Ptr<const UnitMissionObj>> UnitMissionContainer::GetUnitMissions() const {
    std::vector<Ptr<const UnitMissionObj>> missions;
    for (const auto& [id, mission] : Repository()) {
        // Of several missions of one kind, only the one that the index names first passes.
        // Missions of another category aren't in the index, so they drop out here too.
        if (m_byKind.First(mission->Kind) == id) missions.push_back(mission);
    }
    return missions;
}
Ptr<const UnitMissionObj> UnitMissionContainer::GetUnitMissionByKind(std::int64_t kind) const {
    return GetData(m_byKind.First(kind));
}
bool UnitMissionContainer::CheckOperationCenterState(EnumMissionState state) const {
    return std::ranges::any_of(GetUnitMissions(), [&](const auto& mission) { return mission->State() == state; });
}
std::vector<Ptr<const HeroObj>> UnitMissionContainer::GetMissionJoinHeroes() const {
    std::vector<Ptr<const HeroObj>> heroes;
    for (const auto& mission : GetUnitMissions()) {
        for (const ObjID& id : mission->JoinUnit_list) {
            // Heroes that the player's container doesn't know are skipped, so the result can be
            // shorter than the joined lists.
            if (const auto hero = User::HeroContainer().GetData(id)) heroes.push_back(hero);
        }
    }
    return heroes;
}
bool UnitMissionContainer::IsHeroOnOperation(const ObjID& hero) const {
    return std::ranges::any_of(GetMissionJoinHeroes(), [&](const auto& away) { return away->MyObjID == hero; });
}
bool UnitMissionContainer::CanReceiveReward(std::int64_t kind) const {
    const auto mission = GetUnitMissionByKind(kind);
    // Allows the reward up to a second early: with 999 ms left this is true while State() can
    // still say processing.
    return mission && mission->RemainedTime() < 1000;
}

std::int64_t UnitMissionContainer::GetRequirementHeroLevel(std::int64_t missionKind) {
    const auto* const row = COMMON_UNIT_MISSION_INFO::Instance().GetTABLE(missionKind);
    if (!row) return 0;
    for (const ObjID& requirement : row->Requirements) {
        // The first hero requirement decides, and its Value1 is the level; 0 means that no level
        // is required.
        if (requirement.Category() == EnumCategory::Hero) return requirement.Value1();
    }
    return 0;
}
std::vector<std::uint64_t> UnitMissionContainer::GetAllowHeroList(std::int64_t missionKind) {
    const auto* const row = COMMON_UNIT_MISSION_INFO::Instance().GetTABLE(missionKind);
    std::vector<std::uint64_t> kinds;
    if (!row) return kinds;
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        // Heroes waiting to be assigned are accepted in addition to those that IsHeroUsableState
        // lets through.
        const bool isFit = hero->IsHeroUsableState(false) || hero->HeroState == EnumHeroState::WaitingAssign;
        // An empty AllowHeros matches no hero, so the result is then empty.
        const bool isAllowed = std::ranges::any_of(
            row->AllowHeros, [&](const ObjID& allowed) { return allowed.KIND() == hero->MyObjID.KIND(); });
        if (isFit && isAllowed) kinds.push_back(hero->MyObjID.KIND());
    }
    return kinds;
}

}  // namespace game

/*
 * Links achievements backwards, merges in special event missions and gathers the rewards that
 * can't be chosen any more. PostLoad fills m_prevAchievements, which GetPrevAchievementKind reads,
 * and then adds rows to the table that GetRewardsDeleteList walks.
 */
#include "data/tables/COMMON_MISSION_INFO.h"

#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "data/tables/COMMON_SPECIAL_EVENT_MISSION_INFO.h"

namespace game {

bool COMMON_MISSION_INFO::PostLoad() {
    m_prevAchievements.clear();
    for (const tagTABLE& achievement : GetTableByMissionType(EnumMissionType::Achievement)) {
        for (const ObjID& next : achievement.NextMissions) {
            const tagTABLE* const mission = GetTABLE(static_cast<std::int64_t>(next.KIND()));
            // Turns the link round: if achievement 10 names 11 as next, 11 is stored with 10. Next
            // missions without a row are skipped.
            if (mission) m_prevAchievements.emplace(mission->KIND, achievement.KIND);
        }
    }

    std::vector<tagTABLE> missions;
    for (const tagTABLE& mission : COMMON_SPECIAL_EVENT_MISSION_INFO::Instance().GetTABLE()) {
        missions.push_back(mission);
        missions.back().RewardRequirements = {};  // completing the mission is enough for the reward
    }
    AddRows(0, missions);
    return true;
}

std::int64_t COMMON_MISSION_INFO::GetPrevAchievementKind(std::int64_t KIND) const {
    const auto found = m_prevAchievements.find(KIND);
    return found == m_prevAchievements.end() ? 0 : found->second;
}

std::vector<ObjID> COMMON_MISSION_INFO::GetRewardsDeleteList(std::int64_t KIND) const {
    const COMMON_MISSION_GROUP_INFO& chapters = COMMON_MISSION_GROUP_INFO::Instance();
    const std::int64_t reached = chapters.GetMissionGroupKIND(KIND);
    std::vector<ObjID> deleted;
    for (const tagTABLE& mission : GetTABLE()) {
        const List<ObjID> rewards = mission.SelectRewardsDelete;
        if (rewards.empty()) continue;
        // With chapter 3 reached, lists from chapters 1 to 3 are gathered, and the first mission
        // of chapter 4 that has a list ends the walk. A mission outside every chapter counts as
        // chapter 0.
        if (chapters.GetMissionGroupKIND(mission.KIND) > reached) break;  // the table goes chapter by chapter
        deleted.insert(deleted.end(), rewards.begin(), rewards.end());
    }
    return deleted;
}

}  // namespace game

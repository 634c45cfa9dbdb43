/*
 * Collects the reward steps and the ranking data of a live event. Both lookups try the special
 * event schedule first, where the server's record carries the rewards itself, and then the mission
 * schedule, which leads to the tables. An event found in neither gives an empty list or a default
 * EventRanking, whose kind 0 means no ranking.
 */
#include "model/events/EventPoints.h"

#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_MISSION_SERVER_SCHEDULE_INFO.h"
#include "model/User.h"
#include "model/events/LiveEvent.h"
#include "model/events/MissionEventManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/SpecialEventScheduleContainer.h"

namespace game {

std::vector<PointStep> StepsOf(const Rows<PointRewardContainer::RewardStep>& rows, EnumResourcePoint points) {
    std::vector<PointStep> steps;
    for (const auto& row : rows) {
        const auto state = User::PointRewardContainer().GetRewardState(row.KIND, row.Step, points);
        // A step without a state is hidden from the player. The check for rewards also protects
        // Rewards[0], the one reward that is shown.
        if (state && !row.Rewards.empty()) steps.push_back({row.KIND, row.Step, row.Point, row.Rewards[0], *state});
    }
    return steps;
}
std::vector<PointStep> StepsOf(const LiveEvent& event) {
    const auto special = User::SpecialEventScheduleContainer().GetData(event.id);
    if (!special) {
        const auto schedule = User::MissionScheduleContainer().GetData(event.id);
        if (!schedule) return {};
        return StepsOf(COMMON_POINT_REWARD_INFO::Instance().GetCollectREWARD(schedule->rewardKind), event.points);
    }
    std::vector<PointStep> steps;
    for (const SpecialEventRewardInfo& row : special->Rewards) {
        if (row.Rewards.empty()) continue;
        const auto state = User::PointRewardContainer().GetRewardState(event.points, row.Step, std::int64_t{row.Point});
        // Steps of a special event are identified by its EventKIND, whereas table rows bring their
        // own KIND.
        steps.push_back({special->EventKIND, row.Step, row.Point, row.Rewards[0], state});
    }
    return steps;
}

EventRanking RankingOf(const LiveEvent& event) {
    if (const auto special = User::SpecialEventScheduleContainer().GetData(event.id)) {
        return {static_cast<std::int32_t>(special->RankingKIND), static_cast<std::int64_t>(special->GroupID),
                special->RankingKIND, special->RankingJoinPoint};
    }
    const auto schedule = User::MissionScheduleContainer().GetData(event.id);
    if (!schedule) return {};
    // The reward group comes from the tables; the server's record may lack it where missions give the rewards.
    const auto& events = COMMON_MISSION_EVENT_INFO::Instance();
    // The kind is set before the reward lookup, so a ranking whose reward row is not found still
    // counts as one, with rewardKind and joinPoints left at 0.
    EventRanking ranking{.kind = static_cast<std::int32_t>(MissionEventManager::Get_RankingKind(schedule.get()))};
    std::int64_t sequence = 1;
    if (schedule->EventCategory == EnumEventCategory::EventServerLife_Ranking) {
        const auto* const run = COMMON_MISSION_SERVER_SCHEDULE_INFO::Instance().GetRANKINGMISSION(schedule->subKIND);
        ranking.rewardGroup = run ? run->RewardGroup : 0;
    } else {
        const auto* const run = events.GetMISSION(schedule->GetKIND(), schedule->Serial);
        ranking.rewardGroup = run ? run->RewardGroupID : 0;
        // Rewards are looked up by group and sequence. With group 40 and Serial 3, a mission event
        // reads row (40, 3), while a server life ranking with the same group keeps the sequence 1
        // and reads (40, 1).
        sequence = schedule->Serial;
    }
    const auto* const row = events.GetREWARD(ranking.rewardGroup, sequence);
    if (row) ranking.rewardKind = row->RankingRewardKIND, ranking.joinPoints = row->RankingJoinPoint;
    return ranking;
}

}  // namespace game

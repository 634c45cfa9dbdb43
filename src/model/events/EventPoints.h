// What the points of an event are good for: a reward at each step, and a place in the event's ranking.
//     for (const PointStep& step : StepsOf(event)) …
#pragma once
#include "model/events/PointRewardContainer.h"

namespace game {
struct LiveEvent;

struct PointStep {
    std::int64_t group = 0, step = 0;  // identify the step for the server
    std::int64_t points = 0;           // needed for the reward
    ObjID reward = {};
    AchievementRewardState state{};  // None: not for players of this level
    bool isBonus = false;            // a step that an event adds to the daily ones
    bool operator==(const PointStep&) const = default;
};
std::vector<PointStep> StepsOf(const LiveEvent& event);
// The steps of these rows that the player gets to see.
std::vector<PointStep> StepsOf(const Rows<PointRewardContainer::RewardStep>& rows, EnumResourcePoint points);

struct EventRanking {
    std::int32_t kind = 0;  // 0: there is no ranking
    std::int64_t rewardGroup = 0, rewardKind = 0;
    std::int64_t joinPoints = 0;  // needed to be ranked
};
EventRanking RankingOf(const LiveEvent& event);

}  // namespace game

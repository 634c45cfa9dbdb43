// What the points of an event bring: a reward at each step, and a place in its ranking.
//     for (const PointStep& step : StepsOf(event)) …
#pragma once
#include "model/events/PointRewardContainer.h"

namespace game {
struct LiveEvent;

struct PointStep {
    std::int64_t group = 0, step = 0;  // by which the server knows it
    std::int64_t points = 0;           // that it takes
    ObjID reward = {};
    AchievementRewardState state{};  // None: not for players of his level
    bool isBonus = false;            // an event adds it to those of the day
    bool operator==(const PointStep&) const = default;
};
std::vector<PointStep> StepsOf(const LiveEvent& event);
// Those that the player gets to see.
std::vector<PointStep> StepsOf(const Rows<PointRewardContainer::RewardStep>& rows, EnumResourcePoint points);

struct EventRanking {
    std::int32_t kind = 0;  // 0: nobody is ranked
    std::int64_t rewardGroup = 0, rewardKind = 0;
    std::int64_t joinPoints = 0;  // that it takes to be ranked
};
EventRanking RankingOf(const LiveEvent& event);

}  // namespace game

// A war of all players, a week long, in which each monster that they beat brings points: for rewards, as
// COMMON_POINT_REWARD_INFO has them, and a place. Four weeks are a season, with places of its own.
//     m_war.Begin(serverStart, now);
//     m_war.Win(fights);
#pragma once
#include <cstdint>
#include <map>
#include <set>
#include <vector>

#include "net/answer/GS_RANK.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_MISSION.h"
#include "net/answer/INFO_POINT.h"

namespace peer {

struct Ranked;

class GreatWar {  // times are seconds since 1970
public:
    static constexpr int kRanking = 46'052, kSeasonRanking = 46'118;  // in COMMON_RANKING_INFO
    static constexpr bool IsRanking(int ranking) { return ranking == kRanking || ranking == kSeasonRanking; }
    void Begin(std::int64_t serverStart, std::int64_t now);
    std::vector<std::int32_t> EndedRankings(std::int64_t now) const;  // whose points GoOn will drop
    std::int64_t LetterOf(int ranking) const;  // its number, the same however late he hears how that has ended
    void GoOn(std::int64_t now);
    void Win(int fights);
    std::int64_t Points() const { return m_points; }
    std::int64_t PointsOfSeason() const;

    std::vector<game::answer::INFO_MISSION_SCHEDULE> Schedules() const;
    game::answer::INFO_ASSET Asset() const;
    game::answer::INFO_POINT_REWARD TakenSteps() const;
    static bool IsOf(std::int64_t points);
    std::vector<game::ObjID> TakeStep(int step);  // what he gets; nothing: he lacks the points, or has taken it
    game::answer::GS_RANK_SEASON_POINT_LIST_ACK Seasons(const Ranked& player) const;  // this one, and two before

private:
    int Season() const;
    std::int64_t m_first = 0, m_week = 0;  // since 1970, the first of the first season
    std::int64_t m_points = 0;
    std::map<int, std::int64_t> m_seasons;  // his points in each
    std::set<int> m_steps;                  // that he has taken
};

}  // namespace peer

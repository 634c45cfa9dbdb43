// The great war: a weekly event in which all players score by beating monsters. Their points bring rewards, as in
// COMMON_POINT_REWARD_INFO, and a place in the ranking. Four weeks are a season, which has a ranking of its own.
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
    std::vector<std::int32_t> EndedRankings(std::int64_t now) const;  // those whose points GoOn will reset
    std::int64_t LetterOf(int ranking) const;  // number of the mail about its end, the same however late the mail comes
    void GoOn(std::int64_t now);
    void Win(int fights);
    std::int64_t Points() const { return m_points; }
    std::int64_t PointsOfSeason() const;

    std::vector<game::answer::INFO_MISSION_SCHEDULE> Schedules() const;
    game::answer::INFO_ASSET Asset() const;
    game::answer::INFO_POINT_REWARD TakenSteps() const;
    static bool IsOf(std::int64_t points);
    std::vector<game::ObjID> TakeStep(int step);  // its rewards; empty: too few points, or taken already
    game::answer::GS_RANK_SEASON_POINT_LIST_ACK Seasons(const Ranked& player) const;  // the last three seasons

private:
    int Season() const;
    std::int64_t m_first = 0, m_week = 0;  // in weeks since 1970; m_first: of the first season
    std::int64_t m_points = 0;
    std::map<int, std::int64_t> m_seasons;  // the player's points in each
    std::set<int> m_steps;                  // steps whose reward was taken
};

}  // namespace peer

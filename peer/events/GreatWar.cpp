/*
 * Scores a player's won fights for the running week and its season, and builds what the client is
 * told about both. Season, Win and Schedules go by the stored m_week and not by the clock, so GoOn
 * must run before points of a new week are added. EndedRankings and LetterOf describe the week
 * that is ending, and so must be asked before GoOn.
 */
#include "peer/events/GreatWar.h"

#include <algorithm>

#include "core/Enums.h"
#include "peer/Clock.h"
#include "peer/People.h"
#include "peer/SampleRows.h"
#include "peer/player/Rankings.h"

namespace peer {

using namespace game;

static constexpr int kWeeksOfSeason = 4, kSeasonsBefore = 2;  // the second: past seasons, which even a new server shows
// As in the client's tables.
static constexpr int kPoints = static_cast<int>(EnumResourcePoint::MissionEventPoint_ServerLife), kPointsOfFight = 10;
static constexpr int kWar = 9521, kSeason = 9522, kRewards = 948'101;

void GreatWar::Begin(std::int64_t serverStart, std::int64_t now) {
    // The first season is set eight weeks before the server's start, so a new server is in season
    // 8 / 4 + 1 = 3 and has two seasons to look back on.
    m_first = serverStart / kWeekSeconds - kSeasonsBefore * kWeeksOfSeason;
    m_week = now / kWeekSeconds;
}
int GreatWar::Season() const {
    return static_cast<int>((m_week - m_first) / kWeeksOfSeason) + 1;
}
std::vector<std::int32_t> GreatWar::EndedRankings(std::int64_t now) const {
    const std::int64_t week = now / kWeekSeconds;
    if (week == m_week) return {};
    // A season ends together with a week, so its ranking only ever comes along with the weekly
    // one.
    const bool isSameSeason = (week - m_first) / kWeeksOfSeason + 1 == Season();
    return isSameSeason ? std::vector{kRanking} : std::vector{kRanking, kSeasonRanking};
}
std::int64_t GreatWar::LetterOf(int ranking) const {
    // Weeks give even numbers and seasons odd ones, so the two kinds of letters never share a
    // number. Season 3 gives 7.
    return ranking == kSeasonRanking ? 2 * std::int64_t{Season()} + 1 : 2 * m_week;
}
void GreatWar::GoOn(std::int64_t now) {
    if (EndedRankings(now).empty()) return;
    m_week = now / kWeekSeconds;
    // Only the week's points and steps start anew; m_seasons keeps its sums, which Seasons still
    // shows later.
    m_points = 0;
    m_steps.clear();
}
void GreatWar::Win(int fights) {
    m_points += fights * kPointsOfFight;
    m_seasons[Season()] += fights * kPointsOfFight;
}
std::int64_t GreatWar::PointsOfSeason() const {
    const auto points = m_seasons.find(Season());
    return points == m_seasons.end() ? 0 : points->second;
}

std::vector<answer::INFO_MISSION_SCHEDULE> GreatWar::Schedules() const {
    // With m_first 100 and m_week 109, the season is 9 / 4 + 1 = 3; it ends at the start of week
    // 112 and began with week 108.
    const auto endOfSeason = (m_first + std::int64_t{Season()} * kWeeksOfSeason) * kWeekSeconds;
    return {{.GroupID = static_cast<int>(EnumEventCategory::Event_Season_Ranking_RallyBattle_WinPoint),
             .KIND = kWar,
             .Serial = 1,
             .DataBaseID = m_week,
             .BeginTime = m_week * kWeekSeconds,
             .EndTime = (m_week + 1) * kWeekSeconds,
             .ResourceKIND = static_cast<std::uint16_t>(kPoints),
             .RewardKIND = kRewards,
             .RewardSequenceID = 1},
            {.GroupID = static_cast<int>(EnumEventCategory::Event_Season_ServerLife),
             .KIND = kSeason,
             .Serial = kSeasonRanking,  // the ranking that has the season's rewards
             .DataBaseID = Season(),
             .BeginTime = endOfSeason - kWeeksOfSeason * kWeekSeconds,
             .EndTime = endOfSeason}};
}
answer::INFO_ASSET GreatWar::Asset() const {
    return {.KIND = kPoints, .Value = m_points, .CurrEndTime = (m_week + 1) * kWeekSeconds};
}
answer::INFO_POINT_REWARD GreatWar::TakenSteps() const {
    return {.KIND = kPoints, .SerialIDs = {m_steps.begin(), m_steps.end()}};
}
bool GreatWar::IsOf(std::int64_t points) {
    return points == kPoints;
}
std::vector<ObjID> GreatWar::TakeStep(int step) {
    const auto row = SampleRowOf("COMMON_POINT_REWARD_INFO", "[REWARD]", {{"KIND", kRewards}, {"Step", step}});
    // The insertion comes last, so a step is marked as taken only if its row exists and the points
    // suffice.
    if (!row || m_points < row->Number("Point") || !m_steps.insert(step).second) return {};
    return row->Things("Rewards");
}

answer::GS_RANK_SEASON_POINT_LIST_ACK GreatWar::Seasons(const Ranked& player) const {
    answer::GS_RANK_SEASON_POINT_LIST_ACK all{.CurSeason = Season()};
    for (int season = std::max(Season() - kSeasonsBefore, 1); season <= Season(); ++season) {
        const std::int64_t begin = (m_first + std::int64_t{season - 1} * kWeeksOfSeason) * kWeekSeconds;
        answer::INFO_RANK_SEASON_POINT told{
            .Season = season, .StartTime = begin, .EndTime = begin + kWeeksOfSeason * kWeekSeconds};
        for (const Person& person : People()) {
            if (person.server != 1) continue;
            const OtherGuild* const guild = FindGuild(person.guild);
            told.UserInfo.push_back({.UserID = person.id,
                                     .Point = KillsOf(person.level),
                                     .CommanderRank = 1,
                                     .Level = person.level,
                                     .Name = person.name,
                                     .GuildName = guild ? guild->nickName : std::string_view()});
        }
        // A season without an entry in m_seasons leaves the player out of its list.
        if (const auto own = m_seasons.find(season); own != m_seasons.end()) {
            told.UserInfo.push_back({.UserID = player.userID,
                                     .Point = own->second,
                                     .CommanderRank = player.rank,
                                     .Level = player.castleLevel,
                                     .Name = player.name});
        }
        // The player was added last, and a stable sort keeps the order of equals, so he comes
        // after others with as many points.
        std::ranges::stable_sort(told.UserInfo, std::greater(),
                                 [](const auto& user) { return std::int64_t{user.Point}; });
        all.SeasonPointInfos.push_back(std::move(told));
    }
    return all;
}

}  // namespace peer

// A player's missions, as in COMMON_MISSION_INFO: the chapters of the story, the steps of his base, daily missions, and
// achievements. He has to take the reward of each completed mission.
//     for (const ObjID& reward : missions.Reward(mission)) Give(me, reward);
//     if (const auto moved = missions.Do(EnumMissionCategory::GuildJoin, 0); !moved.empty()) …
#pragma once
#include <map>
#include <optional>
#include <set>
#include <utility>
#include <vector>

#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_POINT.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_MISSION.h"
#include "net/answer/INFO_POINT.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_POINT.h"

namespace peer {

class Inventory;

class MissionBook {
public:
    MissionBook();
    const std::vector<game::answer::INFO_MISSION>& All() const { return m_missions; }
    game::answer::INFO_ASSET Points() const;

    // Do, Build and OpenChapter return the missions that they advance. A deed is counted as the missions' conditions
    // name it, such as monsters of a kind that were beaten. It also counts for chapters that open later.
    std::vector<game::answer::INFO_MISSION> Do(game::EnumMissionCategory deed, std::uint64_t kind, int count = 1);
    // Advances missions that ask for buildings, and opens further chapters as the base grows.
    std::vector<game::answer::INFO_MISSION> Build(const std::vector<game::answer::INFO_BUILDING>& buildings);
    std::vector<game::answer::INFO_MISSION> OpenChapter(const game::ObjID& opening);  // empty: it can't be opened yet
    const game::answer::INFO_MISSION* NextStep() const;                               // in the base; null: all are done
    std::vector<game::answer::INFO_MISSION> After(const game::ObjID& achievement) const;  // missions that follow it
    // The rewards in COMMON_MISSION_INFO, and those that the player has chosen. Empty: not done, or taken already.
    enum class Choice { HisOwn, All };
    std::vector<game::ObjID> Reward(const game::ObjID& mission, Choice choice = Choice::HisOwn);
    const game::answer::INFO_MISSION* Find(const game::ObjID& mission) const;  // null: the player has no such mission
    void AddPoints(int count) { m_points += count; }
    std::vector<game::ObjID> RewardDeeds(std::int64_t kind);  // once, for all deeds in COMMON_EXPLORE_ACCEL_INFO
    bool HasRewardedDeeds() const { return m_hasRewardedDeeds; }
    game::answer::GS_MISSION_CHAPTER_REWARD_SELECT_ACK Choose(
        const game::proto::GS_MISSION_CHAPTER_REWARD_SELECT_REQ& asked);
    bool HasPointsFor(const game::proto::GS_POINT_REWARD_REQ& asked) const;
    // Rewards each step only once.
    std::optional<game::answer::GS_POINT_REWARD_ACK> Reward(const game::proto::GS_POINT_REWARD_REQ& asked,
                                                            Inventory& bag);
    std::vector<game::answer::INFO_POINT_REWARD> TakenSteps() const;

    // Daily missions begin anew at midnight UTC. They bring points, and the points bring rewards, as in
    // COMMON_POINT_REWARD_INFO. On every other day, from the player's first one on, an event adds two rewards.
    void BeginDay(std::int64_t time);  // seconds since 1970
    static bool IsOfDay(std::int64_t points);
    game::answer::INFO_ASSET DayPoints() const;
    std::vector<game::answer::INFO_MISSION_SCHEDULE> Day() const;
    std::vector<game::ObjID> TakeDayStep(int step);  // the step's rewards; empty: too few points, or it was taken

private:
    game::answer::INFO_MISSION& Begin(int kind);
    game::answer::INFO_MISSION& BeginLate(int kind);  // also counts what the player did before
    game::answer::INFO_MISSION& Of(int kind);
    void EndChapters(std::vector<game::answer::INFO_MISSION>& moved);
    bool HasEnded(int chapter) const;  // with all its rewards taken
    int StepKind() const;
    std::vector<game::answer::INFO_MISSION> m_missions;
    int m_points = 0, m_begun = 0, m_chapter = 1;  // m_begun: steps of the base
    std::map<std::pair<game::EnumMissionCategory, std::uint64_t>, int> m_done;
    bool m_hasRewardedDeeds = false;
    std::map<int, std::set<int>> m_steps;    // steps with a reward that was taken, by kind of points
    std::int64_t m_firstDay = 0, m_day = 0;  // days since 1970
};

}  // namespace peer

// A player's missions, as COMMON_MISSION_INFO has them: the chapters of the story, the steps of his base, those of the
// day, and achievements. What is done he still has to take.
//     for (const ObjID& reward : missions.Reward(mission)) Give(reward);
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

    // Of these each gives the missions that it moves on. A deed is told as their conditions name it: so many monsters
    // of a kind were beaten. It also counts for chapters that open later.
    std::vector<game::answer::INFO_MISSION> Do(game::EnumMissionCategory deed, std::uint64_t kind, int count = 1);
    // His base grows step by step, from its farm on, and opens further chapters.
    std::vector<game::answer::INFO_MISSION> Build(const std::vector<game::answer::INFO_BUILDING>& buildings);
    std::vector<game::answer::INFO_MISSION> OpenChapter(const game::ObjID& opening);      // none: it isn't his turn
    const game::answer::INFO_MISSION* NextStep() const;                                   // null: there is none
    std::vector<game::answer::INFO_MISSION> After(const game::ObjID& achievement) const;  // once it has its reward
    // What COMMON_MISSION_INFO says, and he has chosen; nothing: it isn't done, or was taken.
    enum class Choice { HisOwn, All };
    std::vector<game::ObjID> Reward(const game::ObjID& mission, Choice choice = Choice::HisOwn);
    const game::answer::INFO_MISSION* Find(const game::ObjID& mission) const;  // null: it isn't one of these
    void AddPoints(int count) { m_points += count; }
    std::vector<game::ObjID> RewardDeeds(std::int64_t kind);  // all together, once: a hero hears of them
    bool HasRewardedDeeds() const { return m_hasRewardedDeeds; }
    game::answer::GS_MISSION_CHAPTER_REWARD_SELECT_ACK Choose(
        const game::proto::GS_MISSION_CHAPTER_REWARD_SELECT_REQ& asked);
    bool HasPointsFor(const game::proto::GS_POINT_REWARD_REQ& asked) const;
    // Each step once.
    std::optional<game::answer::GS_POINT_REWARD_ACK> Reward(const game::proto::GS_POINT_REWARD_REQ& asked,
                                                            Inventory& bag);
    std::vector<game::answer::INFO_POINT_REWARD> TakenSteps() const;

    // Those of the day begin anew at midnight UTC. They bring points, and these rewards, as COMMON_POINT_REWARD_INFO
    // says; on every other day, from his first one on, an event has two more.
    void BeginDay(std::int64_t time);  // seconds since 1970
    static bool IsOfDay(std::int64_t points);
    game::answer::INFO_ASSET DayPoints() const;
    std::vector<game::answer::INFO_MISSION_SCHEDULE> Day() const;
    std::vector<game::ObjID> TakeDayStep(int step);  // what he gets; nothing: he lacks the points, or has taken it

private:
    game::answer::INFO_MISSION& Begin(int kind);
    game::answer::INFO_MISSION& BeginLate(int kind);  // with what he has done before
    game::answer::INFO_MISSION& Of(int kind);
    void EndChapters(std::vector<game::answer::INFO_MISSION>& moved);
    bool HasEnded(int chapter) const;  // with all its rewards taken
    int StepKind() const;
    std::vector<game::answer::INFO_MISSION> m_missions;
    int m_points = 0, m_begun = 0, m_chapter = 1;  // the second are steps of his base
    std::map<std::pair<game::EnumMissionCategory, std::uint64_t>, int> m_done;
    bool m_hasRewardedDeeds = false;
    std::map<int, std::set<int>> m_steps;    // that he has taken, by what the points are
    std::int64_t m_firstDay = 0, m_day = 0;  // since 1970
};

}  // namespace peer

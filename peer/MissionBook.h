// A player's missions: a chapter of the story, one that asks for soldiers, and an achievement. What is done he still
// has to take.
//     for (const ObjID& reward : missions.Reward(mission)) Give(reward);
//     if (const auto moved = missions.Train(soldiers); !moved.empty()) …
#pragma once
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_POINT.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_MISSION.h"
#include "net/answer/INFO_POINT.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_POINT.h"

namespace peer {

class Bag;

class MissionBook {
public:
    MissionBook();
    const std::vector<game::answer::INFO_MISSION>& All() const { return m_missions; }
    game::answer::INFO_ASSET Points() const;

    std::vector<game::answer::INFO_MISSION> Train(int soldiers);  // those that this moves on
    // His base grows step by step, from its farm on: the one that these buildings have completed.
    std::vector<game::answer::INFO_MISSION> Build(const std::vector<game::answer::INFO_BUILDING>& buildings);
    const game::answer::INFO_MISSION* NextStep() const;  // null: there is none
    // What COMMON_MISSION_INFO says, and he has chosen; nothing: it isn't done, or was taken.
    enum class Choice { HisOwn, All };
    std::vector<game::ObjID> Reward(const game::ObjID& mission, Choice choice = Choice::HisOwn);
    const game::answer::INFO_MISSION* Find(const game::ObjID& mission) const;  // null: it isn't one of these
    void AddPoints(int count) { m_points += count; }
    game::answer::GS_MISSION_CHAPTER_REWARD_SELECT_ACK Choose(
        const game::proto::GS_MISSION_CHAPTER_REWARD_SELECT_REQ& asked);
    // Each step once.
    std::optional<game::answer::GS_POINT_REWARD_ACK> Reward(const game::proto::GS_POINT_REWARD_REQ& asked, Bag& bag);
    std::vector<game::answer::INFO_POINT_REWARD> TakenSteps() const;

private:
    game::answer::INFO_MISSION& Of(int kind);
    int StepKind() const;
    std::vector<game::answer::INFO_MISSION> m_missions;
    int m_points = 0, m_begun = 0;         // the second are steps of his base
    std::map<int, std::set<int>> m_steps;  // that he has taken, by what the points are
};

}  // namespace peer

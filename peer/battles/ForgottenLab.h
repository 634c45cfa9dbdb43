// The forgotten laboratory: floors that are fought for one after the other, as COMMON_FORGOTTENLABORATORY_INFO lists
// them, with as many of his own soldiers as his heroes can lead. Each pays once for being cleared; and the points of
// all bring something once, and a little each day.
//     if (lab.Begin(stage, squads)) …        // a battle
//     if (lab.Finish(isWon)) …               // its end; true when the floor was cleared for the first time
//     for (const ObjID& thing : lab.TakeDaily(now)) Give(thing);
#pragma once
#include <cstdint>
#include <map>
#include <set>
#include <vector>

#include "core/ObjID.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_SQUAD.h"

namespace peer {

class ForgottenLab {
public:
    static constexpr game::ObjID kBattle{game::EnumCategory::FieldTask, 0, 97};  // the march of each
    std::int64_t OilFor(std::int64_t stage) const;  // 0 for an unknown one, and for one that he has cleared
    bool IsCleared(std::int64_t stage) const { return m_cleared.contains(stage); }
    // False: the one before isn't cleared yet.
    bool Begin(std::int64_t stage, std::vector<game::answer::INFO_SQUAD> squads);
    std::int64_t Stage() const { return m_stage; }                                    // where he fights, or did last
    const std::vector<game::answer::INFO_SQUAD>& Squads() const { return m_squads; }  // who fight there
    int HealthLeft() const;                   // to them when they have won, of 100; that makes the score
    std::vector<game::ObjID> Spoils() const;  // of the first victory there
    bool Finish(bool isWon);
    bool IsFighting() const { return m_isFighting; }

    // What they bring; nothing: it is taken, or isn't earned. Times are seconds since 1970.
    std::vector<game::ObjID> TakeFirst(std::int64_t stage);
    std::vector<game::ObjID> TakePoints(std::int64_t step);
    std::vector<game::ObjID> TakeDaily(std::int64_t now);
    std::int64_t DailyStep() const;  // that his points have reached
    int Score() const;

    game::answer::INFO_BUILDING Building(std::int64_t now) const;

private:
    std::int64_t m_stage = 0, m_rewarded = 0;  // the second is the day's
    int m_rewardedScore = 0;                   // by which he had it
    bool m_isFighting = false;
    struct Floor {
        int score = 0;  // the best
        bool isPaid = false;
    };
    std::map<std::int64_t, Floor> m_cleared;
    std::vector<game::answer::INFO_SQUAD> m_squads;
    std::set<std::int64_t> m_steps;
};

}  // namespace peer

// The forgotten laboratory: floors that the player clears one after the other, as COMMON_FORGOTTENLABORATORY_INFO lists
// them, with as many of his own soldiers as his heroes can lead. Each floor is rewarded once. The points of all floors
// bring further rewards once, and a little each day.
//     if (lab.Begin(stage, squads)) …        // a battle
//     if (lab.Finish(isWon)) …               // its end; true when the floor was cleared for the first time
//     for (const ObjID& thing : lab.TakeDaily(now)) Give(me, thing);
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
    static constexpr game::ObjID kBattle{game::EnumCategory::FieldTask, 0, 97};  // the march id of every fight here
    std::int64_t OilFor(std::int64_t stage) const;                               // 0: unknown, or already cleared
    bool IsCleared(std::int64_t stage) const { return m_cleared.contains(stage); }
    // False: the floor before this one isn't cleared yet.
    bool Begin(std::int64_t stage, std::vector<game::answer::INFO_SQUAD> squads);
    std::int64_t Stage() const { return m_stage; }  // of the current fight, or of the last one
    const std::vector<game::answer::INFO_SQUAD>& Squads() const { return m_squads; }  // of the current fight
    int HealthLeft() const;                   // percent of health that the squads keep when they win; also the score
    std::vector<game::ObjID> Spoils() const;  // for the first victory on the floor
    bool Finish(bool isWon);
    bool IsFighting() const { return m_isFighting; }

    // The rewards; none: already taken, or not earned. Times are seconds since 1970.
    std::vector<game::ObjID> TakeFirst(std::int64_t stage);
    std::vector<game::ObjID> TakePoints(std::int64_t step);
    std::vector<game::ObjID> TakeDaily(std::int64_t now);
    std::int64_t DailyStep() const;  // the daily reward that the score has reached
    int Score() const;

    game::answer::INFO_BUILDING Building(std::int64_t now) const;

private:
    std::int64_t m_stage = 0, m_rewarded = 0;  // m_rewarded: when he last took the daily reward
    int m_rewardedScore = 0;                   // the score at that time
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

// The events of a new player's first week. One has two missions that are complete from the start: each brings 100 oil,
// and both together a barrel. More missions come on each of the first three days and for expeditions; their points
// bring rewards. There is also a pass (COMMON_PASS_NEWBIE_INFO), which gets points from missions and beaten monsters.
//     if (const auto reward = me.firstWeek->Reward(request, now, *me.bag)) answers.push_back(Make(*reward));
#pragma once
#include <array>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_PASS.h"
#include "net/answer/INFO_POINT.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_POINT.h"

namespace peer {
class Inventory;

class FirstWeek {  // times are seconds since 1970
public:
    void Begin(std::int64_t firstTime);  // firstTime: the player's first login
    std::vector<game::answer::INFO_SCHEDULE> Events(std::int64_t now) const;
    std::vector<game::answer::INFO_SCHEDULE> End(std::int64_t now);  // the events, once after the week; else empty
    std::vector<game::answer::INFO_MISSION> Missions(std::int64_t now) const;       // of the days that have begun
    std::vector<game::answer::INFO_MISSION> Train(int soldiers, std::int64_t now);  // missions that this advances
    std::vector<game::answer::INFO_MISSION> WinExpeditions(int fights, std::int64_t now);  // the same
    void Hunt(int monsters, int kind);                                                     // counts beaten monsters
    std::vector<game::answer::INFO_ASSET> Points() const;

    // None: the request isn't for one of these events. Oil and everything else goes into the bag.
    std::optional<game::answer::GS_MISSION_REWARD_ACK> Reward(const game::proto::GS_MISSION_REWARD_REQ& asked,
                                                              std::int64_t now, Inventory& bag);
    std::optional<game::answer::GS_MISSION_EVENT_FINAL_REWARD_ACK> Reward(
        const game::proto::GS_MISSION_EVENT_FINAL_REWARD_REQ& asked, Inventory& bag);

    // Return the rewards, which the caller must give to the player. Empty: taken already, or not available.
    std::vector<game::ObjID> TakeTier(int tier, bool isPremium, bool hasPass, std::int64_t now);
    std::vector<game::ObjID> TakeTiers(bool hasPass, std::int64_t now);
    std::vector<game::ObjID> TakeStep(const game::proto::GS_POINT_REWARD_REQ& asked);
    static bool HasSteps(std::int64_t rewards);  // rewards: a KIND in COMMON_POINT_REWARD_INFO
    game::answer::INFO_PASS_REWARD TakenTiers() const;
    std::vector<game::answer::INFO_POINT_REWARD> TakenSteps() const;

private:
    game::answer::INFO_SCHEDULE Event() const;
    bool HasBegun(int day, std::int64_t now) const;  // day: one of the first days, which begin at midnight UTC
    std::vector<game::answer::INFO_MISSION> MovedSince(const std::vector<game::answer::INFO_MISSION>& before,
                                                       std::int64_t now) const;
    int Trained(int day) const;  // soldiers trained from that day on

    std::int64_t m_end = 0, m_firstDay = 0;  // m_firstDay: in days since 1970
    std::map<int, int> m_trained;            // soldiers trained since each of the first days
    int m_expeditions = 0;                   // expedition fights won
    std::set<int> m_done;                    // missions whose reward was taken
    bool m_isBoxTaken = false, m_isOver = false;
    std::array<int, 2> m_points{};         // of the first days, and of expeditions
    std::array<std::set<int>, 2> m_steps;  // steps whose reward was taken, for either kind of points
    int m_passPoints = 0;
    std::set<int> m_tiers, m_premiumTiers;
};

}  // namespace peer

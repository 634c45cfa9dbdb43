// What there is for a new player in his first week: an event with two missions that are done, each for 100 oil, and a
// barrel for both; more missions on each of the first three days and for expeditions, with points that bring rewards;
// and a pass, as COMMON_PASS_NEWBIE_INFO says, for whose points he also beats monsters.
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
    void Begin(std::int64_t firstTime);  // when the player first came
    std::vector<game::answer::INFO_SCHEDULE> Events(std::int64_t now) const;
    std::vector<game::answer::INFO_MISSION> Missions(std::int64_t now) const;       // of the days that have begun
    std::vector<game::answer::INFO_MISSION> Train(int soldiers, std::int64_t now);  // those that this moves on
    std::vector<game::answer::INFO_MISSION> WinExpeditions(int fights, std::int64_t now);  // likewise
    void Hunt(int monsters, int kind);                                                     // beaten
    std::vector<game::answer::INFO_ASSET> Points() const;

    // None for what isn't of these events. Oil and all else comes into the bag.
    std::optional<game::answer::GS_MISSION_REWARD_ACK> Reward(const game::proto::GS_MISSION_REWARD_REQ& asked,
                                                              std::int64_t now, Inventory& bag);
    std::optional<game::answer::GS_MISSION_EVENT_FINAL_REWARD_ACK> Reward(
        const game::proto::GS_MISSION_EVENT_FINAL_REWARD_REQ& asked, Inventory& bag);

    // What he gets, which is the caller's to give. Nothing: he has it, or can't have it.
    std::vector<game::ObjID> TakeTier(int tier, bool isPremium, bool hasPass, std::int64_t now);
    std::vector<game::ObjID> TakeTiers(bool hasPass, std::int64_t now);
    std::vector<game::ObjID> TakeStep(const game::proto::GS_POINT_REWARD_REQ& asked);
    static bool HasSteps(std::int64_t rewards);  // in COMMON_POINT_REWARD_INFO
    game::answer::INFO_PASS_REWARD TakenTiers() const;
    std::vector<game::answer::INFO_POINT_REWARD> TakenSteps() const;

private:
    game::answer::INFO_SCHEDULE Event() const;
    bool HasBegun(int day, std::int64_t now) const;  // of his first days, each at midnight UTC
    std::vector<game::answer::INFO_MISSION> MovedSince(const std::vector<game::answer::INFO_MISSION>& before,
                                                       std::int64_t now) const;
    int Trained(int day) const;  // soldiers, from that day on

    std::int64_t m_end = 0, m_firstDay = 0;  // the second since 1970
    std::map<int, int> m_trained;            // by day of the first ones
    int m_expeditions = 0;                   // fights that he has won
    std::set<int> m_done;                    // missions whose reward he has taken
    bool m_isBoxTaken = false;
    std::array<int, 2> m_points{};         // of the first days, and of expeditions
    std::array<std::set<int>, 2> m_steps;  // taken for them
    int m_passPoints = 0;
    std::set<int> m_tiers, m_premiumTiers;
};

}  // namespace peer

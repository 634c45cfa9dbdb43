// The weekly challenge with its pass of four tiers, and a hard challenge in the first three days of each week. In both
// the player scores by beating monsters, and each run has its own points.
//     const int barrels = me.challenges->Hunt(fights, kind, *me.bag);
#pragma once
#include <array>
#include <optional>
#include <set>
#include <vector>

#include "net/answer/GS_BATTLE.h"
#include "net/answer/GS_PASS.h"
#include "net/answer/INFO_MISSION.h"
#include "net/proto/GS_PASS.h"
#include "peer/Clock.h"
#include "peer/items/Inventory.h"

namespace peer {

class Challenges {  // times are seconds since 1970
public:
    static constexpr int kPointsOfHunt = 50, kPointsOfHardHunt = 100;  // for each monster beaten
    void Begin(std::int64_t firstTime);                                // firstTime: the player's first login
    static std::int64_t BeginOf(std::int64_t firstTime, std::int64_t now);
    std::int64_t BeginTime() const;
    std::vector<std::int32_t> EndedRankings(std::int64_t now) const;  // those whose points GoOn will reset
    bool GoOn(std::int64_t now);                                      // true: a challenge has ended or begun
    std::vector<game::answer::INFO_MISSION_SCHEDULE> All() const;
    game::answer::INFO_MISSION_SCHEDULE Pass() const;

    int Hunt(int monsters, int kind, Inventory& bag);  // after beating monsters; returns the barrels won
    int HuntPoints() const { return m_huntPoints[0]; }
    int HardHuntPoints() const { return m_huntPoints[1]; }
    void AddPoints(int count) { m_points += count; }
    std::vector<game::answer::INFO_ASSET> Points() const;

    game::answer::INFO_PASS_REWARD TakenTiers() const;
    // None: the request is for another pass.
    std::optional<game::answer::GS_PASS_REWARD_ACK> Reward(const game::proto::GS_PASS_REWARD_REQ& asked, bool hasPass,
                                                           const Inventory::Giver& give);
    game::answer::GS_BATTLE_PASS_REWARD_ALL_ACK RewardAll(bool hasPass, const Inventory::Giver& give);

    int steps = 0;  // how many steps the player was told of

private:
    static constexpr int kFirstPoints = 250;  // points at the start of each challenge, as its text says
    static constexpr std::int64_t kHardTime = 3 * kDaySeconds;
    void TakeTier(int tier, bool isPremium, const Inventory::Giver& give);

    std::int64_t m_end = 0;
    int m_points = kFirstPoints;
    std::array<int, 2> m_huntPoints{};  // of the usual challenge, and of the hard one
    bool m_isHardOver = false;
    std::set<int> m_tiers, m_premiumTiers;
};

}  // namespace peer

// The season pass: ten tiers, as in COMMON_PASS_SEASON_REWARD_INFO, and missions that bring points for them. Daily
// missions come again each day, and each week has a mission of its own. A season lasts a month; the first one began
// some days before the player came.
//     data.SeasonPassHistory = season.Season(hasPlus);
#pragma once
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "net/answer/GS_PASS.h"
#include "net/answer/GS_SEASON.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_MISSION.h"
#include "net/answer/INFO_PASS.h"
#include "net/answer/INFO_POINT.h"
#include "net/answer/INFO_SEASON.h"
#include "net/proto/GS_PASS.h"
#include "net/proto/GS_SEASON.h"
#include "peer/items/Inventory.h"

namespace peer {

class SeasonHall {
public:
    void Begin(std::int64_t firstTime);  // firstTime: the player's first login, in seconds since 1970
    static std::int64_t BeginOf(std::int64_t firstTime, std::int64_t now);  // when the season at `now` began
    std::int64_t BeginTime() const { return m_begin; }
    bool GoOn(std::int64_t now);  // true: another day, or even another season, has begun
    game::answer::INFO_SEASON_PASS Season(bool hasPlus) const;
    static game::answer::GS_SEASON_PASS_PURCHASE_NFY Unlock();  // once the player has bought the Elite Pass Plus
    static std::vector<game::ObjID> BuffsOfPlus();
    game::answer::INFO_MISSION_SCHEDULE Event() const;
    std::vector<game::answer::INFO_MISSION> Missions() const;  // that have begun
    enum class Deed { Come, Train, March, Win };
    std::vector<game::answer::INFO_MISSION> Do(Deed deed, int count = 1);  // missions that this advances
    game::answer::INFO_ASSET Points() const;
    void AddPoints(int count) { m_points += count; }
    game::answer::INFO_PASS_REWARD Taken() const;

    // Some rewards and missions are only for players who have the pass. The better pass (hasPlus) brings more points.
    game::answer::GS_SEASON_PASS_MISSION_REWARD_ACK Reward(const game::proto::GS_SEASON_PASS_MISSION_REWARD_REQ& asked,
                                                           bool hasPass, bool hasPlus);
    std::optional<game::answer::GS_PASS_REWARD_ACK> Reward(const game::proto::GS_PASS_REWARD_REQ& asked, bool hasPass,
                                                           const Inventory::Giver& give);  // none for another pass
    game::answer::GS_SEASON_PASS_REWARD_ALL_ACK RewardAll(bool hasPass, const Inventory::Giver& give);
    game::answer::GS_SEASON_PASS_TIER_PURCHASE_ACK Rise(int tiers);

    // Each daily mission brings one point of the day. These points bring rewards, as in COMMON_POINT_REWARD_INFO.
    game::answer::INFO_ASSET DayPoints() const;
    game::answer::INFO_POINT_REWARD TakenOfDay() const;
    static bool IsOfDay(std::int64_t points);
    struct DaySteps {
        std::vector<int> steps;
        std::vector<game::ObjID> rewards;
    };
    DaySteps TakeOfDay(std::optional<int> step = {});  // without a step: all whose reward is due

private:
    struct Mission;
    static const Mission kMissions[];
    bool HasBegun(const Mission& mission) const;
    int CountOf(const Mission& mission) const;
    void Take(int tier, bool isPremium, const Inventory::Giver& give);
    std::set<int> m_done, m_taken, m_premiumTaken;  // missions done, and tiers whose reward was taken
    std::set<int> m_stepsOfDay;                     // steps of the day whose reward was taken
    std::map<int, int> m_counts;                    // progress of each mission
    int m_points = 120;
    std::int64_t m_begin = 0, m_today = 0;  // begin of the season in seconds, today in days, both since 1970
    int m_day = 1, m_week = 1;              // of the season
};

}  // namespace peer

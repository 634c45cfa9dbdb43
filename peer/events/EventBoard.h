// Live events. One for new players has two missions that are done, each for 100 oil, and a barrel for both. Their
// first three days bring more missions, and points for them. His first week has a pass, as COMMON_PASS_NEWBIE_INFO
// says. Each week has a challenge with a pass of four tiers, and its first three days a hard one. There are rewards
// for coming back, for each level of the headquarters and for watching adverts, one of which brings equipment for a
// day, once the first story is told. Builders are quicker for an hour, first when a newcomer has been there for 25
// minutes, then every six hours.
//     if (const auto reward = board.Reward(request, bag)) answers.push_back(Make(*reward));
#pragma once
#include <array>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "core/EnumsFwd.h"
#include "net/answer/GS_ACHIEVEMENT.h"
#include "net/answer/GS_ADVERTISE.h"
#include "net/answer/GS_BATTLE.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_PASS.h"
#include "net/answer/GS_POINT.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_PASS.h"
#include "net/proto/GS_POINT.h"
#include "peer/Clock.h"
#include "peer/items/Inventory.h"

namespace peer {

class EventBoard {  // times are seconds since 1970
public:
    static constexpr int kPointsOfHunt = 50, kPointsOfHardHunt = 100;  // that each monster brings in a challenge
    void Begin(std::int64_t firstTime);  // when the player first came; what is for new ones ends a week later
    static std::int64_t BeginOfChallenge(std::int64_t firstTime, std::int64_t now);
    std::int64_t BeginOfChallenge() const;
    std::vector<std::int32_t> EndedRankings(std::int64_t now) const;  // whose points GoOn will drop
    bool GoOn(std::int64_t now);  // one challenge follows the other, each with its own points; true: one ended or began
    std::vector<game::answer::INFO_SCHEDULE> OfPlayer(std::int64_t now) const;  // that began for him alone
    std::vector<game::answer::INFO_MISSION_SCHEDULE> Challenges() const;  // to beat monsters, which helps with the pass
    game::answer::INFO_MISSION_SCHEDULE Pass() const;
    // An hour in which builders are quicker, now and then; the first time when he knows his way about.
    static constexpr std::int64_t kQuickerBuilders = 950'001;  // in COMMON_BUFF_INFO
    bool IsHotTime(std::int64_t now) const;
    game::answer::INFO_MISSION_SCHEDULE HotTime(std::int64_t now) const;            // also that it is over
    std::vector<game::answer::INFO_MISSION> Missions(std::int64_t now) const;       // of the days that have begun
    std::vector<game::answer::INFO_MISSION> Train(int soldiers, std::int64_t now);  // those that this moves on
    std::vector<game::answer::INFO_MISSION> WinExpeditions(int fights, std::int64_t now);  // likewise
    std::vector<game::answer::INFO_ASSET> Points() const;
    int Hunt(int monsters, int kind, Inventory& bag);  // beaten; the barrels that their steps bring
    int HuntPoints() const { return m_huntPoints[0]; }
    int HardHuntPoints() const { return m_huntPoints[1]; }
    void AddChallengePoints(int count) { m_challengePoints += count; }
    std::vector<game::answer::INFO_POINT_REWARD> TakenSteps() const;
    game::answer::INFO_PASS_REWARD TakenTiers() const;
    // The pass of his first week, which monsters and the missions of his first days bring points for.
    game::answer::INFO_PASS_REWARD TakenNewcomerTiers() const;
    // What he gets, which is the caller's to give. Nothing: he has it, or can't have it.
    std::vector<game::ObjID> TakeNewcomerTier(int tier, bool isPremium, bool hasPass, std::int64_t now);
    std::vector<game::ObjID> TakeNewcomerTiers(bool hasPass, std::int64_t now);
    std::vector<game::ObjID> TakeStep(const game::proto::GS_POINT_REWARD_REQ& asked);  // likewise, for other points
    static bool HasSteps(std::int64_t rewards);                                        // in COMMON_POINT_REWARD_INFO
    // Rewards for the levels of his headquarters, each with a second one.
    const std::vector<game::answer::INFO_ACHIEVEMENT>& TakenLevels() const { return m_levels; }
    std::optional<game::answer::INFO_ACHIEVEMENT> TakeLevel(std::int64_t kind, bool isPremium);  // none: it was taken
    game::answer::INFO_ATTENDANCE Attendance() const;
    std::vector<game::answer::INFO_ADVERTISE_REWARD> Adverts() const;

    // None for what isn't of these events. Oil and all else comes into the bag.
    std::optional<game::answer::GS_MISSION_REWARD_ACK> Reward(const game::proto::GS_MISSION_REWARD_REQ& asked,
                                                              std::int64_t now, Inventory& bag);
    std::optional<game::answer::GS_MISSION_EVENT_FINAL_REWARD_ACK> Reward(
        const game::proto::GS_MISSION_EVENT_FINAL_REWARD_REQ& asked, Inventory& bag);
    std::optional<game::answer::GS_PASS_REWARD_ACK> Reward(const game::proto::GS_PASS_REWARD_REQ& asked, bool hasPass,
                                                           const Inventory::Giver& give);
    game::answer::GS_BATTLE_PASS_REWARD_ALL_ACK RewardAll(bool hasPass, const Inventory::Giver& give);
    std::optional<game::answer::GS_COMMANDER_ATTENDANCE_REWARD_ACK> Reward(
        const game::proto::GS_COMMANDER_ATTENDANCE_REWARD_REQ& asked, std::int64_t now, const Inventory::Giver& give);
    std::optional<game::answer::GS_ADVERTISE_REWARD_ACK> Watch(const game::proto::GS_ADVERTISE_REWARD_REQ& asked,
                                                               std::int64_t now, const Inventory::Giver& give);
    // Adverts that double his next harvest. None: it is for something else.
    std::optional<game::answer::GS_ADVERTISE_DOUBLE_REWARD_ACK> Watch(
        const game::proto::GS_ADVERTISE_DOUBLE_REWARD_REQ& asked, std::int64_t now);
    // One that has its effect at once, which is the caller's business.
    game::answer::INFO_ADVERTISE_REWARD Watch(game::EnumAdvertiseType type, std::int64_t kind, std::int64_t owner,
                                              bool isSeen, std::int64_t now);
    // One that he may watch once, if he begins within a day of the first time that he sees the offer. None: he has
    // watched it, or is too late.
    std::optional<game::answer::INFO_ADVERTISE_REWARD> Watch(const game::proto::GS_ADVERTISE_LIMITED_REWARD_REQ& asked,
                                                             std::int64_t now);
    bool HasWatched(game::EnumAdvertiseType type, std::int64_t kind) const;
    std::optional<game::answer::INFO_ADVERTISE_REWARD> TakeDoubling();  // none: he hasn't watched one since the last
    // At midnight UTC they begin anew.
    void ForgetAdverts(std::int64_t now);

    int steps = 0;  // of challenges, that he was told of

private:
    static constexpr int kFirstPoints = 250;  // of each challenge, as its text says
    static constexpr std::int64_t kHardTime = 3 * kDaySeconds;
    game::answer::INFO_SCHEDULE Event() const;
    bool HasBegun(int day, std::int64_t now) const;  // of his first days, each at midnight UTC
    std::vector<game::answer::INFO_MISSION> MovedSince(const std::vector<game::answer::INFO_MISSION>& before,
                                                       std::int64_t now) const;
    int Trained(int day) const;  // soldiers, from that day on
    void TakeTier(int tier, bool isPremium, const Inventory::Giver& give);

    std::int64_t m_end = 0, m_challengeEnd = 0, m_firstDay = 0;  // the last since 1970
    std::map<int, int> m_trained;                                // by day of the first ones
    std::set<int> m_done;                                        // missions whose reward he has taken
    bool m_isBoxTaken = false;
    std::array<int, 2> m_points{};         // of the first days, and of expeditions
    std::array<std::set<int>, 2> m_steps;  // taken for them
    int m_expeditions = 0;                 // fights that he has won
    int m_challengePoints = kFirstPoints;
    std::array<int, 2> m_huntPoints{};  // of the usual challenge, and of the hard one
    bool m_isHardOver = false;
    std::set<int> m_tiers, m_premiumTiers;
    int m_newcomerPoints = 0;
    std::set<int> m_newcomerTiers, m_newcomerPremiumTiers;
    std::vector<game::answer::INFO_ACHIEVEMENT> m_levels;
    std::vector<int> m_chosen;                                      // what he took on each day
    std::int64_t m_attended = 0;                                    // when he last did
    std::map<int, std::int64_t> m_seen;                             // adverts, and when
    std::set<int> m_paid;                                           // of them
    std::vector<game::answer::INFO_ADVERTISE_REWARD> m_others;      // watched for something else
    bool m_hasBegunOffer = false;                                   // to watch what is offered for a day
    std::optional<game::answer::INFO_ADVERTISE_REWARD> m_doubling;  // watched, and not used yet
};

}  // namespace peer

/*
 * Scores beaten monsters in two weekly challenges and turns the score into barrels and points of a
 * pass with four tiers. Begin() must set m_end first, since the start of the week and the end of
 * the hard challenge are derived from it. Hunt() raises the hunt points and, at each step crossed,
 * the pass points that TakeTier() compares. EndedRankings() has to be asked before GoOn(), which
 * resets the points and leaves nothing for it to report.
 */
#include "peer/events/Challenges.h"

#include <utility>

#include "core/Enums.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

// As in the client's tables.
static constexpr int kPass = 9400, kTierPoints = 100, kTiers = 4;
struct HuntRules {
    EnumEventCategory group;
    EnumResourcePoint points;
    int kind, mission, ranking;     // the mission's number is also that of its rewards
    int first, last, pointsOfEach;  // kinds of monsters that count
    std::array<int, 3> steps;
    int barrels;  // for each step
};
// The order is fixed: index 0 is the usual challenge and 1 the hard one, as in m_huntPoints and in
// the list from All().
static constexpr std::array<HuntRules, 2> kHunts{{
    {EnumEventCategory::EventNormal,
     EnumResourcePoint::MissionEventNormalPoint,
     9401,
     940101,
     1151,
     1,
     7,
     Challenges::kPointsOfHunt,
     {100, 200, 400},
     1},
    {EnumEventCategory::EventExtreame,
     EnumResourcePoint::MissionEventExtreamePoint,
     9402,
     940201,
     1150,
     3,
     4,
     Challenges::kPointsOfHardHunt,
     {200, 500, 900},
     3},
}};
static constexpr int kPassPointsOfStep = 50;

void Challenges::Begin(std::int64_t firstTime) {
    m_end = firstTime + kWeekSeconds;
}
std::int64_t Challenges::BeginOf(std::int64_t firstTime, std::int64_t now) {
    // Weeks are counted from the first login: ten days after it, 10 / 7 gives one whole week, so
    // the run began on day 7.
    return firstTime + (now - firstTime) / kWeekSeconds * kWeekSeconds;
}
std::int64_t Challenges::BeginTime() const {
    return m_end - kWeekSeconds;
}
std::vector<std::int32_t> Challenges::EndedRankings(std::int64_t now) const {
    std::vector<std::int32_t> ended;
    if (now >= m_end) ended.push_back(kHunts[0].ranking);
    if (!m_isHardOver && now >= BeginTime() + kHardTime) ended.push_back(kHunts[1].ranking);
    return ended;
}
bool Challenges::GoOn(std::int64_t now) {
    if (EndedRankings(now).empty()) return false;
    if (now >= m_end) {
        // Skips weeks the player missed: ten days after the end, 10 / 7 + 1 moves it by two weeks,
        // so it lies four days ahead.
        m_end += ((now - m_end) / kWeekSeconds + 1) * kWeekSeconds;
        m_points = kFirstPoints, m_huntPoints[0] = 0;
        m_tiers.clear(), m_premiumTiers.clear();
    }
    // Either the hard challenge has just ended or a new week has begun, so its points go in both
    // cases.
    m_huntPoints[1] = 0;
    // Computed from the new week: a player who returns on its fifth day finds the hard challenge
    // already over.
    m_isHardOver = now >= BeginTime() + kHardTime;
    return true;
}
std::vector<answer::INFO_MISSION_SCHEDULE> Challenges::All() const {
    std::vector<answer::INFO_MISSION_SCHEDULE> challenges;
    for (const HuntRules& hunt : kHunts) {
        const bool isHard = hunt.group == EnumEventCategory::EventExtreame, isOver = isHard && m_isHardOver;
        challenges.push_back({.GroupID = static_cast<int>(hunt.group),
                              .KIND = hunt.kind,
                              .Serial = 1,
                              .DataBaseID = isOver ? 0 : m_end,  // another id for each run; 0 removes the event
                              .EndTime = isOver   ? 0
                                         : isHard ? BeginTime() + kHardTime
                                                  : m_end,
                              .ResourceKIND = static_cast<std::uint16_t>(hunt.points),
                              .RewardKIND = hunt.mission,
                              .RewardSequenceID = 1,
                              .Missions = {static_cast<std::uint64_t>(hunt.mission)}});
    }
    return challenges;
}
// A monster can count in both challenges. Two of kind 3 add 100 usual points and 200 hard ones:
// from zero that is one step in each, so 100 pass points and 1 + 3 barrels.
int Challenges::Hunt(int monsters, int kind, Inventory& bag) {
    int barrels = 0;
    for (std::size_t i = 0; i < kHunts.size(); ++i) {
        const auto& hunt = kHunts[i];
        if (kind < hunt.first || kind > hunt.last || (i == 1 && m_isHardOver)) continue;
        const int before = std::exchange(m_huntPoints[i], m_huntPoints[i] + monsters * hunt.pointsOfEach);
        for (const int step : hunt.steps) {
            // Only steps crossed by this call count, so none is paid twice; a big win may cross
            // several.
            if (step <= before || step > m_huntPoints[i]) continue;
            m_points += kPassPointsOfStep;
            bag.Add(Inventory::Thing::Barrel, hunt.barrels);
            barrels += hunt.barrels;
        }
    }
    return barrels;
}
std::vector<answer::INFO_ASSET> Challenges::Points() const {
    std::vector<answer::INFO_ASSET> points{
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::PassPoint), .Value = m_points}};
    const auto challenges = All();
    for (std::size_t i = 0; i < kHunts.size(); ++i) {
        points.push_back({.KIND = static_cast<std::int64_t>(kHunts[i].points),
                          .Value = m_huntPoints[i],
                          .CurrEndTime = challenges[i].EndTime});
    }
    return points;
}

// The pass

answer::INFO_MISSION_SCHEDULE Challenges::Pass() const {
    return {.GroupID = static_cast<int>(EnumEventCategory::Event_PassEvent),
            .KIND = kPass,
            .DataBaseID = 3,
            .EndTime = m_end,
            .ResourceKIND = static_cast<std::uint16_t>(EnumResourcePoint::PassPoint)};
}
answer::INFO_PASS_REWARD Challenges::TakenTiers() const {
    return {.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumPassCategory::Battle, kPass)),
            .Rewards = {m_tiers.begin(), m_tiers.end()},
            .PremiumRewards = {m_premiumTiers.begin(), m_premiumTiers.end()}};
}
// The callers check the pass for premium tiers. With 250 points, tiers 1 and 2 are reached, as
// each needs 100 more.
void Challenges::TakeTier(int tier, bool isPremium, const Inventory::Giver& give) {
    if (tier < 1 || tier > kTiers || m_points < tier * kTierPoints) return;
    // Free and premium tiers are recorded apart, and before the lookup, so a repeated request ends
    // here.
    if (!(isPremium ? m_premiumTiers : m_tiers).insert(tier).second) return;
    const auto row = SampleRowOf("COMMON_PASS_BATTLE_INFO", "[TIER]", {{"KIND", kPass}, {"PassTier", tier}});
    if (row) give(row->Things(isPremium ? "PremiumRewards" : "Reward"));
}
std::optional<answer::GS_PASS_REWARD_ACK> Challenges::Reward(const proto::GS_PASS_REWARD_REQ& asked, bool hasPass,
                                                             const Inventory::Giver& give) {
    if (asked.ContentID() != TakenTiers().ContentID) return {};
    // Without the pass a premium request changes nothing, but is still answered with the tiers
    // taken so far.
    if (hasPass || !asked.IsPremium()) TakeTier(asked.PassTier(), asked.IsPremium(), give);
    return answer::GS_PASS_REWARD_ACK{.PassReward = TakenTiers()};
}
answer::GS_BATTLE_PASS_REWARD_ALL_ACK Challenges::RewardAll(bool hasPass, const Inventory::Giver& give) {
    for (int tier = 1; tier <= kTiers; ++tier) {
        TakeTier(tier, false, give);
        if (hasPass) TakeTier(tier, true, give);
    }
    return {.PassReward = TakenTiers()};
}

}  // namespace peer

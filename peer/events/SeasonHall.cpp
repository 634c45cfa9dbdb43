/*
 * Runs a pass that starts over every 31 days: deeds complete missions, missions bring points, and
 * points open tiers with rewards. Do adds to m_counts, Reward turns complete missions into
 * m_points, and Take hands out tiers through the caller's give. GoOn moves the clock and resets
 * what belongs to a past day or season, so it has to run before the others when a new day begins.
 * Whether the player owns a pass isn't kept here; callers tell it with hasPass and hasPlus.
 */
#include "peer/events/SeasonHall.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/proto/INFO_OBJID.h"
#include "peer/Clock.h"
#include "peer/SampleRows.h"
#include "peer/items/Inventory.h"

namespace peer {

using namespace game;

// As in the client's tables.
static constexpr int kSeason = 1, kEvent = 9'360, kPoints = 13'001, kPointsOfTier = 100, kTiers = 10,
                     kPointsOfMission = 60, kMoreWithPlus = 50;  // more points with the better pass, in percent
struct SeasonHall::Mission {
    int kind;
    EnumSeasonPassMissionType type;
    Deed deed;
    int count;  // how often the deed must be done
    bool isOfPass = false;
    int week = 1;  // of the season, in which the mission begins
};
// Missions of the same type and week must stay next to each other, because Season starts a new
// group whenever either changes. The first one asks for 0 deeds and so is complete from the start
// of each day.
const SeasonHall::Mission SeasonHall::kMissions[] = {
    {936'001, EnumSeasonPassMissionType::Daily, Deed::Come, 0},
    {936'002, EnumSeasonPassMissionType::Daily, Deed::Train, 3, true},
    {936'003, EnumSeasonPassMissionType::Weekly, Deed::March, 1},
    {936'005, EnumSeasonPassMissionType::Weekly, Deed::Win, 2, false, 2},
    {936'006, EnumSeasonPassMissionType::Weekly, Deed::March, 3, false, 3},
    {936'007, EnumSeasonPassMissionType::Weekly, Deed::Win, 4, false, 4},
    {936'004, EnumSeasonPassMissionType::Seaosn, Deed::Win, 1}};

static constexpr std::int64_t kActive = 28 * kDaySeconds,
                              kWhole = 31 * kDaySeconds;  // in the last days only rewards can be taken

std::int64_t SeasonHall::BeginOf(std::int64_t firstTime, std::int64_t now) {
    // The first season starts at midnight three days before the first login, so a new player
    // begins on day 4. Later seasons follow every 31 days.
    const std::int64_t first = (firstTime / kDaySeconds - 3) * kDaySeconds;
    return first + (now - first) / kWhole * kWhole;
}
void SeasonHall::Begin(std::int64_t firstTime) {
    m_begin = BeginOf(firstTime, firstTime);
    GoOn(firstTime);
}
bool SeasonHall::HasBegun(const Mission& mission) const {
    return mission.week <= m_week;
}
int SeasonHall::CountOf(const Mission& mission) const {
    const auto known = m_counts.find(mission.kind);
    return known == m_counts.end() ? 0 : known->second;
}
bool SeasonHall::GoOn(std::int64_t now) {
    // The new day is stored while the old one is compared, so the rest runs once a day, however
    // often this is called.
    if (std::exchange(m_today, now / kDaySeconds) == now / kDaySeconds) return false;
    if (now >= m_begin + kWhole) {
        // Whole seasons are added: if 70 days have passed since m_begin, it moves by 70 / 31 = 2
        // seasons, and the new one is on day 9.
        m_begin += (now - m_begin) / kWhole * kWhole;
        m_done.clear(), m_taken.clear(), m_premiumTaken.clear(), m_counts.clear();
        m_points = 0;
    }
    // This needs the m_begin that was set just above. Day 8 gives week 2; days 29 to 31 would give
    // week 5 and are held at 4.
    m_day = static_cast<int>(m_today - m_begin / kDaySeconds) + 1;
    m_week = std::min((m_day - 1) / 7 + 1, 4);
    for (const Mission& mission : kMissions) {
        // Only daily missions start over. DayPoints is counted from m_done, so it falls to 0 here
        // as well, and the day's steps are cleared to match.
        if (mission.type == EnumSeasonPassMissionType::Daily) m_done.erase(mission.kind), m_counts.erase(mission.kind);
    }
    m_stepsOfDay.clear();
    return true;
}
answer::INFO_SEASON_PASS SeasonHall::Season(bool hasPlus) const {
    answer::INFO_SEASON_PASS season{.Season = kSeason,
                                    .SeasonBuffState = hasPlus,
                                    .BeginTime = m_begin,
                                    .ActiveEndTime = m_begin + kActive,
                                    .SeasonEndTime = m_begin + kWhole};
    if (m_day > kActive / kDaySeconds) {  // an entry without a type tells the client that the missions are over
        season.HistoryData = {{.HistoryID = m_day, .HistoryNum = m_day}};
        return season;
    }
    for (const Mission& mission : kMissions) {
        if (!HasBegun(mission)) continue;
        const int number = mission.type == EnumSeasonPassMissionType::Daily ? m_day : mission.week;
        const auto type = static_cast<std::int32_t>(mission.type);
        auto& groups = season.HistoryData;
        if (groups.empty() || groups.back().Type != type || groups.back().HistoryNum != number) {
            // The number stays below 100, as a season has only 31 days, so type * 100 + number is
            // different for each group.
            groups.push_back({.HistoryID = type * 100 + number, .Type = type, .HistoryNum = number});
        }
        groups.back().Missions.push_back(mission.kind);
    }
    return season;
}
answer::GS_SEASON_PASS_PURCHASE_NFY SeasonHall::Unlock() {
    return {.Season = kSeason, .BuffState = true};
}
std::vector<ObjID> SeasonHall::BuffsOfPlus() {
    const auto row = SampleRowOf("COMMON_PASS_SEASON_INFO", "[SEASONINFO]", {{"SEASON", kSeason}});
    return row ? row->Things("lstBuffs") : std::vector<ObjID>();
}
answer::INFO_MISSION_SCHEDULE SeasonHall::Event() const {
    return {.GroupID = static_cast<int>(EnumEventCategory::Event_Season_PassEvent),
            .KIND = kEvent,
            .DataBaseID = 2,
            .BeginTime = m_begin,
            .EndTime = m_begin + kWhole};
}
std::vector<answer::INFO_MISSION> SeasonHall::Missions() const {
    std::vector<answer::INFO_MISSION> missions;
    for (const Mission& mission : kMissions) {
        if (!HasBegun(mission)) continue;
        const int count = CountOf(mission);
        const auto state = m_done.contains(mission.kind) ? EnumMissionState::MissionFinished
                           : count >= mission.count      ? EnumMissionState::MissionCompleted
                                                         : EnumMissionState::MissionProcessing;
        missions.push_back({.MissionObjID = ObjID(EnumCategory::Mission, mission.kind, mission.kind),
                            .State = static_cast<std::int8_t>(state),
                            .CurrValue = mission.count == 0 ? 1 : std::min(count, mission.count)});
    }
    return missions;
}
std::vector<answer::INFO_MISSION> SeasonHall::Do(Deed deed, int count) {
    const auto before = Missions();
    for (const Mission& mission : kMissions) {
        // Deeds done before a mission's week don't count for it. A win in week 1 counts for
        // 936004, but not for 936005, which starts in week 2.
        if (mission.deed == deed && HasBegun(mission)) m_counts[mission.kind] += count;
    }
    std::vector<answer::INFO_MISSION> moved;
    for (const auto& mission : Missions()) {
        // This is always found, as m_week doesn't change in between and both lists have the same
        // missions. Values stop at the count asked, so a mission that was complete before isn't
        // reported again.
        const auto old = std::ranges::find(before, mission.MissionObjID, &answer::INFO_MISSION::MissionObjID);
        if (old->CurrValue != mission.CurrValue) moved.push_back(mission);
    }
    return moved;
}
answer::INFO_ASSET SeasonHall::Points() const {
    return {.KIND = kPoints, .Value = m_points};
}
answer::INFO_PASS_REWARD SeasonHall::Taken() const {
    return {.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumPassCategory::Season, kSeason)),
            .Rewards = {m_taken.begin(), m_taken.end()},
            .PremiumRewards = {m_premiumTaken.begin(), m_premiumTaken.end()}};
}

answer::GS_SEASON_PASS_MISSION_REWARD_ACK SeasonHall::Reward(const proto::GS_SEASON_PASS_MISSION_REWARD_REQ& asked,
                                                             bool hasPass, bool hasPlus) {
    // Multiplied before it is divided, to stay exact in whole numbers: 60 * 150 / 100 = 90.
    const int points = hasPlus ? kPointsOfMission * (100 + kMoreWithPlus) / 100 : kPointsOfMission;
    for (const auto& id : asked.Mission()) {
        const auto isIt = [&](const Mission& mission) {
            return ObjID(id).KIND() == static_cast<unsigned>(mission.kind) && HasBegun(mission) &&
                   CountOf(mission) >= mission.count && (hasPass || !mission.isOfPass);
        };
        const auto* const mission = std::find_if(std::begin(kMissions), std::end(kMissions), isIt);
        // insert tells whether the mission is new in m_done, so its points are added once, even if
        // a request names it twice.
        if (mission != std::end(kMissions) && m_done.insert(mission->kind).second) m_points += points;
    }
    return {.Missions = Missions(), .Asset = {Points(), DayPoints()}};
}

// Doesn't ask for the pass itself: callers must check that before they call this with isPremium.
void SeasonHall::Take(int tier, bool isPremium, const Inventory::Giver& give) {
    // Points aren't spent. Each tier only asks for a total, such as 300 for tier 3.
    if (tier < 1 || tier > kTiers || m_points < tier * kPointsOfTier) return;
    if (!(isPremium ? m_premiumTaken : m_taken).insert(tier).second) return;
    const auto row = SampleRowOf("COMMON_PASS_SEASON_REWARD_INFO", "[TIER]", {{"KIND", kSeason}, {"PassTier", tier}});
    if (row) give(row->Things(isPremium ? "PremiumRewards" : "Reward"));
}
std::optional<answer::GS_PASS_REWARD_ACK> SeasonHall::Reward(const proto::GS_PASS_REWARD_REQ& asked, bool hasPass,
                                                             const Inventory::Giver& give) {
    constexpr auto kPass = static_cast<std::int64_t>(ObjID::MakeContentID(EnumPassCategory::Season, kEvent));
    // Diaries hold requests from a time when clients sent the season's number instead.
    if (asked.ContentID() != kPass && !IsPast()) return {};
    // A premium request without the pass takes nothing, but is still answered with the tiers taken
    // so far.
    if (hasPass || !asked.IsPremium()) Take(asked.PassTier(), asked.IsPremium(), give);
    return answer::GS_PASS_REWARD_ACK{.PassReward = Taken()};
}
answer::GS_SEASON_PASS_REWARD_ALL_ACK SeasonHall::RewardAll(bool hasPass, const Inventory::Giver& give) {
    for (int tier = 1; tier <= kTiers; ++tier) {
        Take(tier, false, give);
        if (hasPass) Take(tier, true, give);
    }
    return {.PassReward = Taken()};
}
answer::GS_SEASON_PASS_TIER_PURCHASE_ACK SeasonHall::Rise(int tiers) {
    // Tiers are bought as points, so a tier that was begun isn't lost: 250 points and 2 tiers make
    // 450.
    m_points += tiers * kPointsOfTier;
    return {.Asset = {Points()}};
}

// Points of the day

static constexpr int kDayPoints = 14'001, kDayRewards = 936'011;

answer::INFO_ASSET SeasonHall::DayPoints() const {
    const auto counts = [this](const Mission& mission) {
        return mission.type == EnumSeasonPassMissionType::Daily && m_done.contains(mission.kind);
    };
    // One point for each daily mission whose reward was taken today. It is counted afresh each
    // time, so there is no sum to keep in step with m_done.
    return {.KIND = kDayPoints, .Value = std::ranges::count_if(kMissions, counts)};
}
answer::INFO_POINT_REWARD SeasonHall::TakenOfDay() const {
    return {.KIND = kDayPoints, .SerialIDs = {m_stepsOfDay.begin(), m_stepsOfDay.end()}};
}
bool SeasonHall::IsOfDay(std::int64_t points) {
    return points == kDayPoints;
}
SeasonHall::DaySteps SeasonHall::TakeOfDay(std::optional<int> wanted) {
    DaySteps taken;
    for (const SampleRow& row : SampleRows("COMMON_POINT_REWARD_INFO", "[REWARD]")) {
        const int step = static_cast<int>(row.Number("Step"));
        // Without a wanted step, each step is compared with itself and passes, so all that are
        // reached get taken.
        if (row.Number("KIND") != kDayRewards || step != wanted.value_or(step)) continue;
        if (DayPoints().Value < row.Number("Point") || !m_stepsOfDay.insert(step).second) continue;
        taken.steps.push_back(step);
        for (const ObjID& reward : row.Things("Rewards")) taken.rewards.push_back(reward);
    }
    return taken;
}

}  // namespace peer

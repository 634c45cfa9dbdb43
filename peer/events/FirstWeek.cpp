/*
 * Keeps a new player's progress through the events of the first week and turns it into the lists
 * that the client gets. Begin sets the times on which the rest depends. Train, WinExpeditions and
 * Hunt count deeds; Reward turns complete missions into oil and points, and TakeStep, TakeTier and
 * TakeTiers turn points into rewards. m_done, m_steps and the sets of tiers remember what was
 * taken, so a repeated request brings nothing twice. The states of missions aren't stored, but
 * worked out from the counts at each call.
 */
#include "peer/events/FirstWeek.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/proto/INFO_OBJID.h"
#include "peer/Clock.h"
#include "peer/SampleRows.h"
#include "peer/items/Inventory.h"
#include "peer/mail/FieldReports.h"

namespace peer {

using namespace game;

// As in the client's tables.
static constexpr ObjID kEvent(EnumCategory::Schedule, 1, 1);
static constexpr int kFirstDays = 1000, kDays = 3, kExpeditions = 4001, kPass = 2001;
struct PointTrack {
    EnumResourcePoint points;
    int rewards;  // KIND in COMMON_POINT_REWARD_INFO
};
// The order is shared with m_points and m_steps: index 0 is for the first days, 1 for expeditions.
// A new order here would mix up the two.
static constexpr std::array<PointTrack, 2> kTracks{{{EnumResourcePoint::UserEvent_NewbieMissionPoint, 940001},
                                                    {EnumResourcePoint::UserEvent_ExploreBattlePoint, 940301}}};
struct EventMission {
    int kind;
    int day;           // on which of the first days the mission begins; 0: it belongs to another event
    int soldiers = 0;  // to be trained from that day on
    int fights = 0;    // expeditions to be won; if both are 0, logging in is enough
};
// At most one of soldiers and fights is set in each row, and Missions relies on that when it adds
// them up. {940004, 2, 3} asks for 3 soldiers trained from day 2 on, {940302, 0, 0, 3} for 3
// expeditions.
static constexpr EventMission kMissions[] = {{101, 0},          {102, 0},          {940001, 1},      {940002, 1, 3},
                                             {940003, 2},       {940004, 2, 3},    {940005, 3},      {940006, 3, 3},
                                             {940301, 0, 0, 1}, {940302, 0, 0, 3}, {940303, 0, 0, 6}};

static constexpr auto kRuns = static_cast<std::int8_t>(EnumScheduleState::ScheduleProcessing);

// The week ends to the second, but its days turn at midnight UTC. Someone who first logs in at
// 23:00 gets day 2 after one hour, and still has the whole week until m_end.
void FirstWeek::Begin(std::int64_t firstTime) {
    m_firstDay = firstTime / kDaySeconds;
    m_end = firstTime + kWeekSeconds;
}
answer::INFO_SCHEDULE FirstWeek::Event() const {
    return {.ScheduleObjID = kEvent, .State = kRuns, .EndTime = m_end, .FinalReward = m_isBoxTaken};
}
std::vector<answer::INFO_SCHEDULE> FirstWeek::Events(std::int64_t now) const {
    if (now >= m_end) return {};
    std::vector<answer::INFO_SCHEDULE> events{Event()};
    for (int day = 1; day <= kDays && HasBegun(day, now); ++day) {
        events.push_back({.ScheduleObjID = ObjID(EnumCategory::Schedule, kFirstDays + day, 1 + day),
                          .State = kRuns,
                          .EndTime = m_end,
                          .GroupID = kFirstDays});
    }
    for (const auto& [kind, group] :
         {std::pair(kPass, EnumUserScheduleEvent::NewbiePass), {kExpeditions, EnumUserScheduleEvent::ExploreBattle}}) {
        events.push_back({.ScheduleObjID = ObjID(EnumCategory::Schedule, kind, 1),
                          .State = kRuns,
                          .EndTime = m_end,
                          .GroupID = static_cast<std::uint64_t>(group)});
    }
    return events;
}
std::vector<answer::INFO_SCHEDULE> FirstWeek::End(std::int64_t now) {
    // m_isOver is set only when the week is over, because the exchange isn't reached before that.
    // Later calls find it true and return nothing.
    if (now < m_end || std::exchange(m_isOver, true)) return {};
    // Events is empty from m_end on, so it is asked for the second before, when all three days
    // have begun.
    auto events = Events(m_end - 1);
    for (auto& event : events) event.State = static_cast<std::int8_t>(EnumScheduleState::ScheduleCompleted);
    return events;
}
bool FirstWeek::HasBegun(int day, std::int64_t now) const {
    // The day of the first login is day 1. Day 0 has begun whenever day 1 has, so missions of
    // other events are there from the start.
    return now / kDaySeconds - m_firstDay + 1 >= day;
}
int FirstWeek::Trained(int day) const {
    const auto known = m_trained.find(day);
    return known == m_trained.end() ? 0 : known->second;
}
std::vector<answer::INFO_MISSION> FirstWeek::Missions(std::int64_t now) const {
    std::vector<answer::INFO_MISSION> missions;
    for (const auto& [kind, day, soldiers, fights] : kMissions) {
        if (!HasBegun(day, now)) continue;
        // If nothing is asked, both numbers are 0, so the mission is complete at once and is shown
        // with the value 1. Otherwise the count stops at what is asked: 5 soldiers for a mission
        // of 3 give 3.
        const int asked = soldiers + fights, count = std::min(fights > 0 ? m_expeditions : Trained(day), asked);
        const auto state = m_done.contains(kind) ? EnumMissionState::MissionFinished
                           : count == asked      ? EnumMissionState::MissionCompleted
                                                 : EnumMissionState::MissionProcessing;
        missions.push_back({.MissionObjID = ObjID(EnumCategory::Mission, kind),
                            .State = static_cast<std::int8_t>(state),
                            .CurrValue = asked == 0 ? 1 : count});
    }
    return missions;
}
std::vector<answer::INFO_MISSION> FirstWeek::Train(int soldiers, std::int64_t now) {
    const auto before = Missions(now);
    // Soldiers count for each day that has begun: 5 trained on day 2 are added to days 1 and 2,
    // but day 3 will start from 0.
    for (int day = 1; day <= kDays && HasBegun(day, now); ++day) m_trained[day] += soldiers;
    return MovedSince(before, now);
}
std::vector<answer::INFO_MISSION> FirstWeek::WinExpeditions(int fights, std::int64_t now) {
    const auto before = Missions(now);
    m_expeditions += fights;
    return MovedSince(before, now);
}
std::vector<answer::INFO_MISSION> FirstWeek::MovedSince(const std::vector<answer::INFO_MISSION>& before,
                                                        std::int64_t now) const {
    auto moved = Missions(now);
    // Both lists come from the same table and the same now, so equal indices mean the same
    // mission. Going from the back keeps the lower indices right while entries are erased. What is
    // left was still in progress before the deed.
    for (std::size_t i = before.size(); i-- > 0;) {
        if (before[i].State != static_cast<std::int8_t>(EnumMissionState::MissionProcessing))
            moved.erase(moved.begin() + static_cast<std::ptrdiff_t>(i));
    }
    return moved;
}
void FirstWeek::Hunt(int monsters, int kind) {
    const auto spoils =
        SampleRowOf("COMMON_REWARDS_INFO", "[TABLE]", {{"KIND", RewardsOf(ObjID(EnumCategory::Monster, kind))}});
    if (spoils) m_passPoints += monsters * static_cast<int>(spoils->Number("PassPoint"));
}
std::vector<answer::INFO_ASSET> FirstWeek::Points() const {
    std::vector<answer::INFO_ASSET> points{
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::UserPassPoint_Newbie), .Value = m_passPoints}};
    for (std::size_t i = 0; i < kTracks.size(); ++i)
        points.push_back({.KIND = static_cast<std::int64_t>(kTracks[i].points), .Value = m_points[i]});
    return points;
}
std::optional<answer::GS_MISSION_REWARD_ACK> FirstWeek::Reward(const proto::GS_MISSION_REWARD_REQ& asked,
                                                               std::int64_t now, Inventory& bag) {
    bool isOurs = false;
    for (const auto& id : asked.Mission()) {
        const auto isIt = [&](const EventMission& mission) {
            return ObjID(id).KIND() == static_cast<unsigned>(mission.kind) && HasBegun(mission.day, now) &&
                   Trained(mission.day) >= mission.soldiers && m_expeditions >= mission.fights;
        };
        const auto* const mission = std::find_if(std::begin(kMissions), std::end(kMissions), isIt);
        if (mission == std::end(kMissions)) continue;
        isOurs = true;
        // A reward taken before is passed over, but isOurs is set already, so the request still
        // gets an answer with the current state.
        if (!m_done.insert(mission->kind).second) continue;
        bag.AddOil(100);
        const auto row = SampleRowOf("COMMON_MISSION_INFO", "[TABLE]", {{"KIND", mission->kind}});
        const auto brings = [&](EnumResourcePoint points) {
            const std::string name = "Resource." + std::to_string(static_cast<int>(points));
            return row ? static_cast<int>(row->Value("Rewards", name)) : 0;
        };
        for (std::size_t i = 0; i < kTracks.size(); ++i) m_points[i] += brings(kTracks[i].points);
        m_passPoints += brings(EnumResourcePoint::UserPassPoint_Newbie);
    }
    if (!isOurs) return {};
    // Built after the loop, so that missions, points and oil include all that this request has
    // brought.
    answer::GS_MISSION_REWARD_ACK rewarded{.Missions = Missions(now), .Asset = Points()};
    rewarded.Asset.push_back(bag.Oil());
    return rewarded;
}
std::optional<answer::GS_MISSION_EVENT_FINAL_REWARD_ACK> FirstWeek::Reward(
    const proto::GS_MISSION_EVENT_FINAL_REWARD_REQ& asked, Inventory& bag) {
    if (ObjID(asked.ObjID()) != kEvent) return {};
    if (!std::exchange(m_isBoxTaken, true)) bag.Add(Inventory::Thing::Barrel, 1);
    return answer::GS_MISSION_EVENT_FINAL_REWARD_ACK{.Schedule = {Event()}, .Items = bag.Items()};
}

// Points of the first days, and of expeditions

std::vector<answer::INFO_POINT_REWARD> FirstWeek::TakenSteps() const {
    std::vector<answer::INFO_POINT_REWARD> taken;
    for (std::size_t i = 0; i < kTracks.size(); ++i) {
        taken.push_back({.KIND = static_cast<std::int32_t>(kTracks[i].points),
                         .SerialIDs = {m_steps[i].begin(), m_steps[i].end()}});
    }
    return taken;
}
static auto FindTrack(std::int64_t rewards) {
    return std::ranges::find(kTracks, rewards, [](const PointTrack& track) { return std::int64_t{track.rewards}; });
}
bool FirstWeek::HasSteps(std::int64_t rewards) {
    return FindTrack(rewards) != kTracks.end();
}
std::vector<ObjID> FirstWeek::TakeStep(const proto::GS_POINT_REWARD_REQ& asked) {
    const auto track = FindTrack(asked.RewardGroup());
    const auto step = SampleRowOf("COMMON_POINT_REWARD_INFO", "[REWARD]",
                                  {{"KIND", asked.RewardGroup()}, {"Step", asked.SerialID()}});
    // For an unknown group this is 2, beyond the end of m_points. The next line therefore tests
    // the track before it uses the place.
    const auto place = static_cast<std::size_t>(track - kTracks.begin());
    if (track == kTracks.end() || !step || m_points[place] < step->Number("Point")) return {};
    // The step is recorded only now, after the points were found to suffice, so that an early
    // request doesn't use it up.
    return m_steps[place].insert(asked.SerialID()).second ? step->Things("Rewards") : std::vector<ObjID>();
}

// The pass

answer::INFO_PASS_REWARD FirstWeek::TakenTiers() const {
    return {.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumPassCategory::Newbie, kPass)),
            .Rewards = {m_tiers.begin(), m_tiers.end()},
            .PremiumRewards = {m_premiumTiers.begin(), m_premiumTiers.end()}};
}
std::vector<ObjID> FirstWeek::TakeTier(int tier, bool isPremium, bool hasPass, std::int64_t now) {
    const auto row = SampleRowOf("COMMON_PASS_NEWBIE_INFO", "[TABLE]", {{"KIND", std::int64_t{kPass}}, {"Tier", tier}});
    const bool isReached = row && now < m_end && m_passPoints >= row->Number("NeedPoint");
    if (!isReached || (isPremium && !hasPass)) return {};
    // The two rewards of a tier are recorded apart, so someone who gets the pass later can still
    // take the premium rewards of earlier tiers.
    if (!(isPremium ? m_premiumTiers : m_tiers).insert(tier).second) return {};
    return row->Things(isPremium ? "PremiumRewards" : "Reward");
}
std::vector<ObjID> FirstWeek::TakeTiers(bool hasPass, std::int64_t now) {
    std::vector<ObjID> rewards;
    for (const SampleRow& row : SampleRows("COMMON_PASS_NEWBIE_INFO", "[TABLE]")) {
        for (const bool isPremium : {false, true}) {
            // TakeTier does all the checks, so it can be asked about every row; tiers that are out
            // of reach or taken add nothing.
            const auto more = TakeTier(static_cast<int>(row.Number("Tier")), isPremium, hasPass, now);
            rewards.insert(rewards.end(), more.begin(), more.end());
        }
    }
    return rewards;
}

}  // namespace peer

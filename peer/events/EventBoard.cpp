/*
 * Keeps the state of one player's events: missions of the first days and of expeditions, the
 * weekly challenge with its pass, the newcomer's pass, headquarters levels, attendance and
 * adverts. Begin() must come first, because it sets the first day and the two ends from which
 * other dates are derived. Train(), WinExpeditions() and Hunt() raise counters, from which
 * Missions() and Points() build what the client is shown. The methods that pay compare those
 * counters and mark a reward as taken. EndedRankings() has to be asked before GoOn(), which resets
 * the challenge.
 */
#include "peer/events/EventBoard.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/text/Json.h"
#include "net/proto/INFO_OBJID.h"
#include "peer/People.h"
#include "peer/SampleRows.h"
#include "peer/items/Inventory.h"
#include "peer/mail/FieldReports.h"

namespace peer {

using namespace game;

// As in the client's tables.
static constexpr ObjID kEvent(EnumCategory::Schedule, 1, 1);
static constexpr int kFirstDays = 1000, kDays = 3;
static constexpr int kExpeditions = 4001;
static constexpr int kChallenge = 9400, kTierPoints = 100, kTiers = 4;
struct HuntRules {
    EnumEventCategory group;
    EnumResourcePoint points;
    int kind, mission, ranking;     // the mission's number is also that of its rewards
    int first, last, pointsOfEach;  // kinds of monsters that count
    std::array<int, 3> steps;
    int barrels;  // for each step
};
// Index 0 is the usual challenge and 1 the hard one; m_huntPoints and Challenges() use the same
// order, so an entry can't move alone.
static constexpr std::array<HuntRules, 2> kHunts{{
    {EnumEventCategory::EventNormal,
     EnumResourcePoint::MissionEventNormalPoint,
     9401,
     940101,
     1151,
     1,
     7,
     EventBoard::kPointsOfHunt,
     {100, 200, 400},
     1},
    {EnumEventCategory::EventExtreame,
     EnumResourcePoint::MissionEventExtreamePoint,
     9402,
     940201,
     1150,
     3,
     4,
     EventBoard::kPointsOfHardHunt,
     {200, 500, 900},
     3},
}};
static constexpr int kPassPointsOfStep = 50;
static constexpr int kNewcomerPass = 2001;
static constexpr int kAttendance = 1, kLastDay = 7;
struct PointTrack {
    EnumResourcePoint points;
    int rewards;  // in COMMON_POINT_REWARD_INFO
};
// m_points and m_steps are indexed like this array.
static constexpr std::array<PointTrack, 2> kTracks{{{EnumResourcePoint::UserEvent_NewbieMissionPoint, 940001},
                                                    {EnumResourcePoint::UserEvent_ExploreBattlePoint, 940301}}};
// A mission asks for soldiers or for fights, not both: Missions() adds the two numbers but
// compares only one counter.
struct EventMission {
    int kind;
    int day;           // of the first days; 0: of another event
    int soldiers = 0;  // that he has to train from that day on; 0: he only has to come
    int fights = 0;    // of expeditions, that he has to win
};
// Rows without soldiers and fights are completed as soon as their day has begun; day 0 is already
// open at the first login.
static constexpr EventMission kMissions[] = {{101, 0},          {102, 0},          {940001, 1},      {940002, 1, 3},
                                             {940003, 2},       {940004, 2, 3},    {940005, 3},      {940006, 3, 3},
                                             {940301, 0, 0, 1}, {940302, 0, 0, 3}, {940303, 0, 0, 6}};

static constexpr auto kRuns = static_cast<std::int8_t>(EnumScheduleState::ScheduleProcessing);

// Number of whole days since 1970, so a day changes at midnight UTC.
static std::int64_t DayOf(std::int64_t time) {
    return time / kDaySeconds;
}
// Both ends start a week after the first login. m_end stays there, while GoOn() moves
// m_challengeEnd on week by week.
void EventBoard::Begin(std::int64_t firstTime) {
    m_firstDay = DayOf(firstTime);
    m_end = m_challengeEnd = firstTime + kWeekSeconds;
}
std::int64_t EventBoard::BeginOfChallenge(std::int64_t firstTime, std::int64_t now) {
    return firstTime + (now - firstTime) / kWeekSeconds * kWeekSeconds;
}
std::int64_t EventBoard::BeginOfChallenge() const {
    return m_challengeEnd - kWeekSeconds;
}
std::vector<std::int32_t> EventBoard::EndedRankings(std::int64_t now) const {
    std::vector<std::int32_t> ended;
    if (now >= m_challengeEnd) ended.push_back(kHunts[0].ranking);
    // The start belongs to the run last stored, so a hard challenge that ended while the player
    // was away is still reported, until GoOn() notes that it's over.
    if (!m_isHardOver && now >= BeginOfChallenge() + kHardTime) ended.push_back(kHunts[1].ranking);
    return ended;
}
bool EventBoard::GoOn(std::int64_t now) {
    if (EndedRankings(now).empty()) return false;
    if (now >= m_challengeEnd) {
        // Moves the end past now even after missed weeks: 16 days late, 16 / 7 + 1 makes three
        // weeks, and the new end is 5 days ahead.
        m_challengeEnd += ((now - m_challengeEnd) / kWeekSeconds + 1) * kWeekSeconds;
        m_challengePoints = kFirstPoints, m_huntPoints[0] = 0;
        m_tiers.clear(), m_premiumTiers.clear();
    }
    m_huntPoints[1] = 0;
    // Depends on m_challengeEnd, so it has to follow the move above. A new week makes it false
    // again, unless its hard time has passed already.
    m_isHardOver = now >= BeginOfChallenge() + kHardTime;
    return true;
}
answer::INFO_SCHEDULE EventBoard::Event() const {
    return {.ScheduleObjID = kEvent, .State = kRuns, .EndTime = m_end, .FinalReward = m_isBoxTaken};
}
std::vector<answer::INFO_SCHEDULE> EventBoard::OfPlayer(std::int64_t now) const {
    if (now >= m_end) return {};
    std::vector<answer::INFO_SCHEDULE> events{Event()};
    // Days open in order, so the loop may stop at the first one that hasn't begun.
    for (int day = 1; day <= kDays && HasBegun(day, now); ++day) {
        // Day 2, for example, becomes kind 1002 with the number 3.
        events.push_back({.ScheduleObjID = ObjID(EnumCategory::Schedule, kFirstDays + day, 1 + day),
                          .State = kRuns,
                          .EndTime = m_end,
                          .GroupID = kFirstDays});
    }
    for (const auto& [kind, group] : {std::pair(kNewcomerPass, EnumUserScheduleEvent::NewbiePass),
                                      {kExpeditions, EnumUserScheduleEvent::ExploreBattle}}) {
        events.push_back({.ScheduleObjID = ObjID(EnumCategory::Schedule, kind, 1),
                          .State = kRuns,
                          .EndTime = m_end,
                          .GroupID = static_cast<std::uint64_t>(group)});
    }
    return events;
}
static constexpr std::int64_t kHotTime = kHourSeconds;
// Start of the latest hot time. The first comes 25 minutes after the first login, the next ones
// every 6 hours. Seven hours after the login, since is 395 minutes and 395 % 360 is 35, so the hot
// time began 35 minutes ago.
static std::int64_t BeginOfHotTime(std::int64_t firstTime, std::int64_t now) {
    constexpr std::int64_t kFirst = 25 * 60, kInterval = 6 * kHourSeconds;
    const std::int64_t since = now - firstTime - kFirst;
    return since < 0 ? 0 : now - since % kInterval;
}
bool EventBoard::IsHotTime(std::int64_t now) const {
    // Before the first hot time the start is 0, and an hour after 0 lies far before now, so this
    // is false.
    return now < BeginOfHotTime(m_end - kWeekSeconds, now) + kHotTime;
}
answer::INFO_MISSION_SCHEDULE EventBoard::HotTime(std::int64_t now) const {
    // m_end less a week is the first login. Between two hot times the last one is still sent with
    // its times, but with DataBaseID 0.
    const std::int64_t begin = BeginOfHotTime(m_end - kWeekSeconds, now);
    const Json::Object host{{"UserName", std::string(KnownPerson(kNeighbour).name)}};
    return {.GroupID = static_cast<int>(EnumEventCategory::Event_Hot_Time),
            .KIND = 9500,
            .Serial = 1,
            .DataBaseID = IsHotTime(now) ? begin : 0,
            .BeginTime = begin,
            .EndTime = begin + kHotTime,
            .Properties = Json(host).Write()};
}
bool EventBoard::HasBegun(int day, std::int64_t now) const {
    // The day of the first login is day 1, hence the + 1; day 2 begins at the next midnight UTC,
    // perhaps only minutes later.
    return DayOf(now) - m_firstDay + 1 >= day;
}
int EventBoard::Trained(int day) const {
    const auto known = m_trained.find(day);
    return known == m_trained.end() ? 0 : known->second;
}
std::vector<answer::INFO_MISSION> EventBoard::Missions(std::int64_t now) const {
    std::vector<answer::INFO_MISSION> missions;
    for (const auto& [kind, day, soldiers, fights] : kMissions) {
        if (!HasBegun(day, now)) continue;
        // One of soldiers and fights is 0, so the sum is the number asked for. Progress is capped
        // at it, which lets count == asked below mean completed: 5 soldiers for a mission of 3
        // count as 3.
        const int asked = soldiers + fights, count = std::min(fights > 0 ? m_expeditions : Trained(day), asked);
        // Finished means that the reward was taken. It's tested first, as such a mission also has
        // its full count.
        const auto state = m_done.contains(kind) ? EnumMissionState::MissionFinished
                           : count == asked      ? EnumMissionState::MissionCompleted
                                                 : EnumMissionState::MissionProcessing;
        missions.push_back({.MissionObjID = ObjID(EnumCategory::Mission, kind),
                            .State = static_cast<std::int8_t>(state),
                            .CurrValue = asked == 0 ? 1 : count});
    }
    return missions;
}
std::vector<answer::INFO_MISSION> EventBoard::Train(int soldiers, std::int64_t now) {
    const auto before = Missions(now);
    // Each open day has its own count from its start on. Three soldiers trained on day 2 fill the
    // missions of days 1 and 2, but those trained on day 1 add nothing to day 2.
    for (int day = 1; day <= kDays && HasBegun(day, now); ++day) m_trained[day] += soldiers;
    return MovedSince(before, now);
}
std::vector<answer::INFO_MISSION> EventBoard::WinExpeditions(int fights, std::int64_t now) {
    const auto before = Missions(now);
    m_expeditions += fights;
    return MovedSince(before, now);
}
// Picks the missions that were in progress before, with their new values, whether or not they
// changed. The list before must come from the same now: then both lists hold the same missions in
// the same order, and an index fits both.
std::vector<answer::INFO_MISSION> EventBoard::MovedSince(const std::vector<answer::INFO_MISSION>& before,
                                                         std::int64_t now) const {
    auto moved = Missions(now);
    // From the back, so that erasing leaves the smaller indexes valid.
    for (std::size_t i = before.size(); i-- > 0;) {
        if (before[i].State != static_cast<std::int8_t>(EnumMissionState::MissionProcessing))
            moved.erase(moved.begin() + static_cast<std::ptrdiff_t>(i));
    }
    return moved;
}
std::vector<answer::INFO_ASSET> EventBoard::Points() const {
    std::vector<answer::INFO_ASSET> points{
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::PassPoint), .Value = m_challengePoints},
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::UserPassPoint_Newbie), .Value = m_newcomerPoints}};
    for (std::size_t i = 0; i < kTracks.size(); ++i)
        points.push_back({.KIND = static_cast<std::int64_t>(kTracks[i].points), .Value = m_points[i]});
    const auto challenges = Challenges();
    for (std::size_t i = 0; i < kHunts.size(); ++i) {
        points.push_back({.KIND = static_cast<std::int64_t>(kHunts[i].points),
                          .Value = m_huntPoints[i],
                          .CurrEndTime = challenges[i].EndTime});
    }
    return points;
}
// Pays for each mission in the request that is known here and reached. None: not one of them was.
std::optional<answer::GS_MISSION_REWARD_ACK> EventBoard::Reward(const proto::GS_MISSION_REWARD_REQ& asked,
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
        // Already paid. isOurs is set before this, so a repeated request is answered with the
        // current state, but brings nothing more.
        if (!m_done.insert(mission->kind).second) continue;
        bag.AddOil(100);
        const auto row = SampleRowOf("COMMON_MISSION_INFO", "[TABLE]", {{"KIND", mission->kind}});
        // Reads how many points of one kind the mission's row brings; without a row that's 0,
        // though the oil is given anyway.
        const auto brings = [&](EnumResourcePoint points) {
            const std::string name = "Resource." + std::to_string(static_cast<int>(points));
            return row ? static_cast<int>(row->Value("Rewards", name)) : 0;
        };
        for (std::size_t i = 0; i < kTracks.size(); ++i) m_points[i] += brings(kTracks[i].points);
        m_newcomerPoints += brings(EnumResourcePoint::UserPassPoint_Newbie);
    }
    if (!isOurs) return {};
    answer::GS_MISSION_REWARD_ACK rewarded{.Missions = Missions(now), .Asset = Points()};
    rewarded.Asset.push_back(bag.Oil());
    return rewarded;
}
std::optional<answer::GS_MISSION_EVENT_FINAL_REWARD_ACK> EventBoard::Reward(
    const proto::GS_MISSION_EVENT_FINAL_REWARD_REQ& asked, Inventory& bag) {
    if (ObjID(asked.ObjID()) != kEvent) return {};
    // std::exchange sets the flag and returns its former value, so only the first request brings a
    // barrel, while later ones are still answered.
    if (!std::exchange(m_isBoxTaken, true)) bag.Add(Inventory::Thing::Barrel, 1);
    return answer::GS_MISSION_EVENT_FINAL_REWARD_ACK{.Schedule = {Event()}, .Items = bag.Items()};
}

// Points of the first days, and of expeditions

std::vector<answer::INFO_POINT_REWARD> EventBoard::TakenSteps() const {
    std::vector<answer::INFO_POINT_REWARD> taken;
    for (std::size_t i = 0; i < kTracks.size(); ++i) {
        taken.push_back({.KIND = static_cast<std::int32_t>(kTracks[i].points),
                         .SerialIDs = {m_steps[i].begin(), m_steps[i].end()}});
    }
    return taken;
}
// Returns the end of kTracks when the number belongs to neither track, which HasSteps() and
// TakeStep() test.
static auto FindTrack(std::int64_t rewards) {
    return std::ranges::find(kTracks, rewards, [](const PointTrack& track) { return std::int64_t{track.rewards}; });
}
bool EventBoard::HasSteps(std::int64_t rewards) {
    return FindTrack(rewards) != kTracks.end();
}
std::vector<ObjID> EventBoard::TakeStep(const proto::GS_POINT_REWARD_REQ& asked) {
    const auto track = FindTrack(asked.RewardGroup());
    const auto step = SampleRowOf("COMMON_POINT_REWARD_INFO", "[REWARD]",
                                  {{"KIND", asked.RewardGroup()}, {"Step", asked.SerialID()}});
    // For an unknown track this is one past the last index, so the next line has to test the track
    // before it reads m_points.
    const auto place = static_cast<std::size_t>(track - kTracks.begin());
    if (track == kTracks.end() || !step || m_points[place] < step->Number("Point")) return {};
    // Points are reached, not spent: m_points stays as it is, and the set of taken steps stops a
    // second payment.
    return m_steps[place].insert(asked.SerialID()).second ? step->Things("Rewards") : std::vector<ObjID>();
}

// The challenge's pass

std::vector<answer::INFO_MISSION_SCHEDULE> EventBoard::Challenges() const {
    std::vector<answer::INFO_MISSION_SCHEDULE> challenges;
    for (const HuntRules& hunt : kHunts) {
        const bool isHard = hunt.group == EnumEventCategory::EventExtreame, isOver = isHard && m_isHardOver;
        challenges.push_back({.GroupID = static_cast<int>(hunt.group),
                              .KIND = hunt.kind,
                              .Serial = 1,
                              .DataBaseID = isOver ? 0 : m_challengeEnd,  // of each run another one; 0 takes it away
                              .EndTime = isOver   ? 0
                                         : isHard ? BeginOfChallenge() + kHardTime
                                                  : m_challengeEnd,
                              .ResourceKIND = static_cast<std::uint16_t>(hunt.points),
                              .RewardKIND = hunt.mission,
                              .RewardSequenceID = 1,
                              .Missions = {static_cast<std::uint64_t>(hunt.mission)}});
    }
    return challenges;
}
int EventBoard::Hunt(int monsters, int kind, Inventory& bag) {
    // Each monster also brings points for the newcomer's pass, taken from the reward row of its
    // kind and independent of the challenges; without a row there are none.
    const auto spoils =
        SampleRowOf("COMMON_REWARDS_INFO", "[TABLE]", {{"KIND", RewardsOf(ObjID(EnumCategory::Monster, kind))}});
    if (spoils) m_newcomerPoints += monsters * static_cast<int>(spoils->Number("PassPoint"));
    int barrels = 0;
    for (std::size_t i = 0; i < kHunts.size(); ++i) {
        const auto& hunt = kHunts[i];
        // Kinds 3 and 4 count in both challenges while the hard one runs.
        if (kind < hunt.first || kind > hunt.last || (i == 1 && m_isHardOver)) continue;
        const int before = std::exchange(m_huntPoints[i], m_huntPoints[i] + monsters * hunt.pointsOfEach);
        for (const int step : hunt.steps) {
            // Takes the steps above the old points and up to the new ones: from 50 to 250 the
            // usual challenge passes 100 and 200, which makes 100 pass points and 2 barrels.
            if (step <= before || step > m_huntPoints[i]) continue;
            m_challengePoints += kPassPointsOfStep;
            bag.Add(Inventory::Thing::Barrel, hunt.barrels);
            barrels += hunt.barrels;
        }
    }
    return barrels;
}
answer::INFO_MISSION_SCHEDULE EventBoard::Pass() const {
    return {.GroupID = static_cast<int>(EnumEventCategory::Event_PassEvent),
            .KIND = kChallenge,
            .DataBaseID = 3,
            .EndTime = m_challengeEnd,
            .ResourceKIND = static_cast<std::uint16_t>(EnumResourcePoint::PassPoint)};
}
answer::INFO_PASS_REWARD EventBoard::TakenTiers() const {
    return {.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumPassCategory::Battle, kChallenge)),
            .Rewards = {m_tiers.begin(), m_tiers.end()},
            .PremiumRewards = {m_premiumTiers.begin(), m_premiumTiers.end()}};
}
// Doesn't ask for the pass: Reward() and RewardAll() do that before they call this for a premium
// tier.
void EventBoard::TakeTier(int tier, bool isPremium, const Inventory::Giver& give) {
    // Tier n needs n * 100 points, so 250 points reach tiers 1 and 2.
    if (tier < 1 || tier > kTiers || m_challengePoints < tier * kTierPoints) return;
    // Marked as taken before the row is looked up; the free and the premium reward of a tier are
    // marked apart.
    if (!(isPremium ? m_premiumTiers : m_tiers).insert(tier).second) return;
    const auto row = SampleRowOf("COMMON_PASS_BATTLE_INFO", "[TIER]", {{"KIND", kChallenge}, {"PassTier", tier}});
    if (row) give(row->Things(isPremium ? "PremiumRewards" : "Reward"));
}
std::optional<answer::GS_PASS_REWARD_ACK> EventBoard::Reward(const proto::GS_PASS_REWARD_REQ& asked, bool hasPass,
                                                             const Inventory::Giver& give) {
    if (asked.ContentID() != TakenTiers().ContentID) return {};
    if (hasPass || !asked.IsPremium()) TakeTier(asked.PassTier(), asked.IsPremium(), give);
    return answer::GS_PASS_REWARD_ACK{.PassReward = TakenTiers()};
}
answer::GS_BATTLE_PASS_REWARD_ALL_ACK EventBoard::RewardAll(bool hasPass, const Inventory::Giver& give) {
    for (int tier = 1; tier <= kTiers; ++tier) {
        TakeTier(tier, false, give);
        if (hasPass) TakeTier(tier, true, give);
    }
    return {.PassReward = TakenTiers()};
}

// The pass of his first week

answer::INFO_PASS_REWARD EventBoard::TakenNewcomerTiers() const {
    return {.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumPassCategory::Newbie, kNewcomerPass)),
            .Rewards = {m_newcomerTiers.begin(), m_newcomerTiers.end()},
            .PremiumRewards = {m_newcomerPremiumTiers.begin(), m_newcomerPremiumTiers.end()}};
}
std::vector<ObjID> EventBoard::TakeNewcomerTier(int tier, bool isPremium, bool hasPass, std::int64_t now) {
    const auto row =
        SampleRowOf("COMMON_PASS_NEWBIE_INFO", "[TABLE]", {{"KIND", std::int64_t{kNewcomerPass}}, {"Tier", tier}});
    // Unlike in the challenge, the points needed stand in the table, and after the first week
    // nothing more can be taken.
    const bool isReached = row && now < m_end && m_newcomerPoints >= row->Number("NeedPoint");
    if (!isReached || (isPremium && !hasPass)) return {};
    if (!(isPremium ? m_newcomerPremiumTiers : m_newcomerTiers).insert(tier).second) return {};
    return row->Things(isPremium ? "PremiumRewards" : "Reward");
}
std::vector<ObjID> EventBoard::TakeNewcomerTiers(bool hasPass, std::int64_t now) {
    std::vector<ObjID> rewards;
    // Rows are tried through TakeNewcomerTier(), so tiers that are out of reach or already taken
    // add nothing, and a tier number that comes twice pays once.
    for (const SampleRow& row : SampleRows("COMMON_PASS_NEWBIE_INFO", "[TABLE]")) {
        for (const bool isPremium : {false, true}) {
            const auto more = TakeNewcomerTier(static_cast<int>(row.Number("Tier")), isPremium, hasPass, now);
            rewards.insert(rewards.end(), more.begin(), more.end());
        }
    }
    return rewards;
}

// Levels of his headquarters

std::optional<answer::INFO_ACHIEVEMENT> EventBoard::TakeLevel(std::int64_t kind, bool isPremium) {
    // Only records the taking; the level reached and the pass are for the caller to check.
    const auto id = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Achievement, kind));
    auto level = std::ranges::find(m_levels, id, [](const auto& each) { return std::int64_t{each.ContentID}; });
    if (level == m_levels.end()) level = m_levels.insert(level, {.ContentID = id, .DataBaseID = kind});
    auto& isTaken = isPremium ? level->PremiumRewardFlags : level->RewardFlags;
    if (isTaken) return {};
    isTaken = true;
    return *level;
}

// Attendance

answer::INFO_ATTENDANCE EventBoard::Attendance() const {
    answer::INFO_ATTENDANCE run{.KIND = kAttendance,
                                .Sequence = 1,
                                .CurrStep = static_cast<int>(m_chosen.size()),
                                .AttendanceKIND = kAttendance,
                                .RewardTime = m_attended,
                                .Activated = true};
    for (const int chosen : m_chosen)
        run.AttendRewards.push_back({.Step = static_cast<int>(run.AttendRewards.size()) + 1, .Sequence = chosen});
    return run;
}
std::optional<answer::GS_COMMANDER_ATTENDANCE_REWARD_ACK> EventBoard::Reward(
    const proto::GS_COMMANDER_ATTENDANCE_REWARD_REQ& asked, std::int64_t now, const Inventory::Giver& give) {
    // A full series stays until the next day and is emptied before the step check, which then
    // expects step 1 instead of 8.
    if (m_chosen.size() == kLastDay && DayOf(now) != DayOf(m_attended)) m_chosen.clear();
    if (DayOf(now) == DayOf(m_attended) || asked.CurStep() != static_cast<int>(m_chosen.size()) + 1) return {};
    m_attended = now;
    m_chosen.push_back(asked.RewardIndex());
    const auto day =
        SampleRowOf("COMMON_ATTENDANCE_INFO", "[ATTENDANCE]", {{"KIND", kAttendance}, {"Step", asked.CurStep()}});
    const auto choice = day ? day->Things("Rewards") : std::vector<ObjID>();
    // The day's row names a selection by the kind of its first reward; the index picks from it,
    // and 0 is read as 1.
    const auto row = choice.empty() ? std::nullopt
                                    : SampleRowOf("COMMON_SELECTREWARD_INFO", "[TABLE]",
                                                  {{"KIND", static_cast<std::int64_t>(choice[0].KIND())},
                                                   {"Index", std::max(asked.RewardIndex(), 1)}});
    if (row) give(row->Things("Properties"));
    return answer::GS_COMMANDER_ATTENDANCE_REWARD_ACK{
        .KIND = kAttendance, .RewardStep = asked.CurStep(), .Attendance = {Attendance()}};
}

// Adverts

std::vector<answer::INFO_ADVERTISE_REWARD> EventBoard::Adverts() const {
    std::vector<answer::INFO_ADVERTISE_REWARD> adverts;
    // The daily adverts come first: the Watch() for them searches this list by kind alone and so
    // meets them before the others.
    for (const auto& [kind, time] : m_seen) {
        adverts.push_back({.AdvertiseRewardID = ObjID(EnumAdvertiseType::DailyReward, kind),
                           .AdvertiseType = static_cast<int>(EnumAdvertiseType::DailyReward),
                           .AdvertiseKind = kind,
                           .BeginTime = time,
                           .EndTime = time,
                           .RewardFlag = m_paid.contains(kind)});
    }
    if (m_doubling) adverts.push_back(*m_doubling);
    adverts.insert(adverts.end(), m_others.begin(), m_others.end());
    return adverts;
}
std::optional<answer::GS_ADVERTISE_REWARD_ACK> EventBoard::Watch(const proto::GS_ADVERTISE_REWARD_REQ& asked,
                                                                 std::int64_t now, const Inventory::Giver& give) {
    const auto command = static_cast<EnumAdCommand>(asked.Command());
    const int kind = static_cast<int>(asked.KIND());
    // Keeps the first time if he watches the same advert again on that day.
    if (command == EnumAdCommand::Complete) m_seen.try_emplace(kind, now);
    const auto row = SampleRowOf("COMMON_ADVERTISE_INFO", "[TABLE]", {{"KIND", kind}});
    // The insert stands last because it marks the reward as taken: it must not run for an advert
    // that is unseen or has no row.
    if (command == EnumAdCommand::Reward && row && m_seen.contains(kind) && m_paid.insert(kind).second)
        give(row->Things("Rewards"));
    const auto adverts = Adverts();
    const auto seen =
        std::ranges::find(adverts, kind, [](const auto& advert) { return std::int64_t(advert.AdvertiseKind); });
    answer::GS_ADVERTISE_REWARD_ACK answer{.Command = asked.Command()};
    if (command == EnumAdCommand::Start) {  // he may watch it
        answer.AdvertiseReward =
            answer::INFO_ADVERTISE_REWARD{.AdvertiseRewardID = ObjID(EnumAdvertiseType::DailyReward, kind),
                                          .AdvertiseType = static_cast<int>(EnumAdvertiseType::DailyReward),
                                          .AdvertiseKind = kind};
        return answer;
    }
    if (seen == adverts.end()) return {};
    answer.AdvertiseReward = *seen;
    return answer;
}
std::optional<answer::GS_ADVERTISE_DOUBLE_REWARD_ACK> EventBoard::Watch(
    const proto::GS_ADVERTISE_DOUBLE_REWARD_REQ& asked, std::int64_t now) {
    constexpr auto kType = EnumAdvertiseType::ResourceBuildingReward;
    const auto command = static_cast<EnumAdCommand>(asked.Command());
    const bool isSeen = command == EnumAdCommand::Complete;
    // Only start and complete are accepted for this type; there is no reward command, since
    // TakeDoubling() uses the advert later.
    if (asked.Type() != static_cast<int>(kType) || (!isSeen && command != EnumAdCommand::Start)) return {};
    const answer::INFO_ADVERTISE_REWARD advert{
        .AdvertiseRewardID = ObjID(kType, static_cast<int>(asked.KIND()), static_cast<int>(asked.OwnerContentID())),
        .AdvertiseType = asked.Type(),
        .AdvertiseKind = asked.KIND(),
        .OwnerContentID = asked.OwnerContentID(),
        .BeginTime = isSeen ? now : 0,
        .EndTime = isSeen ? now : 0};
    // Replaces a doubling not used yet, so two views before a harvest leave only one.
    if (isSeen) m_doubling = advert;
    return answer::GS_ADVERTISE_DOUBLE_REWARD_ACK{
        .AdvertiseReward = advert, .Type = asked.Type(), .Command = asked.Command()};
}
answer::INFO_ADVERTISE_REWARD EventBoard::Watch(EnumAdvertiseType type, std::int64_t kind, std::int64_t owner,
                                                bool isSeen, std::int64_t now) {
    answer::INFO_ADVERTISE_REWARD advert{.AdvertiseRewardID = ObjID(type, kind, 1),
                                         .AdvertiseType = static_cast<int>(type),
                                         .AdvertiseKind = kind,
                                         .OwnerContentID = owner};
    const auto known =
        std::ranges::find(m_others, advert.AdvertiseRewardID, &answer::INFO_ADVERTISE_REWARD::AdvertiseRewardID);
    if (known != m_others.end()) advert = *known;
    // Before the view he gets the advert as it is known, or a new one without times, and nothing
    // is stored.
    if (!isSeen) return advert;
    advert.BeginTime = advert.EndTime = now;
    // Used as a count here: the second view on a day makes it 2. No limit is applied in this
    // method.
    advert.RewardFlag = advert.RewardFlag + 1;
    if (known == m_others.end()) return m_others.emplace_back(advert);
    return *known = advert;
}
std::optional<answer::INFO_ADVERTISE_REWARD> EventBoard::Watch(const proto::GS_ADVERTISE_LIMITED_REWARD_REQ& asked,
                                                               std::int64_t now) {
    constexpr auto kType = EnumAdvertiseType::SpecialReward;
    auto offer = std::ranges::find(m_others, static_cast<int>(kType),
                                   [](const auto& advert) { return int{advert.AdvertiseType}; });
    if (offer == m_others.end()) {
        // BeginTime is when he first sees the offer, and the time limit runs from it.
        offer = m_others.insert(offer, {.AdvertiseRewardID = ObjID(kType, asked.KIND(), 1),
                                        .AdvertiseType = static_cast<int>(kType),
                                        .AdvertiseKind = asked.KIND(),
                                        .OwnerContentID = asked.OwnerContentID(),
                                        .BeginTime = now});
    }
    const std::int64_t lasts = SampleConstant("COMMON_ADVERTISE_INFO", "AD_TUTORIAL_SPECIAL_REWARD_LIMIT_TIME");
    const bool isOpen = now <= offer->BeginTime + lasts;
    // Being late is allowed if he had begun in time. m_hasBegunOffer is changed only after this
    // test, so a late request can't open the offer itself.
    if (offer->RewardFlag > 0 || (!isOpen && !m_hasBegunOffer)) return {};
    m_hasBegunOffer |= asked.AdViewState();
    if (asked.Command() == static_cast<int>(EnumAdCommand::Complete)) offer->EndTime = now, offer->RewardFlag = 1;
    return *offer;
}
// Looks only in m_others: the daily adverts and an unused doubling aren't found here.
bool EventBoard::HasWatched(EnumAdvertiseType type, std::int64_t kind) const {
    return std::ranges::any_of(m_others, [&](const answer::INFO_ADVERTISE_REWARD& advert) {
        return advert.AdvertiseType == static_cast<int>(type) && advert.AdvertiseKind == kind;
    });
}
std::optional<answer::INFO_ADVERTISE_REWARD> EventBoard::TakeDoubling() {
    // Empties m_doubling while reading it, so a second call gets none until another advert is
    // watched.
    auto used = std::exchange(m_doubling, std::nullopt);
    if (used) used->RewardFlag = 1;
    return used;
}
// m_doubling is left alone: a doubling earned before midnight can still be used after it.
void EventBoard::ForgetAdverts(std::int64_t now) {
    const auto isOld = [&](std::int64_t seconds) { return DayOf(seconds) != DayOf(now); };
    std::erase_if(m_seen, [&](const auto& advert) { return isOld(advert.second); });
    // Has to follow the line above, as the kinds gone from m_seen are those whose reward may be
    // taken again.
    std::erase_if(m_paid, [&](int kind) { return !m_seen.contains(kind); });
    std::erase_if(m_others, [&](const answer::INFO_ADVERTISE_REWARD& advert) {
        // These two types are kept for good, so HasWatched() still finds them and the one-time
        // offer doesn't start anew.
        const bool returns = advert.AdvertiseType != static_cast<int>(EnumAdvertiseType::FirstKillReward) &&
                             advert.AdvertiseType != static_cast<int>(EnumAdvertiseType::SpecialReward);
        return returns && isOld(advert.EndTime);
    });
}

}  // namespace peer

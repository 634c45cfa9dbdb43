/*
 * Keeps the player's missions in one list and moves each from processing to completed, when its
 * condition is met, and to finished, when its reward is taken. Do counts deeds and Build looks at
 * buildings; both then check whether a chapter can end. Reward finishes a mission and begins those
 * that follow it, which catch up on earlier deeds from m_done. Chapters open in two stages: Build
 * begins the opening mission, and OpenChapter finishes it and begins the others. Daily missions
 * stay in the same list and are reset by BeginDay.
 */
#include "peer/missions/MissionBook.h"

#include <algorithm>
#include <stdexcept>

#include "core/Enums.h"
#include "core/text/Json.h"
#include "data/loading/Parser.h"
#include "peer/Clock.h"
#include "peer/SampleRows.h"
#include "peer/items/Inventory.h"

namespace peer {

using namespace game;
using enum EnumMissionState;

// The kinds in COMMON_MISSION_INFO.
enum { kField = 1, kRaise = 11, kTrain = 12, kChapter = 15, kFarm = 21, kArmy = 31 };
static constexpr int kFirstStep = 958'600;  // the first one after kFarm
// Chapter 3 opens with mission 960'300. OpenChapter turns this back into the chapter.
static constexpr int OpeningOf(int chapter) {
    return 960'000 + 100 * chapter;
}

static ObjID IDOf(int kind) {
    return ObjID(EnumCategory::Mission, kind, kind);
}
static int KindOf(const answer::INFO_MISSION& mission) {
    return static_cast<int>(mission.MissionObjID.KIND());
}
static bool Is(const answer::INFO_MISSION& mission, EnumMissionState state) {
    return mission.State == static_cast<std::int8_t>(state);
}
// The table is parsed once, at the first call. In a condition the category is the deed, KIND is
// what it must be done to, and Value2 is the count or level needed. An unknown mission gets an
// empty ObjID.
static ObjID ConditionOf(int kind) {
    static const auto conditions = [] {
        std::map<std::int64_t, ObjID> all;
        for (const SampleRow& row : SampleRows("COMMON_MISSION_INFO", "[TABLE]")) {
            Parser::GetColumn(row.cells.at("CompleteCondition"), all[row.Number("KIND")], "EnumMissionCategory");
        }
        return all;
    }();
    const auto known = conditions.find(kind);
    return known == conditions.end() ? ObjID() : known->second;
}

static std::vector<ObjID> ThingsOf(std::string_view table, std::uint64_t kind, std::string_view column) {
    const auto row = SampleRowOf(table, "[TABLE]", {{"KIND", static_cast<std::int64_t>(kind)}});
    return row ? row->Things(column) : std::vector<ObjID>();
}
// A reward of category SelectReward stands for a choice between these.
static std::vector<ObjID> Choices(std::uint64_t kind) {  // one in each row of this kind
    std::vector<ObjID> choices;
    for (const SampleRow& row : SampleRows("COMMON_SELECTREWARD_INFO", "[TABLE]")) {
        if (row.Number("KIND") != static_cast<std::int64_t>(kind)) continue;
        for (const ObjID& choice : row.Things("Properties")) choices.push_back(choice);
    }
    return choices;
}
static std::vector<int> MissionsOf(EnumMissionType type) {
    std::vector<int> all;
    for (const SampleRow& row : SampleRows("COMMON_MISSION_INFO", "[TABLE]")) {
        const bool isOfType = row.Number("MissionType") == static_cast<std::int64_t>(type);
        if (isOfType) all.push_back(static_cast<int>(row.Number("KIND")));
    }
    return all;
}
static const std::vector<int>& DayMissions() {
    static const auto kinds = MissionsOf(EnumMissionType::DailyMission);
    return kinds;
}
static std::vector<ObjID> Following(int achievement) {
    return ThingsOf("COMMON_MISSION_INFO", static_cast<std::uint64_t>(achievement), "NextMissions");
}
static const std::vector<int>& FirstAchievements() {  // the others follow one of these
    static const auto kinds = [] {
        std::vector<int> all = MissionsOf(EnumMissionType::Achievement);
        // The loop runs over a copy because it erases from the list itself. The copy also keeps
        // achievements that are already erased: if A leads to B and B to C, C must still go when B
        // has gone.
        for (const int kind : std::vector(all)) {
            for (const ObjID& next : Following(kind)) std::erase(all, static_cast<int>(next.KIND()));
        }
        return all;
    }();
    return kinds;
}
MissionBook::MissionBook() {
    for (const int kind : {kField, kRaise})
        Begin(kind).State = static_cast<std::int8_t>(MissionFinished);  // kField opens the field map
    // These begin with nothing done, unlike the two above, whose rewards can't be taken any more.
    for (const int kind : {kTrain, kChapter, kFarm}) Begin(kind);
    for (const int kind : FirstAchievements()) Begin(kind);
    // Of throws if the mission isn't in the list, so kArmy must be one of the first achievements,
    // and this line must stay below their loop.
    Of(kArmy).State = static_cast<std::int8_t>(MissionCompleted);
    // RewardDeeds uses these missions without a check for null, so each must be in the list from
    // the start.
    for (const SampleRow& deed : SampleRows("COMMON_EXPLORE_ACCEL_INFO", "[TABLE]"))
        Begin(static_cast<int>(deed.Number("MissionKind")));
    // BeginDay and DayPoints expect to find each daily mission and don't add a missing one.
    for (const int kind : DayMissions()) Begin(kind);
}
// This doesn't look for an earlier entry. Find and Of stop at the first match, so a second entry
// of the same kind would stay hidden from them.
answer::INFO_MISSION& MissionBook::Begin(int kind) {
    return m_missions.emplace_back(
        answer::INFO_MISSION{.MissionObjID = IDOf(kind), .State = static_cast<std::int8_t>(MissionProcessing)});
}
// For kinds that must be there: it throws where Find returns null.
answer::INFO_MISSION& MissionBook::Of(int kind) {
    const auto mission = std::ranges::find(m_missions, IDOf(kind), &answer::INFO_MISSION::MissionObjID);
    if (mission == m_missions.end()) throw std::out_of_range("no such mission: " + std::to_string(kind));
    return *mission;
}
answer::INFO_ASSET MissionBook::Points() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::MissionAchievementPoint), .Value = m_points};
}

// A chapter's last mission is done once the player has taken the rewards of all its others.
void MissionBook::EndChapters(std::vector<answer::INFO_MISSION>& moved) {
    for (auto& mission : m_missions) {
        const bool isEnd =
            Is(mission, MissionProcessing) &&
            ConditionOf(KindOf(mission)).Category<EnumMissionCategory>() == EnumMissionCategory::MissionComplete;
        if (!isEnd) continue;
        // The table lists the missions that this one waits for. One that hasn't begun yet keeps
        // the chapter open, and so does one that is completed but whose reward hasn't been taken.
        const auto others = ThingsOf("COMMON_MISSION_INFO", mission.MissionObjID.KIND(), "RewardRequirements");
        const bool isDone = std::ranges::all_of(others, [this](const ObjID& other) {
            const auto* const known = Find(other);
            return known && Is(*known, MissionFinished);
        });
        if (!isDone) continue;
        mission.State = static_cast<std::int8_t>(MissionCompleted);
        moved.push_back(mission);
    }
}
// Returns true for any progress, not only when the mission is completed, so that the player sees
// the new count.
static bool Count(answer::INFO_MISSION& mission, EnumMissionCategory deed, std::uint64_t kind, int count) {
    const ObjID wanted = ConditionOf(KindOf(mission));
    const bool counts = wanted.Category<EnumMissionCategory>() == deed && Is(mission, MissionProcessing) &&
                        (wanted.KIND() == 0 || wanted.KIND() == kind);
    if (!counts) return false;
    mission.CurrValue = mission.CurrValue + count;
    // With 5 wanted and 3 counted, 2 more complete the mission. Later deeds leave it alone, since
    // it is no longer in progress. The count isn't cut off, so 4 more would show 7.
    if (mission.CurrValue >= wanted.Value2()) mission.State = static_cast<std::int8_t>(MissionCompleted);
    return true;
}
// Replays the totals of all earlier deeds, so that a mission can be completed as soon as it
// begins. If it wants 5 of anything and the player has done 3 of one kind and 4 of another, both
// are added. Build doesn't write to m_done, so a mission about a building has to wait for the next
// Build.
answer::INFO_MISSION& MissionBook::BeginLate(int kind) {
    auto& mission = Begin(kind);
    for (const auto& [deed, count] : m_done) Count(mission, deed.first, deed.second, count);
    return mission;
}
std::vector<answer::INFO_MISSION> MissionBook::Do(EnumMissionCategory deed, std::uint64_t kind, int count) {
    // The total is kept even if no mission wants the deed now, because one that begins later may.
    m_done[{deed, kind}] += count;
    std::vector<answer::INFO_MISSION> moved;
    for (auto& mission : m_missions) {
        if (Count(mission, deed, kind, count)) moved.push_back(mission);
    }
    EndChapters(moved);
    return moved;
}

// The step that the player is at: kFarm while m_begun is 0, then 958'600 for 1, 958'601 for 2 and
// so on.
int MissionBook::StepKind() const {
    return m_begun == 0 ? int{kFarm} : kFirstStep + m_begun - 1;
}
// Takes the buildings as they stand rather than a change, so it can be called at any time and
// completes a mission only once.
std::vector<answer::INFO_MISSION> MissionBook::Build(const std::vector<answer::INFO_BUILDING>& buildings) {
    const auto levelOf = [&](std::uint64_t kind) {
        // Of several buildings of a kind the highest counts; without any the level is 0.
        int level = 0;
        for (const auto& building : buildings) {
            if (building.BuildingID.KIND() == kind) level = std::max<int>(level, building.LV);
        }
        return level;
    };
    std::vector<answer::INFO_MISSION> moved;
    for (auto& mission : m_missions) {
        if (!Is(mission, MissionProcessing)) continue;
        const ObjID wanted = ConditionOf(KindOf(mission));
        if (wanted.Category<EnumMissionCategory>() != EnumMissionCategory::BuildingUpgrade) continue;
        const int level = levelOf(wanted.KIND());
        if (level < wanted.Value2()) continue;
        // The level itself is the progress, so it replaces the old value instead of adding to it.
        mission.CurrValue = level;
        mission.State = static_cast<std::int8_t>(MissionCompleted);
        moved.push_back(mission);
    }
    EndChapters(moved);

    // The next chapter's opening begins when its row exists, the building in its first requirement
    // is high enough, and each mission of the current chapter is finished. At most one chapter
    // begins in a call.
    const auto next = SampleRowOf("COMMON_MISSION_GROUP_INFO", "[TABLE]", {{"KIND", m_chapter + 1}});
    const auto needed = next ? next->Things("Requirement") : std::vector<ObjID>();
    const bool isOpen = needed.empty() || levelOf(needed[0].KIND()) >= needed[0].Value1();
    // The number goes up only with the opening mission, so the same opening isn't begun again by
    // the next call.
    if (next && isOpen && HasEnded(m_chapter)) moved.push_back(Begin(OpeningOf(++m_chapter)));
    return moved;
}
std::vector<answer::INFO_MISSION> MissionBook::OpenChapter(const ObjID& opening) {
    const auto* const known = Find(opening);
    // Division drops the rest, so both 960'300 and 960'301 give chapter 3. The comparison with
    // OpeningOf below then turns the second away.
    const int chapter = (static_cast<int>(opening.KIND()) - OpeningOf(0)) / 100;
    if (!known || !Is(*known, MissionProcessing) || opening.KIND() != static_cast<std::uint64_t>(OpeningOf(chapter)))
        return {};
    auto& opened = Of(OpeningOf(chapter));
    // The opening has no reward to take, so it skips the completed state. A second request finds
    // it finished and begins nothing.
    opened.State = static_cast<std::int8_t>(MissionFinished);
    // The opening is copied with its new state before the chapter's missions are added to the
    // list.
    std::vector<answer::INFO_MISSION> begun{opened};
    for (const ObjID& kind : ThingsOf("COMMON_MISSION_GROUP_INFO", static_cast<std::uint64_t>(chapter), "Missions")) {
        begun.push_back(BeginLate(static_cast<int>(kind.KIND())));
    }
    EndChapters(begun);
    return begun;
}
bool MissionBook::HasEnded(int chapter) const {
    const auto missions = ThingsOf("COMMON_MISSION_GROUP_INFO", static_cast<std::uint64_t>(chapter), "Missions");
    // A mission that hasn't begun counts as unfinished, so a chapter with missions can't end
    // before OpenChapter. A chapter without a row has none and counts as ended.
    return std::ranges::all_of(missions, [this](const ObjID& mission) {
        const auto* const known = Find(mission);
        return known && Is(*known, MissionFinished);
    });
}
// Call this only after Reward has accepted the achievement: that begins the following missions,
// and Find's result is used here without a check.
std::vector<answer::INFO_MISSION> MissionBook::After(const ObjID& achievement) const {
    std::vector<answer::INFO_MISSION> missions;
    for (const ObjID& next : Following(static_cast<int>(achievement.KIND()))) missions.push_back(*Find(next));
    return missions;
}
const answer::INFO_MISSION* MissionBook::NextStep() const {
    const auto* const step = Find(IDOf(StepKind()));
    // The step exists, since the constructor begins kFarm and Reward each later one. It is
    // finished only when the table had no step to follow it; then there is nothing to show.
    return Is(*step, MissionFinished) ? nullptr : step;
}

const answer::INFO_MISSION* MissionBook::Find(const ObjID& id) const {
    const auto isIt = [&](const answer::INFO_MISSION& each) { return each.MissionObjID.ContentID() == id.ContentID(); };
    const auto mission = std::ranges::find_if(m_missions, isIt);
    return mission == m_missions.end() ? nullptr : &*mission;
}
std::vector<ObjID> MissionBook::Reward(const ObjID& id, Choice choice) {
    const auto* const known = Find(id);
    // Only a completed mission pays. It becomes finished before the rewards are gathered, so a
    // repeated request gets an empty list.
    if (!known || !Is(*known, MissionCompleted)) return {};
    auto& mission = Of(static_cast<int>(id.KIND()));
    mission.State = static_cast<std::int8_t>(MissionFinished);
    std::vector<ObjID> rewards;
    for (const ObjID& reward : ThingsOf("COMMON_MISSION_INFO", id.KIND(), "Rewards")) {
        if (reward.Category() != EnumCategory::SelectReward) {
            rewards.push_back(reward);
            continue;
        }
        auto offered = Choices(reward.KIND());
        // Each choice carries the mission that it belongs to. Choose fills the same value from the
        // request's chapter, so that stored and offered choices can be compared.
        for (ObjID& each : offered) each = each.ModValue2(id.KIND());
        auto& chosen = mission.SelectRewards;  // may be chosen from an earlier chapter; later ones don't offer it again
        if (choice == Choice::HisOwn) {
            // If the player hasn't chosen, he gets the first one offered.
            if (chosen.empty() && !offered.empty()) chosen = {offered[0]};
        } else {
            // Otherwise he gets everything: with B chosen and A, B and C offered, B stays and A
            // and C are added, so B isn't given twice.
            std::erase_if(offered, [&](const ObjID& each) { return std::ranges::count(chosen, each) > 0; });
            chosen.insert(chosen.end(), offered.begin(), offered.end());
        }
        rewards.insert(rewards.end(), chosen.begin(), chosen.end());
    }
    const int next = kFirstStep + m_begun;
    // StepKind must be compared before m_begun goes up. Rewarding kFarm with m_begun at 0 begins
    // 958'600 and makes it 1. Without a row for the next step m_begun stays, and NextStep returns
    // null.
    if (static_cast<int>(id.KIND()) == StepKind() && SampleRowOf("COMMON_MISSION_INFO", "[TABLE]", {{"KIND", next}})) {
        ++m_begun;
        // A step starts from zero, while the missions below catch up on earlier deeds.
        Begin(next);
    }
    for (const ObjID& following : Following(static_cast<int>(id.KIND()))) BeginLate(static_cast<int>(following.KIND()));
    return rewards;
}
std::vector<ObjID> MissionBook::RewardDeeds(std::int64_t kind) {
    const bool areDone =
        std::ranges::all_of(SampleRows("COMMON_EXPLORE_ACCEL_INFO", "[TABLE]"), [this](const SampleRow& deed) {
            return !Is(*Find(IDOf(static_cast<int>(deed.Number("MissionKind")))), MissionProcessing);
        });
    // The flag is set only if the deeds are done, because || stops before the exchange otherwise;
    // asking too early doesn't use up the reward. The one flag holds for every kind.
    if (!areDone || std::exchange(m_hasRewardedDeeds, true)) return {};
    return ThingsOf("COMMON_ACHIEVEHERO_INFO", static_cast<std::uint64_t>(kind), "Rewards");
}
answer::GS_MISSION_CHAPTER_REWARD_SELECT_ACK MissionBook::Choose(
    const proto::GS_MISSION_CHAPTER_REWARD_SELECT_REQ& asked) {
    const ObjID wanted(asked.MissionID());
    if (!Find(wanted)) return {};
    auto& end = Of(static_cast<int>(wanted.KIND()));
    // A new choice replaces the old one. The mission's state stays as it is, and Reward hands out
    // the choice later.
    end.SelectRewards = {ObjID(asked.Reward()).ModValue2(asked.RewardChapterKind())};
    return {.Missions = {end}};
}
static const SampleRow* StepRow(const proto::GS_POINT_REWARD_REQ& asked) {
    return SampleRowOf("COMMON_POINT_REWARD_INFO", "[REWARD]",
                       {{"KIND", asked.RewardGroup()}, {"Step", asked.SerialID()}});
}
bool MissionBook::HasPointsFor(const proto::GS_POINT_REWARD_REQ& asked) const {
    constexpr int kAchievements = 1;  // the other groups are steps of the player's battle power
    const auto row = StepRow(asked);
    // An unknown step of the achievements is refused, while steps of other groups pass without a
    // look at the points.
    return asked.RewardGroup() != kAchievements || (row && m_points >= row->Number("Point"));
}
std::optional<answer::GS_POINT_REWARD_ACK> MissionBook::Reward(const proto::GS_POINT_REWARD_REQ& asked,
                                                               Inventory& bag) {
    // The step is marked as taken before anything is given, so it pays once. The points aren't
    // checked here: HasPointsFor must be asked first.
    if (!m_steps[asked.KIND()].insert(asked.SerialID()).second) return {};
    const auto row = StepRow(asked);
    // A step without a row gives 100.
    bag.AddOil(row ? static_cast<int>(row->Value("Rewards", "Resource.2")) : 100);
    return answer::GS_POINT_REWARD_ACK{.KIND = asked.KIND(),
                                       .RewardGroup = asked.RewardGroup(),
                                       .SerialID = asked.SerialID(),
                                       .Asset = {bag.Oil(), Points()}};
}
std::vector<answer::INFO_POINT_REWARD> MissionBook::TakenSteps() const {
    std::vector<answer::INFO_POINT_REWARD> taken;
    for (const auto& [kind, steps] : m_steps) {
        taken.push_back({.KIND = kind, .SerialIDs = {steps.begin(), steps.end()}});
    }
    return taken;
}

// Daily missions

static constexpr int kDayPoints = static_cast<int>(EnumResourcePoint::MissionDailyPoint);
static constexpr int kDaySchedule = 948'001, kBonusSchedule = 948'002;  // the first is also the kind of its rewards
struct BonusStep {
    int points;
    ObjID reward;
};
static constexpr BonusStep kBonus[] = {{30, {EnumCategory::Item, 959'821, 5}}, {80, {EnumCategory::Item, 201, 3}}};

// Call this once a day: each call clears the progress of the daily missions and the record of the
// steps taken, even if the day is the same.
void MissionBook::BeginDay(std::int64_t time) {
    m_day = time / kDaySeconds;
    // 0 means that no day has begun yet. The first day stays fixed, because the bonus days are
    // counted from it.
    if (m_firstDay == 0) m_firstDay = m_day;
    m_steps.erase(kDayPoints);
    for (const int kind : DayMissions()) {
        // The whole record is replaced, so the old count goes too. Nothing is replayed from
        // m_done, so yesterday's deeds don't count today.
        Of(kind) = {.MissionObjID = IDOf(kind), .State = static_cast<std::int8_t>(MissionProcessing)};
    }
}
bool MissionBook::IsOfDay(std::int64_t points) {
    return points == kDayPoints;
}
// The points aren't stored but added up from the finished daily missions, so they fall back to 0
// when BeginDay resets these.
answer::INFO_ASSET MissionBook::DayPoints() const {
    std::int64_t points = 0;
    for (const int kind : DayMissions()) {
        const auto row = SampleRowOf("COMMON_MISSION_INFO", "[TABLE]", {{"KIND", kind}});
        // A mission that is completed but not yet rewarded adds nothing.
        if (Is(*Find(IDOf(kind)), MissionFinished))
            points += row->Value("Rewards", "Resource." + std::to_string(kDayPoints));
    }
    return {.KIND = kDayPoints, .Value = points, .CurrEndTime = (m_day + 1) * kDaySeconds};
}
std::vector<answer::INFO_MISSION_SCHEDULE> MissionBook::Day() const {
    answer::INFO_MISSION_SCHEDULE day{.GroupID = static_cast<int>(EnumEventCategory::DailyMission),
                                      .KIND = kDaySchedule,
                                      .Serial = 1,
                                      .DataBaseID = m_day,  // a new one each day
                                      .BeginTime = m_day * kDaySeconds,
                                      .EndTime = (m_day + 1) * kDaySeconds,
                                      .ResourceKIND = static_cast<std::uint16_t>(kDayPoints),
                                      .RewardKIND = kDaySchedule};
    answer::INFO_MISSION_SCHEDULE bonus = day;
    bonus.GroupID = static_cast<int>(EnumEventCategory::Event_BonusRewards);
    bonus.KIND = kBonusSchedule;
    bonus.ResourceKIND = 0;
    bonus.RewardKIND = 0;
    // The bonus runs every other day: with a first day of 20'000 it is there on 20'000 and 20'002,
    // but not on 20'001. TakeDayStep uses the same test, and the two must agree.
    if ((m_day - m_firstDay) % 2 != 0) bonus.DataBaseID = 0;  // 0 removes the event
    Json::Array steps;
    for (const BonusStep& step : kBonus) {
        steps.push_back(Json::Object{{"Step", step.points},
                                     {"KIND", static_cast<std::int64_t>(step.reward.KIND())},
                                     {"Count", step.reward.Value1()}});
    }
    bonus.Properties = Json(Json::Object{{"SupplyPlace", static_cast<int>(EnumBonusRewardsSupplyPlace::MissionDaliy)},
                                         {"Item", std::move(steps)}})
                           .Write();
    return {day, bonus};
}
std::vector<ObjID> MissionBook::TakeDayStep(int step) {
    const auto& rows = SampleRows("COMMON_POINT_REWARD_INFO", "[REWARD]");
    const auto isOfDay = [](const SampleRow& row) { return row.Number("KIND") == kDaySchedule; };
    // The bonus steps have no rows and are numbered after the ordinary ones. With 5 rows, step 6
    // is kBonus[0], for 30 points, and step 7 is kBonus[1], for 80.
    const auto last = static_cast<int>(std::ranges::count_if(rows, isOfDay));
    const auto row = SampleRowOf("COMMON_POINT_REWARD_INFO", "[REWARD]", {{"KIND", kDaySchedule}, {"Step", step}});
    const bool isBonus = step > last && step <= last + std::ssize(kBonus) && (m_day - m_firstDay) % 2 == 0;
    if (!row && !isBonus) return {};
    const BonusStep* const bonus = isBonus ? &kBonus[step - last - 1] : nullptr;
    const std::int64_t points = bonus ? bonus->points : row->Number("Point");
    // The points are compared first, so a step that is asked for too early isn't marked as taken
    // and can be had later that day.
    if (DayPoints().Value < points || !m_steps[kDayPoints].insert(step).second) return {};
    return bonus ? std::vector{bonus->reward} : row->Things("Rewards");
}

}  // namespace peer

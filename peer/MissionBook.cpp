/*
 * Keeps a player's missions in one list, where they go from processing to completed to finished.
 * Train and Build complete them; Reward pays for a completed one and finishes it, so that it can't
 * be paid twice. The last entry is the current step of the base: Build and NextStep look only
 * there, and Reward appends the next step once this one is paid. Choose has to come before Reward,
 * which reads the choice.
 */
#include "MissionBook.h"

#include <algorithm>

#include "Bag.h"
#include "SampleRows.h"
#include "core/Enums.h"

namespace peer {

using namespace game;
using enum EnumMissionState;

// As in COMMON_MISSION_INFO.
enum { kField = 1, kRaise = 11, kTrain = 12, kChapter = 15, kFarm = 21, kAchievement = 31 };
static constexpr int kSoldiers = 3;

// The kind serves as both numbers of the ID, so an ID built again from the kind alone finds its
// mission.
static ObjID IDOf(int kind) {
    return ObjID(EnumCategory::Mission, kind, kind);
}
MissionBook::MissionBook() {
    const auto add = [&](int kind, EnumMissionState state) {
        m_missions.push_back({.MissionObjID = IDOf(kind), .State = static_cast<std::int8_t>(state)});
    };
    for (const int kind : {kField, kRaise}) add(kind, MissionFinished);  // the first opens the way to the field map
    add(kAchievement, MissionCompleted);
    for (const int kind : {kTrain, kChapter, kFarm}) add(kind, MissionProcessing);  // the first step comes last
}
// The kind must be in the list, since the result of the search is dereferenced without a test.
answer::INFO_MISSION& MissionBook::Of(int kind) {
    return *std::ranges::find(m_missions, IDOf(kind), &answer::INFO_MISSION::MissionObjID);
}
answer::INFO_ASSET MissionBook::Points() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::MissionAchievementPoint), .Value = m_points};
}

// Soldiers add up over the calls: after 2, one more reaches kSoldiers and completes the chapter
// along with this mission. From then on the state stops the count, and the result is empty.
std::vector<answer::INFO_MISSION> MissionBook::Train(int soldiers) {
    auto& training = Of(kTrain);
    if (training.State != static_cast<std::int8_t>(MissionProcessing)) return {};
    training.CurrValue = training.CurrValue + soldiers;
    if (training.CurrValue < kSoldiers) return {training};
    for (const int kind : {kTrain, kChapter}) Of(kind).State = static_cast<std::int8_t>(MissionCompleted);
    return {training, Of(kChapter)};
}

static constexpr int kFirstStep = 958'600;  // after the farm
// With m_begun at 0 this is kFarm, at 1 it is 958'600, at 2 it is 958'601.
int MissionBook::StepKind() const {
    return m_begun == 0 ? int{kFarm} : kFirstStep + m_begun - 1;
}
std::vector<answer::INFO_MISSION> MissionBook::Build(const std::vector<answer::INFO_BUILDING>& buildings) {
    auto& step = m_missions.back();
    const auto row = SampleRowOf("COMMON_MISSION_INFO", "[TABLE]", {{"KIND", StepKind()}});
    if (!row || step.State != static_cast<std::int8_t>(MissionProcessing)) return {};
    for (const auto& building : buildings) {
        const std::string kind = "BuildingUpgrade." + std::to_string(building.BuildingID.KIND());
        const std::int64_t level = row->Value("CompleteCondition", kind);
        // A level of 0 means that the step asks nothing of this kind of building. Without this
        // test, any building would complete it.
        if (level == 0 || building.LV < level) continue;
        // The level that was asked for, not the one reached: a building of level 5 gives 3 if the
        // step asks for 3.
        step.CurrValue = level;
        step.State = static_cast<std::int8_t>(MissionCompleted);
        return {step};
    }
    return {};
}
// The pointer leads into m_missions, so it may dangle as soon as Reward appends another step.
const answer::INFO_MISSION* MissionBook::NextStep() const {
    return m_missions.back().State == static_cast<std::int8_t>(MissionFinished) ? nullptr : &m_missions.back();
}

// Several rows may share a KIND; their things are joined in the order of the table.
static std::vector<ObjID> ThingsOf(std::string_view table, std::uint64_t kind, std::string_view column) {
    std::vector<ObjID> things;
    for (const SampleRow& row : SampleRows(table, "[TABLE]")) {
        if (row.Number("KIND") != static_cast<std::int64_t>(kind)) continue;
        for (const ObjID& thing : row.Things(column)) things.push_back(thing);
    }
    return things;
}
const answer::INFO_MISSION* MissionBook::Find(const ObjID& id) const {
    const auto isIt = [&](const answer::INFO_MISSION& each) { return each.MissionObjID.ContentID() == id.ContentID(); };
    const auto mission = std::ranges::find_if(m_missions, isIt);
    return mission == m_missions.end() ? nullptr : &*mission;
}
std::vector<ObjID> MissionBook::Reward(const ObjID& id, Choice choice) {
    const auto* const known = Find(id);
    if (!known || known->State != static_cast<std::int8_t>(MissionCompleted)) return {};
    auto& mission = Of(static_cast<int>(id.KIND()));
    mission.State = static_cast<std::int8_t>(MissionFinished);
    std::vector<ObjID> rewards;
    for (const ObjID& reward : ThingsOf("COMMON_MISSION_INFO", id.KIND(), "Rewards")) {
        // A SelectReward stands for a choice. All pays each option that the table lists for it,
        // HisOwn what Choose has stored, which is nothing if the player hasn't chosen.
        const bool isChoice = reward.Category() == EnumCategory::SelectReward;
        const auto chosen = !isChoice               ? std::vector{reward}
                            : choice == Choice::All ? ThingsOf("COMMON_SELECTREWARD_INFO", reward.KIND(), "Properties")
                                                    : mission.SelectRewards;
        rewards.insert(rewards.end(), chosen.begin(), chosen.end());
    }
    // m_begun isn't raised yet, so after the farm this is 958'600, the same that StepKind returns
    // once it is raised. If the table has no such row, the finished step stays last and NextStep
    // returns null.
    const int next = kFirstStep + m_begun;
    if (static_cast<int>(id.KIND()) == StepKind() && SampleRowOf("COMMON_MISSION_INFO", "[TABLE]", {{"KIND", next}})) {
        ++m_begun;
        // This may move the whole list, so neither known nor mission may be used from here on.
        m_missions.push_back({.MissionObjID = IDOf(next), .State = static_cast<std::int8_t>(MissionProcessing)});
    }
    return rewards;
}
answer::GS_MISSION_CHAPTER_REWARD_SELECT_ACK MissionBook::Choose(
    const proto::GS_MISSION_CHAPTER_REWARD_SELECT_REQ& asked) {
    Of(kChapter).SelectRewards = {ObjID(asked.Reward()).ModValue2(asked.RewardChapterKind())};
    return {.Missions = {Of(kChapter)}};
}
std::optional<answer::GS_POINT_REWARD_ACK> MissionBook::Reward(const proto::GS_POINT_REWARD_REQ& asked, Bag& bag) {
    // The set takes each SerialID once per KIND. A repeated request ends here, before any oil is
    // added.
    if (!m_steps[asked.KIND()].insert(asked.SerialID()).second) return {};
    bag.AddOil(100);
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

}  // namespace peer

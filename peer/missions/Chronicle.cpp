/*
 * Works out how far the chronicle has come from the sample tables, the time and the player's own
 * count, and pays for a step once it is over. Begin must come first, since the steps' times count
 * from the start it stores. Beat collects the player's monsters by step, Missions adds them to a
 * share that grows with time, and GoOn compares the completed missions with those at its last
 * call.
 */
#include "peer/missions/Chronicle.h"

#include <algorithm>
#include <utility>

#include "core/Enums.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static constexpr std::int64_t kUnit = 10 * 60;  // the chronicle's unit of time, in seconds
static constexpr auto kDone = static_cast<std::int32_t>(EnumMissionState::MissionCompleted);

static ObjID MissionOf(std::int64_t step) {  // a mission has the number of its step
    return {EnumCategory::WorldMission, step};
}

answer::INFO_CHRONICLE Chronicle::Info() const {
    return {.StartTime = m_start, .TimePer = kUnit, .JoinTime = m_joined};
}
std::vector<answer::INFO_CHRONICLE_STEP> Chronicle::Steps() {
    std::vector<answer::INFO_CHRONICLE_STEP> steps;
    for (const SampleRow& row : SampleRows("COMMON_CHRONICLE_INFO", "[TABLENEW]")) {
        steps.push_back(
            {.KIND = row.Number("KIND"), .BeginTimeSec = row.Number("BeginTime"), .EndTimeSec = row.Number("EndTime")});
    }
    return steps;
}
std::vector<answer::INFO_WORLD_MISSION> Chronicle::Missions(std::int64_t now) const {
    std::vector<answer::INFO_WORLD_MISSION> missions;
    for (const auto& step : Steps()) {
        const auto row = SampleRowOf("COMMON_WORLD_MISSION_INFO", "[TABLE]", {{"KIND", step.KIND}});
        // Below 0 the step still lies ahead, and its mission isn't listed.
        const std::int64_t passed = now - m_start - step.BeginTimeSec;
        if (!row || passed < 0) continue;
        // The other players finish a mission without him in nine tenths of its time.
        const std::int64_t wanted = row->Number("Count"), time = (step.EndTimeSec - step.BeginTimeSec) * 9 / 10;
        const auto own = m_beaten.find(step.KIND);
        // With 1000 wanted in a step of 2400 seconds, time is 2160. After 1080 seconds the others
        // have beaten 500, and 20 of the player's own make 520. The outer min keeps his share from
        // passing the goal.
        const std::int64_t beaten =
            std::min(wanted, wanted * std::min(passed, time) / time + (own == m_beaten.end() ? 0 : own->second));
        missions.push_back(
            {.WorldMissionID = MissionOf(step.KIND),
             .State = beaten < wanted ? static_cast<std::int32_t>(EnumMissionState::MissionProcessing) : kDone,
             .CurrValue = beaten,
             .MaxValue = wanted});
    }
    return missions;
}
std::vector<answer::INFO_WORLD_MISSION_HISTORY> Chronicle::Taken() const {
    std::vector<answer::INFO_WORLD_MISSION_HISTORY> taken;
    for (const std::int64_t step : m_taken) taken.push_back({.WorldMissionID = MissionOf(step), .State = 1});
    return taken;
}
void Chronicle::Beat(int monsters, std::int64_t now) {
    for (const auto& step : Steps()) {
        const std::int64_t time = now - m_start;
        // Both ends belong to the step, so monsters beaten in a second that two steps share count
        // for both.
        if (step.BeginTimeSec <= time && time <= step.EndTimeSec) m_beaten[step.KIND] += monsters;
    }
}
bool Chronicle::GoOn(std::int64_t now) {
    const auto done =
        std::ranges::count(Missions(now), kDone, [](const auto& mission) { return std::int32_t{mission.State}; });
    // The new count replaces the old one in any case, so a completed mission is reported only
    // once.
    return std::exchange(m_done, done) < done;
}
std::vector<ObjID> Chronicle::Reward(std::int64_t wanted, std::int64_t now) {
    for (const auto& step : Steps()) {
        const std::int64_t end = m_start + step.EndTimeSec;
        const auto row = SampleRowOf("COMMON_WORLD_MISSION_INFO", "[TABLE]", {{"KIND", step.KIND}});
        // The step must have ended before now, but not before the player joined. No count is
        // needed here, because time alone fills each mission before its step ends.
        if (step.KIND != wanted || end >= now || end < m_joined || !row) continue;
        // The insertion fails the second time, so a step pays once.
        return m_taken.insert(wanted).second ? row->Things("Rewards") : std::vector<ObjID>();
    }
    return {};
}

}  // namespace peer

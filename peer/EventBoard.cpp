/*
 * Shows one event with its missions and pays each reward into the player's bag once. Flags on the
 * board record what was taken, and both Reward methods set them, so later calls of Event and
 * Missions show it.
 */
#include "EventBoard.h"

#include <chrono>
#include <utility>

#include "Bag.h"
#include "core/Enums.h"
#include "net/proto/INFO_OBJID.h"

namespace peer {

using namespace game;

static constexpr ObjID kEvent(EnumCategory::Schedule, 1, 1);
// Index 0 stands for mission 101 and index 1 for 102.
static ObjID MissionID(std::size_t index) {
    constexpr int kFirst = 101;  // in the client's tables
    return ObjID(EnumCategory::Mission, kFirst + index);
}

// The event ends seven days after the board was made.
EventBoard::EventBoard()
    : m_end(std::chrono::system_clock::to_time_t(std::chrono::system_clock::now() + std::chrono::hours(7 * 24))) {}

answer::INFO_SCHEDULE EventBoard::Event() const {
    return {.ScheduleObjID = kEvent,
            .State = static_cast<std::int8_t>(EnumScheduleState::ScheduleProcessing),
            .EndTime = m_end,
            .FinalReward = m_isBoxTaken};
}
std::vector<answer::INFO_MISSION> EventBoard::Missions() const {
    std::vector<answer::INFO_MISSION> missions;
    for (std::size_t i = 0; i < m_isTaken.size(); ++i) {
        // A mission whose reward wasn't taken is shown as completed, never as still running.
        const auto state = m_isTaken[i] ? EnumMissionState::MissionFinished : EnumMissionState::MissionCompleted;
        missions.push_back({.MissionObjID = MissionID(i), .State = static_cast<std::int8_t>(state), .CurrValue = 1});
    }
    return missions;
}
std::optional<answer::GS_MISSION_REWARD_ACK> EventBoard::Reward(const proto::GS_MISSION_REWARD_REQ& asked, Bag& bag) {
    bool isOurs = false;
    for (const auto& mission : asked.Mission()) {
        for (std::size_t i = 0; i < m_isTaken.size(); ++i) {
            if (ObjID(mission).KIND() != MissionID(i).KIND()) continue;
            isOurs = true;
            // The exchange pays only the first time. A repeated request is still answered, with
            // the oil unchanged.
            if (!std::exchange(m_isTaken[i], true)) bag.AddOil(100);
        }
    }
    // A request that names none of these missions has changed nothing.
    if (!isOurs) return {};
    return answer::GS_MISSION_REWARD_ACK{.Missions = Missions(), .Asset = {bag.Oil()}};
}
std::optional<answer::GS_MISSION_EVENT_FINAL_REWARD_ACK> EventBoard::Reward(
    const proto::GS_MISSION_EVENT_FINAL_REWARD_REQ& asked, Bag& bag) {
    if (ObjID(asked.ObjID()) != kEvent) return {};
    if (!std::exchange(m_isBoxTaken, true)) bag.AddOil(500);
    return answer::GS_MISSION_EVENT_FINAL_REWARD_ACK{.Schedule = {Event()}, .Assets = {bag.Oil()}};
}

}  // namespace peer

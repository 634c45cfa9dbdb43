/*
 * Gives a player one reward a day and keeps the choices of the running series of seven. Run()
 * turns m_chosen and m_attended into what the client is shown, and Reward() changes them and sends
 * the new view along.
 */
#include "peer/events/Attendance.h"

#include <algorithm>

#include "peer/Clock.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static constexpr int kAttendance = 1, kLastDay = 7;

answer::INFO_ATTENDANCE Attendance::Run() const {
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
std::optional<answer::GS_COMMANDER_ATTENDANCE_REWARD_ACK> Attendance::Reward(
    const proto::GS_COMMANDER_ATTENDANCE_REWARD_REQ& asked, std::int64_t now, const Inventory::Giver& give) {
    // Whole days since 1970 are compared, so the next reward opens at midnight UTC and not 24
    // hours after the last one.
    const bool isNewDay = now / kDaySeconds != m_attended / kDaySeconds;
    // A full series stays visible until the next day. It must be emptied before the step is
    // checked, or step 1 would be refused.
    if (m_chosen.size() == kLastDay && isNewDay) m_chosen.clear();
    if (!isNewDay || asked.CurStep() != static_cast<int>(m_chosen.size()) + 1) return {};
    m_attended = now;
    m_chosen.push_back(asked.RewardIndex());
    const auto day =
        SampleRowOf("COMMON_ATTENDANCE_INFO", "[ATTENDANCE]", {{"KIND", kAttendance}, {"Step", asked.CurStep()}});
    const auto choice = day ? day->Things("Rewards") : std::vector<ObjID>();
    // The day's first reward names the selection, and the index picks from it; an index of 0 is
    // read as 1.
    const auto row = choice.empty() ? nullptr
                                    : SampleRowOf("COMMON_SELECTREWARD_INFO", "[TABLE]",
                                                  {{"KIND", static_cast<std::int64_t>(choice[0].KIND())},
                                                   {"Index", std::max(asked.RewardIndex(), 1)}});
    if (row) give(row->Things("Properties"));
    return answer::GS_COMMANDER_ATTENDANCE_REWARD_ACK{
        .KIND = kAttendance, .RewardStep = asked.CurStep(), .Attendance = {Run()}};
}

}  // namespace peer

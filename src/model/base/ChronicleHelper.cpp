/*
 * Turns the chronicle's start time and the steps from ChronicleStepContainer into answers about
 * what is running, open or ready for a reward. Nearly all of them rest on IsLocked and IsOver,
 * which compare whole units of ChronicleTimePer seconds, not exact times. Contents name a first
 * and a last step, and their limits follow from the state of these two. The reward check adds the
 * player's missions, their history and the guild membership to the state of the step.
 */
#include "model/base/ChronicleHelper.h"

#include <algorithm>
#include <cmath>

#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CHRONICLE_INFO.h"
#include "model/User.h"
#include "model/base/ChronicleStepContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/missions/WorldMissionContainer.h"
#include "model/missions/WorldMissionHistoryContainer.h"

namespace game {

using Step = Ptr<const ChronicleStepObj>;

static Step StepOf(std::uint64_t kind) {
    return User::ChronicleStepContainer().GetData(kind);
}

DateTime ChronicleHelper::GetChronicleStartTime() {
    return Util::ConvertUTCSecondsToDateTime(User::Instance().ChronicleStartTime);
}
DateTime ChronicleHelper::AddSecFromChronicleStartTime(std::int64_t seconds) {
    return GetChronicleStartTime() + std::chrono::seconds(seconds);
}

std::int32_t ChronicleHelper::ConvertSecToTimeCount(std::int64_t seconds) {
    const std::int64_t unit = User::Instance().ChronicleTimePer;
    // A unit of 0 would divide by zero. Every time then counts as unit 0, so once the chronicle
    // has started no step is locked and none is over.
    if (unit == 0) return 0;
    if (seconds >= 0) return static_cast<std::int32_t>(seconds / unit);
    // Integer division rounds toward zero, but times before the start must round down. With a unit
    // of 100, -150 seconds belong to unit -2, where the division would give -1.
    return static_cast<std::int32_t>(std::floor(static_cast<float>(seconds) / static_cast<float>(unit)));
}
std::int32_t ChronicleHelper::GetChronicleTimeCount() {
    const TimeSpan passed = RealTimer::UtcNow() - GetChronicleStartTime();
    // The sign is tested before dividing, because half a second before the start would otherwise
    // round to 0 and count as the first unit.
    return passed < 0ms ? -1 : ConvertSecToTimeCount(passed / 1s);
}

// A step begins with the unit that contains BeginTimeSec. With a unit of 100 and a begin at 250,
// it is unlocked from second 200 on.
static bool IsLocked(const ChronicleStepObj& step) {
    return ChronicleHelper::GetChronicleTimeCount() < ChronicleHelper::ConvertSecToTimeCount(step.BeginTimeSec);
}
// The unit that contains EndTimeSec still belongs to the step. With a unit of 100 and an end at
// 500, the step is over from second 600 on.
static bool IsOver(const ChronicleStepObj& step) {
    return ChronicleHelper::ConvertSecToTimeCount(step.EndTimeSec) < ChronicleHelper::GetChronicleTimeCount();
}
bool ChronicleHelper::IsChroniclePeriod(std::uint64_t startKIND, std::uint64_t endKIND) {
    const Step start = StepOf(startKIND), end = StepOf(endKIND);
    // With the same kind for start and end, this asks whether that single step is running.
    return start && end && !IsLocked(*start) && !IsOver(*end);
}
bool ChronicleHelper::IsLockedChronicleStep(std::uint64_t kind) {
    const Step step = StepOf(kind);
    return step && IsLocked(*step);
}
bool ChronicleHelper::IsFinshedChronicleStep(std::uint64_t kind) {
    const Step step = StepOf(kind);
    return step && IsOver(*step);
}

ChronicleHelper::Verified ChronicleHelper::VerifyRequirement(EnumChronicleCategory category, std::int64_t value) {
    const auto* const content =
        COMMON_CHRONICLE_INFO::Instance().GetCHRONICLECONTENTS(static_cast<std::int64_t>(category), value);
    return content ? VerifyRequirement(*content) : Verified();
}
ChronicleHelper::Verified ChronicleHelper::VerifyRequirement(const Content& content) {
    const Step start = StepOf(content.ChronicleStartKIND), end = StepOf(content.ChronicleEndKIND);
    // A content whose first or last step is unknown counts as open. If the first step ends in unit
    // 5 and the last in unit 9, the content is open from unit 6 through unit 9.
    if (!start || !end || (IsOver(*start) && !IsOver(*end))) return {};
    const ChronicleRow* const row = start->qdt();
    // A closed content can come without a reason when a text or the row is missing, so callers
    // have to test `open`, not whether `why` is empty.
    if (!row || content.TextKeyLocked.empty() || row->Text_Title.empty()) return {false, {}};
    return {false, Util::TextFormat(content.TextKeyLocked, Util::Text(row->Text_Title))};
}

ChronicleHelper::MaxValue ChronicleHelper::TryGetMaxValue(EnumChronicleCategory category) {
    const auto& table = COMMON_CHRONICLE_INFO::Instance();
    MaxValue max;
    for (const Content& content : table.GetContainerCHRONICLECONTENTS(static_cast<std::int64_t>(category))) {
        if (!VerifyRequirement(content).open) continue;
        // The KIND of a row in this table is itself the value that the row opens, such as a level
        // or a count.
        max = {true, std::max(max.value, content.KIND)};
    }
    // Guilds of the first servers had more members from the beginning.
    if (category == EnumChronicleCategory::GuildMemberCount &&
        User::Instance().ChronicleStartTime < table.SPECIFIC_GUILDMEMBER_COUNT_SERVERTIME) {
        // The constant is a lower bound, not a bonus: a constant of 80 lifts 60 to 80 but leaves
        // 100 as it is.
        max.value = std::max<std::int64_t>(max.value, table.SPECIFIC_GUILDMEMBER_COUNT);
    }
    return max;
}

std::optional<DateTime> ChronicleHelper::TryGetChronicleContentEndTime(EnumChronicleCategory category,
                                                                       std::int64_t kind) {
    const auto& table = COMMON_CHRONICLE_INFO::Instance();
    const Content* const content = table.GetCHRONICLECONTENTS(static_cast<std::int64_t>(category), kind);
    const ChronicleRow* const row = content ? table.GetTABLENEW(content->ChronicleEndKIND) : nullptr;
    // The end is given only for a last step that the table allows to be shown and that the server
    // has sent. It is the exact second, whereas VerifyRequirement goes by whole units.
    const Step step = row && row->ShowUI ? StepOf(row->KIND) : nullptr;
    if (!step) return {};
    return AddSecFromChronicleStartTime(step->EndTimeSec);
}

// Collects the reasons as bits, so several can apply at once: a running step with an uncompleted
// mission gives 2 + 32 = 34. It returns early only where the remaining checks need an object that
// doesn't exist.
std::uint32_t ChronicleHelper::GetFailedRewardReason(std::uint64_t kind) {
    const Step step = StepOf(kind);
    if (!step) return INVALID_CHRONICLE;
    std::uint32_t reasons = NONE;
    if (IsLocked(*step)) {
        reasons |= CHRONICLE_LOCKED;
    } else if (!IsOver(*step)) {
        reasons |= CHRONICLE_PROCESSING;
    }
    const User& user = User::Instance();
    // A player who joined the chronicle after the step had ended can't claim its reward.
    if (user.ChronicleStartTime + step->EndTimeSec < user.UserChronicleJoinTime) reasons |= USER_CHRONICLE_JOINTIME;

    const auto mission = User::WorldMissionContainer().SeekAll(kind);
    if (!mission) return reasons | INVALID_WORLD_MISSION;
    if (!mission->IsCompleted()) reasons |= WORLD_MISSION_FAILED;
    if (!mission->QDTExistReward()) reasons |= MISSION_REWARD_NOT_EXIST;
    const auto history = User::WorldMissionHistoryContainer().GetData(mission->MyObjID);
    // No history entry means that the reward hasn't been taken.
    if (history && history->IsRewarded()) reasons |= ALREADY_REWARDED;
    // The checks below concern the guild only, so missions with another kind of owner are done
    // here.
    if (mission->OwnerID().Category() != EnumCategory::Guild) return reasons;
    if (user.GuildID.IsEmpty()) return reasons | GUILD_CHRONICLE_NO_GUILD;
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    // Without a member record the join time can't be compared, and no reason is added for it.
    if (mission->RequireType == WorldMissionObj::EnumMissionRequireType::CHRONICLE && me &&
        AddSecFromChronicleStartTime(step->EndTimeSec) < Util::ConvertUTCSecondsToDateTime(me->MemberJoinTime)) {
        reasons |= GUILD_CHRONICLE_PREV_JOIN;
    }
    return reasons;
}
int ChronicleHelper::GetRemainChronicleRewardCount() {
    int count = 0;
    for (const auto& [kind, step] : User::ChronicleStepContainer().Repository()) {
        // One set flag is enough to leave a step out, so locked, running and already rewarded
        // steps don't count.
        if (GetFailedRewardReason(kind) == NONE) ++count;
    }
    return count;
}

}  // namespace game

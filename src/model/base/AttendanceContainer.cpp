/*
 * Tracks the runs of daily rewards and decides which of them to show, and at which day. The
 * methods that open windows turn active runs into AttendanceToShow entries, mostly through
 * NextStep, and pass them to Show, which queues them as a single job. TypesToShow holds back the
 * new mark and the windows opened by OpenAttendances and OpenAttendances_Reward until the forced
 * tutorials are done. As records arrive, the step before and after is compared to report progress
 * to listeners.
 */
#include "model/base/AttendanceContainer.h"

#include "core/Windows.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/RealTimer.h"
#include "core/time/TimeCheck.h"
#include "data/tables/COMMON_ATTENDANCE_INFO.h"
#include "events/jobs/RewardJobs.h"
#include "model/User.h"
#include "model/missions/TutorialContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_ATTENDANCE.h"
#include "platform/shop/PaymentManager.h"

namespace game {
template class TDefaultObjContainer<AttendanceContainer, ObjID, AttendanceObj, DATA_BASE_INFO_ATTENDANCE>;

void AttendanceObj::SetData(const proto::INFO_ATTENDANCE& record) {
    Take(Sequence, record.Sequence());
    Take(CurrStep, record.CurrStep());
    Take(Season, record.Season());
    // The record's AttendanceKIND becomes the type, while its KIND identifies the run in
    // ExportObjID. The two must not be mixed up.
    Take(AttendanceTYPE, record.AttendanceKIND());
    Take(RewardTime, record.RewardTime());
    Take(Activated, record.Activated());
    // The days are replaced as a whole, because appending to those of an earlier record would
    // duplicate them.
    AttendanceProperties.clear();
    for (const auto& day : record.AttendRewards()) {
        AttendanceProperties.push_back({day.Step(), day.Type(), day.Sequence(), day.Completed(), day.PremiumReward()});
    }
}
bool AttendanceObj::IsReceivedToday() const {
    // RewardTime is in seconds and the timer takes milliseconds. A run never rewarded has 0, which
    // is a day in 1970 and so not today.
    return Util::IsToday(RealTimer::ToUtcTimeFrom(RewardTime * 1000));
}

// Once today's reward is taken, no day is Today. Otherwise it is the day after CurrStep, wrapping
// after the seventh: 0 gives 1, 3 gives 4, and 7 gives 7 % 7 + 1 = 1, so a finished run shows its
// other days as Later again.
DayState StateOf(const AttendanceObj& run, int day) {
    if (run.IsReceivedToday()) return day <= run.CurrStep ? DayState::Taken : DayState::Later;
    const int today = run.CurrStep % AttendanceObj::kLastDay + 1;
    return day < today ? DayState::Taken : day == today ? DayState::Today : DayState::Later;
}

static ObjID IDOf(std::int64_t kind) {
    return ObjID(EnumCategory::Attendance, kind);
}
ObjID AttendanceContainer::ExportObjID(const proto::INFO_ATTENDANCE& record) {
    return IDOf(record.KIND());
}
Ptr<const AttendanceObj> AttendanceContainer::GetData(std::int64_t kind) const {
    return GetData(IDOf(kind));
}
int AttendanceContainer::GetAttendanceMaxStep(std::int32_t type) {
    return static_cast<int>(COMMON_ATTENDANCE_INFO::Instance().GetCollectATTENDANCE(type).size());
}
Ptr<const AttendanceObj> AttendanceContainer::GetActivateAttendance(std::int32_t type) const {
    return Find([&](const AttendanceObj& run) {
        // The comparison includes the last step, so a run of seven days that stands at 7 is still
        // found and NextStep can begin it anew.
        return run.AttendanceTYPE == type && run.Activated && run.CurrStep <= GetAttendanceMaxStep(type);
    });
}

// How many types of runs there are: the table's first kind has a row for each. 0 until all forced tutorials are done.
static std::int32_t TypesToShow() {
    if (!User::TutorialContainer().IsCompleteAllForcedTutorial()) return 0;
    return static_cast<std::int32_t>(COMMON_ATTENDANCE_INFO::Instance().GetCollectTABLE(1).size());
}
static bool IsWaiting() {
    return SubSequentJobManager::Waiting<SubSequentJob_Attendance>() != nullptr;
}
static void Show(std::vector<AttendanceToShow> runs) {
    // Only one job waits at a time. Runs passed while one is waiting are dropped, not added to it.
    if (!runs.empty() && !IsWaiting()) SubSequentJobManager::Push(SubSequentJob_Attendance{std::move(runs)});
}

// Before the last day this is just the following step. After it, the step returns to 1 and the
// type is chosen anew by castle level: a requirement from 5 to 10 matches castle 7. If several
// rows match, the last one wins, and without a castle or a match the old type stays.
AttendanceToShow AttendanceContainer::NextStep(const AttendanceObj& run) {
    AttendanceToShow next{run.KIND(), run.AttendanceTYPE, run.CurrStep + 1};
    if (run.CurrStep != AttendanceObj::kLastDay) return next;
    next.Step = 1;
    const auto castle = User::CastleLevel();
    for (const auto& row : COMMON_ATTENDANCE_INFO::Instance().GetTABLE()) {
        if (castle == 0 || row.Requirements.size() < 2) continue;
        const ObjID& levels = row.Requirements[1];
        if (levels.Value1() <= castle && castle <= levels.Value2()) next.AttendanceTYPE = row.AttendanceKIND;
    }
    return next;
}

bool AttendanceContainer::HasNewMark() const {
    const std::int32_t types = TypesToShow();
    // The test of types > 0 is needed because the loop includes type 0, which would otherwise be
    // tried before the tutorials are done.
    for (std::int32_t type = 0; types > 0 && type <= types; ++type) {
        const auto run = GetActivateAttendance(type);
        if (run && !run->IsReceivedToday()) return true;
    }
    return false;
}

bool AttendanceContainer::OpenAttendances() const {
    const std::int32_t types = TypesToShow();
    if (types == 0) return false;
    std::vector<AttendanceToShow> runs;
    for (std::int32_t type = 0; type <= types; ++type) {
        const auto run = GetActivateAttendance(type);
        if (!run) continue;
        // A run already rewarded today shows the day just taken, and others show the day that can
        // be taken now.
        runs.push_back(run->IsReceivedToday()
                           ? AttendanceToShow{run->KIND(), run->AttendanceTYPE, std::max(run->CurrStep, 1)}
                           : NextStep(*run));
    }
    // With no active run, the known runs are shown from their first day, with the type taken from
    // the table row of their kind and sequence.
    if (runs.empty()) {
        for (const auto& [id, run] : Repository()) {
            const auto* const row = COMMON_ATTENDANCE_INFO::Instance().GetTABLE(run->KIND(), run->Sequence);
            if (row && row->AttendanceKIND < types) runs.push_back({run->KIND(), row->AttendanceKIND, 1});
        }
    }
    if (runs.empty()) return false;
    // This must come before Show, which pushes the very job that IsWaiting looks for. The result
    // is true even if a job was already waiting.
    if (!IsWaiting()) PaymentManager::RequestShortcutBannerInfo();
    Show(std::move(runs));
    return true;
}

void AttendanceContainer::OpenAttendances_Reward() const {
    const std::int32_t types = TypesToShow();
    if (types == 0 || Windows::IsOpen("GUI_EventWeekPopup")) return;
    std::vector<AttendanceToShow> runs;
    // Runs are queued from the highest type down, the reverse of OpenAttendances.
    for (std::int32_t type = types; type >= 0; --type) {
        const auto run = GetActivateAttendance(type);
        if (run && !run->IsReceivedToday()) runs.push_back(NextStep(*run));
    }
    Show(std::move(runs));
}

void AttendanceContainer::RefreshAttendance_GM(std::int32_t type) const {
    if (const auto run = GetActivateAttendance(type)) Show({NextStep(*run)});
}

void AttendanceContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_ATTENDANCE*) {
    const auto run = GetData(id);
    m_lastStep = run ? run->CurrStep : 0;
}
void AttendanceContainer::OnPostProcessData(eObjContainerProcess result, const ObjID&, const Ptr<AttendanceObj>& run,
                                            DATA_BASE_INFO_ATTENDANCE* event) {
    if (!event || result == eObjContainerProcess::PostFailed) return;
    // Any difference counts, so a restart from 7 to 1 is reported too, while a repeated record
    // with the same step adds nothing.
    if (run->CurrStep != m_lastStep) event->ChangedSteps[run->AttendanceTYPE] = run->CurrStep;
}

}  // namespace game

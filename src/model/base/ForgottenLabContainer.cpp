/*
 * Keeps the laboratory stages with their grades and scores, and beside them the state of the
 * season and its day, which SetBuildingInfo fills from the building's record. A stage's record
 * goes through SetData, between two hooks that share m_lastGrade: the first notes the old grade
 * and the second compares it with the new one to detect a first clear. The getters derive totals
 * and claims from this state on demand, so nothing else has to be kept in step.
 */
#include "model/base/ForgottenLabContainer.h"

#include <algorithm>
#include <tuple>

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_BUILDING.h"
#include "net/proto/INFO_FORGOTTENLAB.h"

namespace game {
template class TDefaultObjContainer<ForgottenLabContainer, ObjID, ForgottenLabObj, DATA_BASE_INFO_FORGOTTENLAB>;

void ForgottenLabObj::SetData(const proto::INFO_FORGOTTENLAB& record) {
    Take(ClearGrade, record.ClearGrade());
    Take(ClearTime, record.ClearTime());
    RewardState = static_cast<EnumForgottenRewardState>(record.RewardState());
    Take(ClearScore, record.ClearScore());
}

static ObjID IDOf(std::uint64_t kind) {
    return ObjID(EnumCategory::ForgottenLab, kind);
}
ObjID ForgottenLabContainer::ExportObjID(const proto::INFO_FORGOTTENLAB& record) {
    return IDOf(record.KIND());
}
void ForgottenLabContainer::SetBuildingInfo(const proto::INFO_BUILDING_DESC_FORGOTTENLAB& info) {
    game::Take(SEASON_ENDTIME, info.SeasonEndTime());
    game::Take(FieldTaskID, info.FieldTaskID());
    game::Take(LastDailyResetTime, info.LastDailyResetTime());
    game::Take(NextDailyResetTime, info.NextDailyResetTime());
    game::Take(DailyRewardScore, info.DailyRewardScore());
    game::Take(DailyReceiveTime, info.DailyReceiveTime());
    game::Take(PointRewardReceiveKinds, info.ReceivePointRewards());
}

Ptr<const ForgottenLabObj> ForgottenLabContainer::GetData(std::uint64_t kind) const {
    return GetData(IDOf(kind));
}
int ForgottenLabContainer::GetTotalScore() const {
    int total = 0;
    for (const auto& [id, stage] : Repository()) total += stage->ClearScore;
    return total;
}
// Ties in score go to the lower KIND, because the pairs compare the score first. With scores 40,
// 25 and 25 for kinds 1, 2 and 3, the result is kind 2, whatever the order of the repository.
Ptr<const ForgottenLabObj> ForgottenLabContainer::GetLowPointClearStage() const {
    const auto order = [](const ForgottenLabObj& stage) { return std::pair(stage.ClearScore, stage.KIND()); };
    Ptr<const ForgottenLabObj> lowest;
    for (const auto& [id, stage] : Repository()) {
        if (stage->ClearScore >= COMMON_FORGOTTENLABORATORY_INFO::STAGE_SCORE_MAX) continue;
        if (!lowest || order(*stage) < order(*lowest)) lowest = stage;
    }
    return lowest;
}
bool ForgottenLabContainer::AlreadyReceiveDailyReward() const {
    // Of the next day, the server only tells when it is asked.
    return LastDailyResetTime <= DailyReceiveTime && DailyReceiveTime < NextDailyResetTime &&
           !RealTimer::IsPastTime(NextDailyResetTime * 1000);
}
bool ForgottenLabContainer::AlreadyReceivePointReward(std::int64_t kind) const {
    return std::ranges::find(PointRewardReceiveKinds, kind) != PointRewardReceiveKinds.end();
}

void ForgottenLabContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_FORGOTTENLAB*) {
    const auto stage = GetData(id);
    // A stage without a record counts as grade 0, the same as one that is known but not cleared.
    // This has to be read before the new record overwrites ClearGrade.
    m_lastGrade = stage ? stage->ClearGrade : 0;
}
void ForgottenLabContainer::OnPostProcessData(eObjContainerProcess result, const ObjID&,
                                              const Ptr<ForgottenLabObj>& stage, DATA_BASE_INFO_FORGOTTENLAB* event) {
    if (!event || result == eObjContainerProcess::PostFailed) return;
    // An improvement from grade 1 to 3 leaves Kind untouched; a step from 0 to any positive grade
    // sets it.
    if (m_lastGrade == 0 && stage->ClearGrade > 0) event->Kind = static_cast<std::int64_t>(stage->KIND());
}

}  // namespace game

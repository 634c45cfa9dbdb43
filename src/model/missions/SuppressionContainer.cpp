/*
 * Stores how well stages were cleared and derives stars, progress and reward states from that. A
 * stage without a record counts as grade 0, and the sums of earned stars and the tests for a first
 * battle rely on this through GetStageClearGrade. To detect a first clear, OnPreProcessData must
 * note the old grade before SetData overwrites it; OnPostProcessData then compares it with the new
 * one.
 */
#include "model/missions/SuppressionContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_SUPPRESSION.h"

namespace game {
template class TDefaultObjContainer<SuppressionContainer, ObjID, SuppressionObj, DATA_BASE_INFO_SUPPRESSION_CLEAR>;

static constexpr std::int64_t kStars = 3;

void SuppressionObj::SetData(const proto::INFO_SUPPRESSION_CLEAR& record) {
    Take(ClearGrade, record.ClearGrade());
    Take(ClearTime, record.ClearTime());
    Take(ClearCount, record.ClearCount());
    // A record without heroes leaves the stored heroes and their leader as they were, so the two
    // stay together.
    if (record.HeroList().empty()) return;
    Take(HeroList, record.HeroList());
    Take(HeroLeader, record.HeroLeader());
}

ObjID SuppressionContainer::ExportObjID(const proto::INFO_SUPPRESSION_CLEAR& record) {
    return ObjID(EnumCategory::ExploreBattle, record.KIND());
}
void SuppressionContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_SUPPRESSION_CLEAR*) {
    const auto known = GetData(id);
    // Holds the grade of one stage at a time, so it is valid only until the next record is
    // processed.
    m_gradeBefore = known ? known->ClearGrade : 0;
}
void SuppressionContainer::OnPostProcessData(eObjContainerProcess result, const ObjID&,
                                             const Ptr<SuppressionObj>& stage,
                                             DATA_BASE_INFO_SUPPRESSION_CLEAR* event) {
    // Going from 0 to 2 stars is a first clear; going from 2 to 3 isn't. A stage stored with grade
    // 0 can still have its first clear later.
    const bool isFirst = result == eObjContainerProcess::PostUpserted && m_gradeBefore == 0 && stage->ClearGrade > 0;
    if (event && isFirst) event->Kind = stage->KIND();
}
void SuppressionContainer::InsertClearPointStep(std::int32_t step) {
    // A step that is reported twice is kept once.
    if (std::ranges::find(m_clearPointSteps, step) == m_clearPointSteps.end()) m_clearPointSteps.push_back(step);
}

Ptr<const SuppressionObj> SuppressionContainer::GetData(std::int64_t stageKind) const {
    return GetData(ObjID(EnumCategory::ExploreBattle, stageKind));
}
std::int64_t SuppressionContainer::GetStageClearGrade(std::int64_t stageKind) const {
    const auto stage = GetData(stageKind);
    return stage ? stage->ClearGrade : 0;
}
bool SuppressionContainer::IsExploreTutorialBattle(std::int64_t stageKind) const {
    const auto* const row = COMMON_EXPLOREBATTLE_INFO::Instance().GetSTAGE(stageKind);
    return row && row->Type == EnumExploreBattleType::Tutorial && IsFirstBattleStage(stageKind);
}

std::int64_t SuppressionContainer::GetChapterMaxGrade(EnumExploreBattleType type, std::int64_t chapter) {
    return kStars *
           static_cast<std::int64_t>(COMMON_EXPLOREBATTLE_INFO::Instance().GetStageListofChapter(type, chapter).size());
}
std::int64_t SuppressionContainer::GetChapterClearGrade(EnumExploreBattleType type, std::int64_t chapter) const {
    std::int64_t stars = 0;
    for (const auto& stage : COMMON_EXPLOREBATTLE_INFO::Instance().GetStageListofChapter(type, chapter)) {
        stars += GetStageClearGrade(stage.KIND);
    }
    return stars;
}
bool SuppressionContainer::IsClearChater(EnumExploreBattleType type, std::int64_t chapter) const {
    const auto stages = COMMON_EXPLOREBATTLE_INFO::Instance().GetStageListofChapter(type, chapter);
    // True also for a chapter that has no stages in the table.
    return std::all_of(stages.begin(), stages.end(),
                       [&](const auto& stage) { return GetStageClearGrade(stage.KIND) != 0; });
}

// Both overall totals go through this filter, so the stars earned and the stars possible are
// counted over the same stages.
template <class Step>
static void ForEachStage(const Step& step) {
    for (const auto& stage : COMMON_EXPLOREBATTLE_INFO::Instance().GetSTAGE()) {
        if (stage.Type == EnumExploreBattleType::Suppression) step(stage.KIND);
    }
}
std::int64_t SuppressionContainer::GetAllStageMaxGrade() {
    std::int64_t stars = 0;
    ForEachStage([&](std::int64_t) { stars += kStars; });
    return stars;
}
std::int64_t SuppressionContainer::GetAllStageClearGrade() const {
    std::int64_t stars = 0;
    ForEachStage([&](std::int64_t kind) { stars += GetStageClearGrade(kind); });
    return stars;
}
RewardStateType SuppressionContainer::GetPointRewardState(std::int32_t pointRewardKind) const {
    const auto* const row = COMMON_EXPLOREBATTLE_INFO::Instance().GetCLEARPOINTREWARD(pointRewardKind);
    if (!row) return RewardStateType::NONE;
    const bool isTaken = std::ranges::find(m_clearPointSteps, pointRewardKind) != m_clearPointSteps.end();
    // This must come before the comparison of points, or a reward already taken would show as
    // RewardComplete again. Kinds below 1 don't count as taken.
    if (isTaken && pointRewardKind > 0) return RewardStateType::RewardFinished;
    return GetAllStageClearGrade() >= row->Point ? RewardStateType::RewardComplete : RewardStateType::RewardProcessing;
}
std::int64_t SuppressionContainer::GetCurrentProgressStage() const {
    // The start value is also the answer when nothing is left to clear, so stage kinds must stay
    // below it to be found. The lowest kind wins whatever the table's order: with 105 and 103
    // uncleared, the result is 103.
    std::int64_t first = 10'000;
    ForEachStage([&](std::int64_t kind) {
        if (kind < first && IsFirstBattleStage(kind)) first = kind;
    });
    return first;
}

}  // namespace game

/*
 * Answers questions about chapters, stages and current events straight from the rows, with a fixed
 * result where a stage is unknown.
 */
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"

#include "core/time/RealTimer.h"

namespace game {

std::int64_t COMMON_EXPLOREBATTLE_INFO::GetFisrtStageOfChapter(EnumExploreBattleType Type, std::int64_t chapter) const {
    const tagSTAGE* const stage = GetStageListofChapter(Type, chapter).First();
    return stage ? stage->KIND : -1;
}
bool COMMON_EXPLOREBATTLE_INFO::GetNextCHAPTER(EnumExploreBattleType Type, std::int64_t chapter) const {
    // Only the very next number is tried: after chapter 3, a missing chapter 4 means false even if
    // chapter 5 has stages.
    return !GetStageListofChapter(Type, chapter + 1).empty();
}

EnumExploreBattleType COMMON_EXPLOREBATTLE_INFO::GetExploreBattleType(std::int64_t stageKind) const {
    const tagSTAGE* const stage = GetSTAGE(stageKind);
    return stage ? stage->Type : EnumExploreBattleType::None;
}
std::int64_t COMMON_EXPLOREBATTLE_INFO::GetStageByExploreKind(std::int64_t stageKind) const {
    const tagSTAGE* const stage = GetSTAGE(stageKind);
    return stage ? stage->Stage : 0;
}

std::vector<const COMMON_EXPLOREBATTLE_INFO::tagEVENT*> COMMON_EXPLOREBATTLE_INFO::GetProgressEventList() const {
    const DateTime now = RealTimer::UtcNow();
    std::vector<const tagEVENT*> events;
    for (const tagEVENT& event : GetEVENT()) {
        const auto& period = event.periodSchedule;
        // The start is excluded and the end included: from 10:00 to 12:00, an event is off at
        // exactly 10:00 and on at exactly 12:00. Without a period it is never on.
        if (period && period->Start < now && now <= period->End) events.push_back(&event);
    }
    return events;
}

}  // namespace game

// Stages of explore battles by mode and chapter, events that open more chapters, and rewards for the stars won.
#pragma once
#include <vector>

#include "core/Enums.h"
#include "data/tables/base/COMMON_EXPLOREBATTLE_INFO.h"

namespace game {

// GetStageListofChapter returns the stages in the order of their rows, whatever their numbers.
class COMMON_EXPLOREBATTLE_INFO final : public gen::COMMON_EXPLOREBATTLE_INFO {
public:
    std::int64_t GetFisrtStageOfChapter(EnumExploreBattleType Type, std::int64_t chapter) const;  // -1: no stages
    bool GetNextCHAPTER(EnumExploreBattleType Type, std::int64_t chapter) const;                  // whether it exists

    EnumExploreBattleType GetExploreBattleType(std::int64_t stageKind) const;
    std::int64_t GetStageByExploreKind(std::int64_t stageKind) const;  // its number in the chapter; 0: unknown

    std::vector<const tagEVENT*> GetProgressEventList() const;  // events that are on now
    bool IsExistProgressEvent() const { return !GetProgressEventList().empty(); }
};

}  // namespace game

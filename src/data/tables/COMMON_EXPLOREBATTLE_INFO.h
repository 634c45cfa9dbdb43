// Stages of explore battles by mode and chapter, events that open more chapters, and rewards for the stars won.
#pragma once
#include <vector>

#include "core/Enums.h"
#include "data/tables/base/COMMON_EXPLOREBATTLE_INFO.h"

namespace game {

// The stages of a chapter stand in the order of their rows, whatever their numbers: GetStageListofChapter.
class COMMON_EXPLOREBATTLE_INFO final : public gen::COMMON_EXPLOREBATTLE_INFO {
public:
    std::int64_t GetFisrtStageOfChapter(EnumExploreBattleType Type, std::int64_t chapter) const;  // -1: it has none
    bool GetNextCHAPTER(EnumExploreBattleType Type, std::int64_t chapter) const;  // whether there is one

    EnumExploreBattleType GetExploreBattleType(std::int64_t stageKind) const;
    std::int64_t GetStageByExploreKind(std::int64_t stageKind) const;  // its number in the chapter; 0: unknown

    std::vector<const tagEVENT*> GetProgressEventList() const;  // that are on now
    bool IsExistProgressEvent() const { return !GetProgressEventList().empty(); }
};

}  // namespace game

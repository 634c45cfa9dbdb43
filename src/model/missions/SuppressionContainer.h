// The stages of the explore battle that the player has cleared.
#pragma once
#include <cstdint>

#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_SUPPRESSION_CLEAR {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SUPPRESSION_CLEAR;
    std::int64_t Kind = 0;  // of the stage that was cleared for the first time
};

class SuppressionContainer {
public:
    static bool HasStage(std::uint64_t kind);
    static int GetStageClearGrade(std::uint64_t kind);  // 0: not cleared
};

}  // namespace game

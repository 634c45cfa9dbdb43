// Treasures, and the elements of which they are made.
#pragma once
#include "data/tables/base/COMMON_TREASURE_INFO.h"

namespace game {

class COMMON_TREASURE_INFO final : public gen::COMMON_TREASURE_INFO {
public:
    static constexpr std::int64_t SKILL_ACTIVE_LEVEL = 1;  // from this level on, the treasure's skill can be used
    static constexpr std::int64_t TREASURE_ITEM_UNLOCK_LEVEL = 1;
    static constexpr std::int64_t TREASURE_ITEM_INIT_LEVEL = 1;
    static constexpr std::int64_t TREASURE_ITEM_INIT_EXP = 1;
};

}  // namespace game

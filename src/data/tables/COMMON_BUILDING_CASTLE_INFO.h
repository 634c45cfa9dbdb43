// What each level of the castle withstands, opens and shows.
#pragma once
#include <tuple>

#include "data/tables/base/COMMON_BUILDING_CASTLE_INFO.h"

namespace game {

class COMMON_BUILDING_CASTLE_INFO final : public gen::COMMON_BUILDING_CASTLE_INFO {
public:
    // The castle level that unlocks a squad slot; -1: none does. Slots count from 0.
    std::int64_t GetSquadSlotUnlockLV(std::int64_t squadSlotIndex) const {
        const tagTABLE* first = nullptr;
        for (const tagTABLE& level : GetTABLE()) {
            if (squadSlotIndex < 0 || level.SquadSlotCount <= squadSlotIndex) continue;
            if (!first || std::tie(level.SquadSlotCount, level.LV) < std::tie(first->SquadSlotCount, first->LV)) {
                first = &level;
            }
        }
        return first ? first->LV : -1;
    }
    static std::int64_t GetRecoveryPerMinute(const tagTABLE& level) {
        return level.RegenTime ? CASTLE_RECOVERY_HP * (60 / level.RegenTime) : 0;
    }
};

}  // namespace game

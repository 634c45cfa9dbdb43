// The sniper mode of the home base: the enemies, their paths, the weapons and the rewards.
#pragma once
#include "data/tables/base/COMMON_SNIPERMODE.h"

namespace game {

class COMMON_SNIPERMODE final : public gen::COMMON_SNIPERMODE {
public:
    // The first level that has this kind of enemy; 0 when none has.
    std::int64_t ConvertToMonsterLv(std::int64_t KIND) const {
        const tagENEMYTABLE* const enemy = GetENEMYTABLE(KIND);
        return enemy ? enemy->LV : 0;
    }
};

}  // namespace game

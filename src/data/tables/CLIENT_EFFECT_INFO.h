// The effects of battles, the field map and the territory, and which of them is played when.
#pragma once
#include <vector>

#include "core/EnumsFwd.h"
#include "data/tables/base/CLIENT_EFFECT_INFO.h"

namespace game {

class CLIENT_EFFECT_INFO final : public gen::CLIENT_EFFECT_INFO {
public:
    // The effects that mark a selected unit in battle. Attackers have none, since their range is shown instead.
    std::vector<const tagTABLE*> GetBattleUnitSelectEffect(EnumBattleSelectEffectType type,
                                                           EnumCategory category) const;
};

}  // namespace game

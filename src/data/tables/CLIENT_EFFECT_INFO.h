// The effects of battles, the field map and the territory, and which of them is played when.
#pragma once
#include <vector>

#include "core/EnumsFwd.h"
#include "data/tables/base/CLIENT_EFFECT_INFO.h"

namespace game {

class CLIENT_EFFECT_INFO final : public gen::CLIENT_EFFECT_INFO {
public:
    // What marks a unit that is selected in battle. Attackers have nothing here: their range shows instead.
    std::vector<const tagTABLE*> GetBattleUnitSelectEffect(EnumBattleSelectEffectType type,
                                                           EnumCategory category) const;
};

}  // namespace game

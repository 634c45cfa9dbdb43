// Guns that skills call to a battle.
#pragma once
#include "data/rows/BattleUnitRow.h"
#include "data/tables/base/COMMON_UNIT_ARTILLERY_INFO.h"

namespace game {

struct ArtilleryRow final : BattleUnitRow<gen::COMMON_UNIT_ARTILLERY_INFO_TABLE, EnumCategory::Artillery> {
    const BuffProperties& GetBuffProperties() const override { return kNoBuffs; }
};

class COMMON_UNIT_ARTILLERY_INFO final : public UnitTable<gen::COMMON_UNIT_ARTILLERY_INFO<ArtilleryRow>> {};

}  // namespace game

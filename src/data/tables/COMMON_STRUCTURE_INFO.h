// Structures that stand on battle maps from the start. They can be hit, block shots and use skills.
#pragma once
#include "data/rows/BattleUnitRow.h"
#include "data/tables/base/COMMON_STRUCTURE_INFO.h"

namespace game {

struct StructureRow final : BattleUnitRow<gen::COMMON_STRUCTURE_INFO_TABLE, EnumCategory::Structure> {
    bool IsAttackableUnit() const override { return IsAttackable > 0; }
};

class COMMON_STRUCTURE_INFO final : public UnitTable<gen::COMMON_STRUCTURE_INFO<StructureRow>> {};

}  // namespace game

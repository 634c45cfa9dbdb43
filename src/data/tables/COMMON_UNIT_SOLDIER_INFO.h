// The soldiers that players make.
#pragma once
#include "data/rows/BattleUnitRow.h"
#include "data/tables/base/COMMON_UNIT_SOLDIER_INFO.h"

namespace game {

struct SoldierRow final : ProductUnitRow<gen::COMMON_UNIT_SOLDIER_INFO_TABLE, EnumCategory::Soldier> {
    bool IsAttackableUnit() const override { return IsDestoryable > 0; }
    bool GetIsDestroyable() const override { return IsDestoryable != 0; }  // this table spells the column differently
};

class COMMON_UNIT_SOLDIER_INFO final : public ProductUnitTable<gen::COMMON_UNIT_SOLDIER_INFO<SoldierRow>> {};

}  // namespace game

// Objects that skills put on the battlefield for a while. They may block or deflect shots, and use skills of their own.
#pragma once
#include "data/rows/BattleUnitRow.h"
#include "data/tables/base/COMMON_MAGIC_OBJECT_INFO.h"

namespace game {

struct MagicObjectRow final : BattleUnitRow<gen::COMMON_MAGIC_OBJECT_INFO_TABLE, EnumCategory::MagicObject> {
    std::int64_t GetTier() const override { return 1; }
    bool IsAttackableUnit() const override { return false; }
};

class COMMON_MAGIC_OBJECT_INFO final : public UnitTable<gen::COMMON_MAGIC_OBJECT_INFO<MagicObjectRow>> {};

}  // namespace game

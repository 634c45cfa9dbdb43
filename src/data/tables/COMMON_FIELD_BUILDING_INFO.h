// Outposts on the field map, level by level, and how often in a row an attack can be repeated.
#pragma once
#include "data/rows/StandardRow.h"
#include "data/tables/base/COMMON_FIELD_BUILDING_INFO.h"

namespace game {

struct OutpostRow final : StandardRow<gen::COMMON_FIELD_BUILDING_INFO_TABLE, EnumCategory::IsleOutpost>,
                          IQDTProductObject,
                          IQDTBattlePowerObject {
    std::int64_t GetTier() const override { return Level; }
    std::int64_t GetLevel() const override { return Level; }
    std::string_view GetName() const override { return AssetName; }
    std::int64_t GetBattlePower() const override { return BattlePower; }
    // Properties are values of the outpost itself, not buffs for the player.
    const BuffProperties& GetBuffProperties() const override {
        static const BuffProperties none;
        return none;
    }
};

class COMMON_FIELD_BUILDING_INFO final : public gen::COMMON_FIELD_BUILDING_INFO<OutpostRow> {};

}  // namespace game

// A row of a content that has requirements, a price and buffs. Each table overrides the other getters as it needs:
//     struct BuildingRow final : StandardRow<gen::COMMON_BUILDING_INFO_TABLE, EnumCategory::Building> {
//         std::int64_t GetLevel() const override { return Level; }
//     };
#pragma once
#include "data/rows/IQDT.h"

namespace game {

template <class Columns, EnumCategory category>
struct StandardRow : Columns, virtual IQDTIdentity, virtual IQDTStandardObject {
    EnumCategory GetCategory() const override { return category; }
    std::int64_t GetKIND() const override { return this->KIND; }
    std::int64_t GetTier() const override { return 0; }
    std::int64_t GetLevel() const override { return 1; }
    std::string_view GetName() const override { return {}; }
    std::string_view GetDesc() const override { return {}; }
    List<ObjID> GetRequirements() const override { return this->Requirements; }
    List<ObjID> GetConsumptions() const override { return this->Consumptions; }
    const BuffProperties& GetBuffProperties() const override { return this->Properties; }
};

// A product of a building, other than a unit.
template <class Columns, EnumCategory category>
struct ProductRow final : StandardRow<Columns, category>, IQDTProductObject {
    std::int64_t GetTier() const override { return this->Tier; }
    std::string_view GetName() const override { return this->Name; }
    std::string_view GetDesc() const override { return this->NameDesc; }
};

}  // namespace game

// Recipes: what is made of what, and which sets of equipment can be made.
#pragma once
#include <compare>
#include <map>
#include <set>
#include <vector>

#include "data/rows/StandardRow.h"
#include "data/tables/base/COMMON_ITEM_CRAFT_INFO.h"

namespace game {

class COMMON_ITEM_CRAFT_INFO final
    : public gen::COMMON_ITEM_CRAFT_INFO<StandardRow<gen::COMMON_ITEM_CRAFT_INFO_TABLE, EnumCategory::Craft>> {
public:
    struct EquipmentSetInfo {
        std::int64_t SetGroup = 0;
        std::int32_t Tier = 0;
        auto operator<=>(const EquipmentSetInfo&) const = default;
    };
    struct CraftableSet {
        EquipmentSetInfo set;
        bool isSpecial = false;
        auto operator<=>(const CraftableSet&) const = default;
    };

    bool PostLoad() override;

    // The sets that a new level of the equipment factory adds.
    std::set<EquipmentSetInfo> GetBuildingLevelSetGroup(std::int32_t buildingLevel) const;
    // Everything that the recipes of the set need, without duplicates.
    List<ObjID> GetSetGroupRequirements(std::int64_t setGroup, std::int32_t tier, bool isSpecial) const;
    const std::set<CraftableSet>& GetdicSetGroupExistData() const { return m_existing; }

private:
    std::map<std::int32_t, std::set<EquipmentSetInfo>> m_byBuildingLevel;
    std::map<CraftableSet, std::vector<ObjID>> m_requirements;
    std::set<CraftableSet> m_existing;  // those that have a name
};

}  // namespace game

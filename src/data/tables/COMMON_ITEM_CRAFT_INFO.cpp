/*
 * Groups recipes by the equipment set they produce, so that later queries are plain map lookups.
 * PostLoad follows a recipe's equipment product to its equipment row for set group and tier, and
 * to its client row for whether it is special. Those three values form the key that the
 * requirements and the existing sets share.
 */
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"

#include <algorithm>

#include "core/content/ObjIDAnalyzer.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"

namespace game {

static std::int32_t FactoryLevel(List<ObjID> requirements) {
    const ObjID factory =
        ObjIDAnalyzer::FindInRequirements(requirements, EnumCategory::Building, eBuildingKind::EQUIPMENT_FACTORY);
    // A recipe that doesn't ask for the factory counts as available from level 1.
    return factory.IsEmpty() ? 1 : static_cast<std::int32_t>(factory.Value1());
}

bool COMMON_ITEM_CRAFT_INFO::PostLoad() {
    m_byBuildingLevel.clear();
    m_requirements.clear();
    m_existing.clear();
    for (const tagTABLE& recipe : GetTABLE()) {
        const ObjID product = ObjIDAnalyzer::FindInElements(
            recipe.Product, [](const ObjID& id) { return id.Category() == EnumCategory::Equipment; });
        if (product.IsEmpty()) continue;
        const auto* const equipment = COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(product.KIND(), product.Value1());
        const auto* const look = CLIENT_ITEM_EQUIP_INFO::Instance().GetTABLE(product.KIND(), 0);
        // Both rows are needed to form the key, so a recipe lacking either appears in none of the
        // indexes.
        if (!equipment || !look) continue;
        const CraftableSet set{{equipment->SetGroup, equipment->Tier}, look->IsSpecialEquip == 1};
        // Only the group and tier go in here, so special and ordinary variants merge into one
        // entry.
        m_byBuildingLevel[FactoryLevel(recipe.Requirements)].insert(set.set);
        std::vector<ObjID>& requirements = m_requirements[set];
        for (const ObjID& requirement : recipe.Requirements) {
            // Recipes of a set often repeat requirements; the search keeps the first occurrence
            // and its order.
            if (std::ranges::find(requirements, requirement) == requirements.end()) requirements.push_back(requirement);
        }
        if (!COMMON_ITEM_EQUIP_SET_INFO::Instance().GetCollectDEFAULT(equipment->SetGroup).empty()) {
            m_existing.insert(set);
        }
    }
    return true;
}

std::set<COMMON_ITEM_CRAFT_INFO::EquipmentSetInfo> COMMON_ITEM_CRAFT_INFO::GetBuildingLevelSetGroup(
    std::int32_t buildingLevel) const {
    // Matches this exact level, not the lower ones.
    const auto sets = m_byBuildingLevel.find(buildingLevel);
    return sets == m_byBuildingLevel.end() ? std::set<EquipmentSetInfo>() : sets->second;
}

List<ObjID> COMMON_ITEM_CRAFT_INFO::GetSetGroupRequirements(std::int64_t setGroup, std::int32_t tier,
                                                            bool isSpecial) const {
    const auto requirements = m_requirements.find({{setGroup, tier}, isSpecial});
    return requirements == m_requirements.end() ? List<ObjID>() : requirements->second;
}

}  // namespace game

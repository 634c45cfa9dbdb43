/*
 * Indexes equipment by who wears it. PostLoad separates the commander's rows from the others,
 * sorts them, and fills the position, set group and set indexes that the getters read.
 */
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"

#include <algorithm>

#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"

namespace game {

bool COMMON_ITEM_EQUIP_INFO::PostLoad() {
    m_commanderPos.clear();
    m_commanderSetGroups.clear();
    m_heroPos.clear();
    m_commanderSets.clear();
    std::vector<const tagTABLE*> commanders;
    for (const tagTABLE& equipment : GetTABLE()) {
        if (equipment.IsCommanderEquip()) {
            commanders.push_back(&equipment);
        } else {
            // Whatever isn't the commander's counts as hero equipment.
            m_heroPos.insert(equipment.Pos);
        }
    }
    // Sorting has to precede the loop below: emplace keeps the first set of a position, and the
    // lists take over this order.
    std::ranges::sort(commanders, {}, [](const tagTABLE* row) { return std::pair(row->KIND, row->LV); });
    for (const tagTABLE* const equipment : commanders) {
        m_commanderPos.emplace(equipment->Pos, equipment->SetGroup);  // among several sets, the lowest KIND counts
        m_commanderSetGroups.insert(equipment->SetGroup);
        // Higher levels are skipped so that a piece is listed once, not once per level.
        if (!IsMinLevel(equipment->KIND, equipment->LV)) continue;
        const auto* const look = CLIENT_ITEM_EQUIP_INFO::Instance().GetTABLE(equipment->KIND, 0);
        // A piece without a client row is missing from the set lists, but its position and set
        // group are already recorded.
        if (!look) continue;
        m_commanderSets[{equipment->SetGroup, equipment->Tier, look->IsSpecialEquip == 1}].push_back(equipment);
    }
    return true;
}

std::int64_t COMMON_ITEM_EQUIP_INFO::GetSetGroupByPos(std::int64_t pos) const {
    const auto found = m_commanderPos.find(pos);
    return found == m_commanderPos.end() ? 0 : found->second;
}

List<const EquipmentRow*> COMMON_ITEM_EQUIP_INFO::GetCommanderEquipListBySetGroup(std::int64_t setGroup, int tier,
                                                                                  bool isSpecial) const {
    const auto found = m_commanderSets.find({setGroup, tier, isSpecial});
    return found == m_commanderSets.end() ? List<const EquipmentRow*>() : found->second;
}

}  // namespace game

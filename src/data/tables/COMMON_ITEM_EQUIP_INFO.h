// Equipment of heroes and of the commander, level by level.
#pragma once
#include <map>
#include <set>
#include <tuple>
#include <vector>

#include "data/rows/StandardRow.h"
#include "data/tables/base/COMMON_ITEM_EQUIP_INFO.h"

namespace game {

struct EquipmentRow final : StandardRow<gen::COMMON_ITEM_EQUIP_INFO_TABLE, EnumCategory::Equipment>,
                            IQDTBattlePowerObject {
    std::int64_t GetLevel() const override { return LV; }
    std::int64_t GetBattlePower() const override { return BattlePower; }

    std::int64_t GetItemSortingGroup() const { return ITEM_SORTING_GROUP; }
    std::int64_t GetItemSortingGroup2() const { return ITEM_SORTING_GROUP2; }
    bool IsCommanderEquip() const { return Type == 2; }
    std::uint64_t GetSortKey() const { return ITEM_SORTING_GROUP * 100'000ull + ITEM_SORTING_GROUP2; }
};

class COMMON_ITEM_EQUIP_INFO final : public gen::COMMON_ITEM_EQUIP_INFO<EquipmentRow> {
public:
    bool PostLoad() override;

    // The commander's equipment: the set that a position belongs to (0: none), and all sets.
    std::int64_t GetSetGroupByPos(std::int64_t pos) const;
    const std::map<std::int64_t, std::int64_t>& GetRepoCommanderPos() const { return m_commanderPos; }
    const std::set<std::int64_t>& GetRepoCommanderSetGroup() const { return m_commanderSetGroups; }
    // The commander's pieces of a set at their lowest level, sorted by KIND.
    List<const tagTABLE*> GetCommanderEquipListBySetGroup(std::int64_t setGroup, int tier, bool isSpecial) const;

    const std::set<std::int64_t>& GetRepoHeroPos() const { return m_heroPos; }

private:
    std::map<std::int64_t, std::int64_t> m_commanderPos;  // the set of each position
    std::set<std::int64_t> m_commanderSetGroups;
    std::set<std::int64_t> m_heroPos;
    std::map<std::tuple<std::int64_t, int, bool>, std::vector<const tagTABLE*>> m_commanderSets;
};

}  // namespace game

/*
 * Walks the monsters of one type from level to level, and lists asset names without repeats.
 */
#include "data/tables/COMMON_MONSTER_INFO.h"

#include <algorithm>
#include <set>
#include <utility>

namespace game {

const COMMON_MONSTER_INFO::tagTABLE* COMMON_MONSTER_INFO::GetFirstLevelMonsterData(EnumMonsterType type) const {
    const Rows<tagTABLE> monsters = GetMonstersOfType(type);
    return monsters.empty() ? nullptr : &*std::ranges::min_element(monsters, {}, &tagTABLE::Level);
}

const COMMON_MONSTER_INFO::tagTABLE* COMMON_MONSTER_INFO::GetNextLevelMonsterData(std::int64_t KIND) const {
    const tagTABLE* const monster = GetTABLE(KIND);
    if (!monster) return nullptr;
    // Monsters of the same level follow each other in table order.
    const auto place = [](const tagTABLE* row) { return std::pair(row->Level, row); };
    const tagTABLE* next = nullptr;
    for (const tagTABLE& other : GetMonstersOfType(static_cast<EnumMonsterType>(monster->Type))) {
        // One pass keeps the lowest place above the given monster, so the rows needn't be sorted
        // by level. With levels 5, 5 and 7, the first 5 leads to the second, that one to 7, and 7
        // to null.
        if (place(&other) > place(monster) && (!next || place(&other) < place(next))) next = &other;
    }
    return next;
}

void COMMON_MONSTER_INFO::ForeachAssetNames(const std::function<void(std::string_view)>& visit) const {
    std::set<std::string_view> names;
    // The set drops repeats and also makes the visits go in sorted order.
    for (const tagTABLE& monster : GetTABLE()) names.insert(monster.AssetName);
    if (visit) std::ranges::for_each(names, visit);
}

}  // namespace game

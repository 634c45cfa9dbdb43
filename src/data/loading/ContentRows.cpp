/*
 * Picks the table that belongs to a category and returns its row through the interface that the
 * caller needs. GetStandardQDT looks up buildings itself and leaves the rest to GetProductQDT,
 * while GetBattlePowerQDT has its own list. A category that a function doesn't support gives null
 * before QdtManager is asked.
 */
#include "data/loading/ContentRows.h"

#include <algorithm>

#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"

namespace game::Util {
using enum EnumCategory;

const IQDTStandardObject* GetStandardQDT(EnumCategory category, std::int64_t kind, std::int64_t level) {
    return category == Building ? COMMON_BUILDING_INFO::Instance().GetTABLE(kind, level)
                                : static_cast<const IQDTStandardObject*>(GetProductQDT(category, kind, level));
}
const IQDTProductObject* GetProductQDT(EnumCategory category, std::int64_t kind, std::int64_t level) {
    // Items are found by kind alone, so the level is ignored: levels 1 and 5 give the same row.
    if (category == Item) return COMMON_ITEM_INFO::Instance().GetTABLE(kind);
    const bool isTroop = category == Hero || category == Soldier || category == Vehicle || category == Aircraft;
    return isTroop ? QdtManager::GetQDT<IQDTProductObject>(category, kind, level) : nullptr;
}
const IQDTBattlePowerObject* GetBattlePowerQDT(EnumCategory category, std::int64_t kind, std::int64_t level,
                                               std::int64_t sublevel) {
    if (category == Commander) return COMMON_COMMANDER_INFO::Instance().GetTABLE(level);
    constexpr EnumCategory kStrong[] = {Building, Lab, Equipment, Hero, Soldier, Vehicle, Aircraft};
    if (std::ranges::find(kStrong, category) == std::end(kStrong)) return nullptr;
    // The cast is checked at run time, so a row without a battle power gives null.
    return dynamic_cast<const IQDTBattlePowerObject*>(
        QdtManager::GetQDT<IQDTIdentity>(category, kind, level, sublevel));
}

}  // namespace game::Util

/*
 * Records the lookup and answers 0 for each item, without reading its row.
 */
#include "model/events/SeasonPassHistoryContainer.h"

#include "pending/NotBuilt.h"

namespace game {

std::int64_t SeasonPassHistoryContainer::Get_TargetSeasonToItem(const COMMON_ITEM_INFO::tagTABLE&) {
    NotBuilt("SeasonPassHistoryContainer::Get_TargetSeasonToItem");
    return 0;
}

}  // namespace game

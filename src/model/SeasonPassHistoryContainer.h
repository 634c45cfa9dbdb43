// The seasons of the pass that the player took part in.
#pragma once
#include "data/tables/COMMON_ITEM_INFO.h"

namespace game {

class SeasonPassHistoryContainer {
public:
    static std::int64_t Get_TargetSeasonToItem(const COMMON_ITEM_INFO::tagTABLE& item);  // 0 for none
};

}  // namespace game

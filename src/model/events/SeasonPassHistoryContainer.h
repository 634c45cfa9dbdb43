// The seasons of the pass that the player took part in.
#pragma once
#include "data/tables/COMMON_ITEM_INFO.h"
#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_SEASON_PASS_HISTORY {  // raised under its own id, too
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_PASS_EVENT;
    std::uint64_t DatabaseID = 0;
};

class SeasonPassHistoryContainer {
public:
    static std::int64_t Get_TargetSeasonToItem(const COMMON_ITEM_INFO::tagTABLE& item);  // 0 for none
};

}  // namespace game

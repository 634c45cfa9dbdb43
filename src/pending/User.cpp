/*
 * Reads a resource's limit from the row of the commander's current level.
 */
#include "model/User.h"

#include <cstdint>

#include "core/Enums.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "pending/NotBuilt.h"

namespace game {

// Of a player without buffs and depots.
std::int64_t User::GetResourcePointCapacity(EnumResourcePoint kind) {
    const CommanderRow* const row = CommanderQDTCurLv();
    // Answered before NotBuilt, so this kind is not recorded.
    if (row && kind == EnumResourcePoint::CommanderExperiencePoint) return row->ExperiencePointMAX;
    NotBuilt("User::GetResourcePointCapacity");
    // Other kinds, or no row, have no limit; adding to INT64_MAX would overflow.
    return row && kind == EnumResourcePoint::CommanderHaviorPoint ? row->HaviorPointMAX : INT64_MAX;
}

}  // namespace game

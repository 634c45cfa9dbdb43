/*
 * Records the question and counts 0 units for each category.
 */
#include "model/troops/UnitContainer.h"

#include "pending/NotBuilt.h"

namespace game {

std::int32_t UnitContainer::GetCount(EnumCategory, std::uint64_t) {
    NotBuilt("UnitContainer::GetCount");
    return 0;
}

}  // namespace game

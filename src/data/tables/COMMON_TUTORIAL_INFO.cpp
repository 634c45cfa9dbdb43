/*
 * Gathers the tutorials with a nonzero Order and sorts them by it, with equal ones left in table
 * order.
 */
#include "data/tables/COMMON_TUTORIAL_INFO.h"

#include <algorithm>

namespace game {

bool COMMON_TUTORIAL_INFO::PostLoad() {
    m_forced.clear();
    for (const tagTABLE& tutorial : GetTABLE()) {
        if (tutorial.IsForcedTutorial()) m_forced.push_back(&tutorial);
    }
    std::ranges::stable_sort(m_forced, {}, &tagTABLE::Order);
    return true;
}

}  // namespace game

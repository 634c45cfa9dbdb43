/*
 * Indexes the rows by unit and figure when the table loads, so that each getter needs one lookup
 * and no scan. Until PostLoad has run, both getters return 0 for everything.
 */
#include "data/tables/COMMON_UNIT_BUFF_INFO.h"

#include <algorithm>

namespace game {

bool COMMON_UNIT_BUFF_INFO::PostLoad() {
    m_steps.clear();
    for (const tagTABLE& row : GetTABLE()) {
        // If several keys belong to one figure, the first one counts.
        Steps& steps = m_steps.emplace({row.Target.ContentID(), row.StatKind}, Steps{row.Key}).first->second;
        // Rows may come in any order: levels 1, 3 and 2 give 3. The start value is 0, so the
        // result can't be negative.
        steps.maxLevel = std::max(steps.maxLevel, row.EnhanceLv);
    }
    return true;
}

COMMON_UNIT_BUFF_INFO::Steps COMMON_UNIT_BUFF_INFO::Find(std::uint64_t targetID, EnumBuffCategory statKind) const {
    const auto steps = m_steps.find({targetID, statKind});
    return steps == m_steps.end() ? Steps() : steps->second;
}

std::int64_t COMMON_UNIT_BUFF_INFO::GetKey(std::uint64_t targetID, EnumBuffCategory statKind) const {
    return Find(targetID, statKind).key;
}
std::int64_t COMMON_UNIT_BUFF_INFO::GetMaxLevel(std::uint64_t targetID, EnumBuffCategory statKind) const {
    return Find(targetID, statKind).maxLevel;
}

}  // namespace game

/*
 * Indexes the report lines by buff key once the table is loaded, so that a report finds its line
 * with one lookup. Of several rows with the same key, the first one stays.
 */
#include "data/tables/COMMON_BUFF_REPORT_INFO.h"

#include "core/QDebug.h"

namespace game {

bool COMMON_BUFF_REPORT_INFO::PostLoad() {
    m_kinds.clear();
    for (const tagTABLE& line : GetTABLE()) {
        const auto [entry, isNew] = m_kinds.emplace(line.BuffKey(), line.KIND);
        if (!isNew) QDebug::LogError("{0}: {1} tells of the same buff as {2}", Name(), line.KIND, entry->second);
    }
    return true;
}

std::uint64_t COMMON_BUFF_REPORT_INFO::GetBuffReportKIND(std::uint64_t buffKey) const {
    const auto found = m_kinds.find(buffKey);
    return found == m_kinds.end() ? 0 : found->second;
}

}  // namespace game

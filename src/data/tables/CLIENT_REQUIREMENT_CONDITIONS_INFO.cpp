/*
 * Groups the rows by capacity on loading; a level is then found by walking the list of its
 * capacity.
 */
#include "data/tables/CLIENT_REQUIREMENT_CONDITIONS_INFO.h"

#include "core/QDebug.h"

namespace game {

bool CLIENT_REQUIREMENT_CONDITIONS_INFO::PostLoad() {
    m_levels.clear();
    for (const tagTABLE& row : GetTABLE()) {
        // This searches the lists while they are being built, so it sees only the rows accepted so
        // far. Of two rows for level 3 of one capacity, the first stays and the second is logged
        // and dropped, without failing the load.
        if (GetLookupTABLE(row.BuffContentID, row.LV)) {
            QDebug::LogError("Load Failed - {0}.PostLoad() : {1} / Duplicated Level in BuffContents", Name(), row.KIND);
            continue;
        }
        m_levels[row.BuffContentID].push_back(&row);
    }
    return true;
}

const CLIENT_REQUIREMENT_CONDITIONS_INFO::tagTABLE* CLIENT_REQUIREMENT_CONDITIONS_INFO::GetLookupTABLE(
    const ObjID& buffContentID, std::int64_t LV) const {
    for (const tagTABLE* const row : GetCollectLookupTABLE(buffContentID)) {
        if (row->LV == LV) return row;
    }
    return nullptr;
}

List<const CLIENT_REQUIREMENT_CONDITIONS_INFO::tagTABLE*> CLIENT_REQUIREMENT_CONDITIONS_INFO::GetCollectLookupTABLE(
    const ObjID& buffContentID) const {
    const auto levels = m_levels.find(buffContentID);
    // An unknown capacity gives an empty list, which is why GetLookupTABLE can loop without a
    // check.
    return levels == m_levels.end() ? List<const tagTABLE*>() : levels->second;
}

}  // namespace game

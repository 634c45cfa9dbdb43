/*
 * Indexes client triggers by their single requirement, and finds those that a given progress
 * meets.
 */
#include "data/tables/COMMON_TRIGGEREVENT_INFO.h"

#include "core/QDebug.h"

namespace game {

bool COMMON_TRIGGEREVENT_INFO::PostLoad() {
    m_clientTriggers.clear();
    for (const tagTABLE& trigger : GetTABLE()) {
        if (!trigger.Client) continue;
        // The requirement is the key, so a trigger with none or several is logged and left out.
        if (trigger.Requirements.size() == 1) {
            m_clientTriggers.Add(trigger.Requirements[0], &trigger);
        } else {
            QDebug::LogError("조건이 하나가 아닌 경우가 발생했다. tblTriggerEventInfo: {0}", trigger.KIND);
        }
    }
    return true;
}

std::vector<const COMMON_TRIGGEREVENT_INFO::tagTABLE*> COMMON_TRIGGEREVENT_INFO::GetClientTriggerList(
    const ObjID& requirement) const {
    std::vector<const tagTABLE*> triggers;
    for (const auto& [required, trigger] : m_clientTriggers.Repository()) {
        // A commander level of 5 meets requirements of 3 and 5 but not 8; triggers met at earlier
        // levels are returned again.
        if (required.Category() == requirement.Category() && required.KIND() <= requirement.KIND()) {
            triggers.push_back(trigger);
        }
    }
    return triggers;
}

}  // namespace game

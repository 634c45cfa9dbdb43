/*
 * Decides whether an active block stops a request, and runs the notice for it. BlockGroups asks
 * the groups of its lasting blocks in turn and stops at the first that handled the request.
 */
#include "net/connection/BlockGroup.h"

#include <algorithm>

#include "core/time/RealTimer.h"

namespace game {

bool BlockGroup::RunProtocolWhenBlocked(ePACKET_ID protocol) const {
    if (!IsProtocolBlocked(protocol)) return false;
    const auto own = m_notices.find(protocol);
    // A request's own notice replaces the group's. One that does nothing still yields true, so the
    // request is stopped quietly.
    const Notice& notice = own != m_notices.end() ? own->second : m_notice;
    if (notice) notice();
    return notice != nullptr;
}

bool BlockGroups::ActivatedBlock::Lasts() const {
    // The end is exclusive: a block ending at 1000 is over at 1000.
    return endTime > Util::ConvertDateTimeToUTCSeconds(RealTimer::Now());
}
bool BlockGroups::IsBlockActivated(EnumNetBlockType type) const {
    return std::ranges::any_of(m_activated,
                               [&](const ActivatedBlock& block) { return block.type == type && block.Lasts(); });
}

bool BlockGroups::RunProtocolWhenBlocked(ePACKET_ID protocol) const {
    for (const ActivatedBlock& block : std::vector(m_activated)) {  // a copy: a notice may change the list
        const auto group = m_groups.find(block.type);
        if (group != m_groups.end() && block.Lasts() && group->second.RunProtocolWhenBlocked(protocol)) return true;
    }
    return false;
}

}  // namespace game

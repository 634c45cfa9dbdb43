/*
 * Sends the request to enhance a unit's stats and drops Send's result, so callers can't tell
 * whether it went out.
 */
#include "net/NetGame.h"
#include "net/request/GS_UNIT.h"
#include "requests/SendHandle.h"

namespace game {

void SendHandle::SendGS_UNIT_STAT_ENHANCE_REQ(const std::vector<std::uint64_t>& stats, std::uint64_t unit,
                                              std::uint64_t level) {
    Send(request::GS_UNIT_STAT_ENHANCE_REQ{.QDTContentID = stats, .UnitContentID = unit, .UnitEnhanceLv = level});
}

}  // namespace game

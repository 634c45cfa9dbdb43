/*
 * Tells callers that no invasion round is on and that sieges aren't silent. Both report as
 * ServerInvasionManager.
 */
#include "model/events/GameAlarms.h"

#include "pending/NotBuilt.h"

namespace game {

std::optional<InvasionRound> GetInvasionRound() {
    NotBuilt("ServerInvasionManager");
    return {};
}
bool IsSiegeSilent() {
    NotBuilt("ServerInvasionManager");
    return false;
}

}  // namespace game

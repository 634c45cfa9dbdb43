/*
 * Records by name that an ID was set; the value isn't kept.
 */
#include "net/NetGame.h"

#include "pending/NotBuilt.h"

namespace game {

void NetGame::SetID(std::int64_t) {
    NotBuilt("NetGame::SetID");
}

}  // namespace game

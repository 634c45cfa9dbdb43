/*
 * Gives an empty name for every id, after a call to NotBuilt.
 */
#include "data/shown/ContentLook.h"

#include "pending/NotBuilt.h"

namespace game {

std::string Util::GetNameFrom(const ObjID&) {
    NotBuilt("Util::GetNameFrom");
    return {};
}

}  // namespace game

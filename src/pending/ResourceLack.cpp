/*
 * Records that a resource's source was asked for; opens nothing.
 */
#include "ui/controls/ResourceLack.h"

#include "pending/NotBuilt.h"

namespace game {

void Util::OpenResourceSource(EnumResourcePoint, const ObjID&, int) {
    NotBuilt("Util::OpenResourceSource");
}

}  // namespace game

#include "pending/NotBuilt.h"
#include "ui/controls/RequirementNavigation.h"

namespace game {

void Util::GotoForRequirement(const ObjID&) {
    NotBuilt("Util::GotoForRequirement");
}

}  // namespace game

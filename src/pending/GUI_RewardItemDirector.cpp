/*
 * Queues no reward animation, for either way of asking, and keeps none of the ids.
 */
#include "ui/items/GUI_RewardItemDirector.h"

#include "pending/NotBuilt.h"

namespace game {

void GUI_RewardItemDirector::ReserveResourceDirector(const std::vector<ObjID>&, Pace) {
    NotBuilt("GUI_RewardItemDirector::ReserveResourceDirector");
}

// Doesn't go through ReserveResourceDirector, so each call makes one report.
void GUI_RewardItemDirector::ReserveResourceDirectorShowALL(const std::vector<ObjID>&) {
    NotBuilt("GUI_RewardItemDirector::ReserveResourceDirectorShowALL");
}

}  // namespace game

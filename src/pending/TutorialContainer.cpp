/*
 * Records the question and answers that forced tutorials are still to be done.
 */
#include "model/missions/TutorialContainer.h"

#include "pending/NotBuilt.h"

namespace game {

bool TutorialContainer::IsCompleteAllForcedTutorial() {
    NotBuilt("TutorialContainer::IsCompleteAllForcedTutorial");
    return false;
}

}  // namespace game

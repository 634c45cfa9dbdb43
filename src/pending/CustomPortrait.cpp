/*
 * Shows the portrait object without downloading a picture for it.
 */
#include "ui/controls/CustomPortrait.h"

#include "pending/NotBuilt.h"

namespace game {

void CustomPortrait::SetInfo(std::uint64_t) {
    NotBuilt("CustomPortraitManager::Download");
    // Runs whatever the id is, so the control becomes active even though no picture was set.
    object().setActive(true);
}

}  // namespace game

/*
 * Defines just the static Named object for a popup that adds nothing to PopupDisplay.
 */
#include "ui/battles/GUI_WorldAchievementPopup.h"

#include "engine/Named.h"

namespace game {

static const Named<GUI_WorldAchievementPopup> s_named;

}  // namespace game

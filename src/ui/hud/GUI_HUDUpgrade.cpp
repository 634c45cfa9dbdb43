/*
 * Holds just the mark's static Named object; the class adds no behaviour.
 */
#include "ui/hud/GUI_HUDUpgrade.h"

#include "engine/Named.h"

namespace game {

static const Named<GUI_HUDUpgrade> s_named;

}  // namespace game

/*
 * Defines the static Named object for the GUI_PvpBattleBottom window.
 */
#include "ui/battles/GUI_PvpBattleBottom.h"

#include "engine/Named.h"

namespace game {

static const Named<GUI_PvpBattleBottom> s_named;

}  // namespace game

// The orders for an object of the field map.
#pragma once
#include "ui/hud/GUI_HUDObjectMenu.h"

namespace game {

class GUI_HUDFieldObjectMenu : public GUI_HUDObjectMenu {};

}  // namespace game

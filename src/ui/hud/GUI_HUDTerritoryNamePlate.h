// The name over a building of the home base. So far only its name.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDTerritoryNamePlate : public BillboardDisplay {};

}  // namespace game

// Marks the selected object of the field map. So far only its name.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDFieldObjectSelection : public BillboardDisplay {};

}  // namespace game

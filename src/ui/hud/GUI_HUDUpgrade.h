// A mark over a building. What it shows is its template's.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDUpgrade final : public BillboardDisplay {
public:
    GUI_HUDUpgrade() : BillboardDisplay(eHUDMirroredTransform::Upgradable) {}
};

}  // namespace game

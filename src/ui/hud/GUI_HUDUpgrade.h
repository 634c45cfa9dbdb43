// A mark over a building. Its template defines all that it shows.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDUpgrade final : public BillboardDisplay {
public:
    GUI_HUDUpgrade() : BillboardDisplay(eHUDMirroredTransform::Upgradable) {}
};

}  // namespace game

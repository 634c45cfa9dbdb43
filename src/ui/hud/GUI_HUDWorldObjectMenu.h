// The orders for a building of the home base.
#pragma once
#include "ui/hud/GUI_HUDObjectMenu.h"

namespace game {

class GUI_HUDWorldObjectMenu final : public GUI_HUDObjectMenu {
protected:
    void OnClosed(bool forced) override;
};

}  // namespace game

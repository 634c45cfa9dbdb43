// The orders for a building of the home base. There is a template for each number of buttons.
#pragma once
#include "ui/hud/GUI_HUDObjectMenu.h"

namespace game {

class GUI_HUDWorldObjectMenu : public GUI_HUDObjectMenu {
public:
    Bound<Sprite> m_bgSprite{"m_bgSprite"};
};

}  // namespace game

// Where the player buys packages.
#pragma once

namespace game {

class GUI_ShopWindow {
public:
    static void ClearAllGUIItems();  // they are made anew when it is next shown
};

}  // namespace game

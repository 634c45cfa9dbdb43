// Where the player buys packages.
#pragma once

namespace game {

class GUI_ShopWindow {
public:
    static constexpr int kGoldTabs = 6000, kGemTabs = 8000;
    static void OpenTabGroup(int group);  // opens the shop there
    static void ClearAllGUIItems();       // they are made anew when it is next shown
};

}  // namespace game

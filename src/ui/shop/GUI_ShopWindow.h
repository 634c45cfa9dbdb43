// Where the player buys packages.
#pragma once
#include <cstdint>

namespace game {

class GUI_ShopWindow {
public:
    static constexpr int kGoldTabs = 6000, kGemTabs = 8000;
    static void OpenTabGroup(int group);                // opens the shop there
    static void OpenPackage(std::int64_t packageKind);  // opens the shop at this product
    static void ClearAllGUIItems();                     // they are made anew when it is next shown
};

}  // namespace game

/*
 * Passes a touched tab's index, counted from 0, to onSelect and redraws the tabs on Show.
 */
#include "ui/shop/PackagePriceTab.h"

#include <algorithm>

namespace game {

void PackagePriceTab::awake() {
    for (int i = 0; i < kMost; ++i) {
        mBtn_Tabs[static_cast<std::size_t>(i)].button->onClick.add({*this, [this, i] { onSelect(i); }});
    }
}

void PackagePriceTab::Show(int selected, int packages) {
    for (int i = 0; i < kMost; ++i) {
        const Tab& tab = mBtn_Tabs[static_cast<std::size_t>(i)];
        tab.button->object().setActive(packages > 1 && i < packages);
        // A selection past the end lights the last tab: index 4 with three packages gives 2.
        tab.selected->object().setActive(i == std::min(selected, packages - 1));
        tab.number->text = std::to_string(i + 1);
    }
}

}  // namespace game

// Numbered tabs for the packages of a group. They are hidden for a single package.
//     Bound<PackagePriceTab> tabs{"PackagePriceTab"};
//     tabs->onSelect.add({this, &Block::OnTab});  // void OnTab(int tab)
//     tabs->Show(selected, packages);
#pragma once
#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {

class PackagePriceTab final : public Component {
public:
    static constexpr int kMost = 5;
    Event<void(int)> onSelect;
    void Show(int selected, int packages);
    void awake() override;

    struct Tab {
        Bound<Button> button{""};
        Bound<Sprite> selected{"mSpr_TabOn"};
        Bound<Label> number{"mLbl_TabNum"};
    };
    BoundGroups<Tab> mBtn_Tabs{"mBtn_Tabs", kMost};
};

}  // namespace game

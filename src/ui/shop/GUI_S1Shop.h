// The one-dollar shop. Opened by OpenShop<GUI_S1Shop>().
#pragma once
#include "ui/shop/FlipClock.h"
#include "ui/shop/PointShop.h"

namespace game {

// The shop itself comes from PointShop, with DollarRules as its rules; this class adds the
// caption, the exit button and the clock.
class GUI_S1Shop final : public PointShop<DollarRules> {
public:
    Bound<Label> lbl_Title{"lbl_Title"};
    Bound<Button> btn_Exit{"btn_Exit"};
    Bound<FlipClock> mUi_FlipClock{"mUi_FlipClock"};

protected:
    void OnBuilt() override;

private:
    void ShowTitle();
    void ShowTime();
};

}  // namespace game

// The weekly shop. Opened by OpenShop<GUI_WeeklyShop>().
#pragma once
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/shop/PointShop.h"

namespace game {

class GUI_WeeklyShop final : public PointShop<WeeklyRules>, public IUseWindowTitleMenuBar {
public:
    // Time left until the event ends, refilled every second by ShowTime.
    Bound<Label> lbl_Time{"lbl_Time"};
    std::string MainTitle() const override;

protected:
    // The three overrides also call PointShop's own versions, which must not be left out.
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowTime();
};

}  // namespace game

// Fits a panel's view to the shape of the screen when it starts. The workspace's own panels also follow a new region.
#pragma once
#include "engine/Widgets.h"

namespace game {

class ScreenSizeAdjustment : public Component {
public:
    void CalculateScreenSize();
    void start() override { CalculateScreenSize(); }

protected:
    virtual Rect OnCalculateScreenSize(const Rect& region) const = 0;  // a panel's view: its middle, then its size
};

// Makes the view as large as the resolution that the windows were designed for.
class FactoryScreenSizeAdjustment final : public ScreenSizeAdjustment {
protected:
    Rect OnCalculateScreenSize(const Rect& region) const override;
};

// Keeps the view within the safe area, away from notch and round corners.
class LimitScreenSizeAdjustment final : public ScreenSizeAdjustment {
protected:
    Rect OnCalculateScreenSize(const Rect& region) const override;
};

class FullScreenSizeAdjustment final : public ScreenSizeAdjustment {
public:
    // Cuts the wider of two opposite safe area margins off on both sides, so that the view stays centred on the screen.
    Setting<bool> safeAreaMarginToBothSide{"safeAreaMarginToBothSide", false};

protected:
    Rect OnCalculateScreenSize(const Rect& region) const override;
};

}  // namespace game

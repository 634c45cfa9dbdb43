// On panels that should follow the screen's shape: how large their view becomes. Each acts once when it starts, and
// again when the workspace has a new region.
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

// As large as the resolution that the windows were drawn for.
class FactoryScreenSizeAdjustment final : public ScreenSizeAdjustment {
protected:
    Rect OnCalculateScreenSize(const Rect& region) const override;
};

// Only where neither notch nor round corners reach.
class LimitScreenSizeAdjustment final : public ScreenSizeAdjustment {
protected:
    Rect OnCalculateScreenSize(const Rect& region) const override;
};

class FullScreenSizeAdjustment final : public ScreenSizeAdjustment {
public:
    // Leaves out the wider of two opposite margins on both sides, so that its middle stays the screen's.
    Setting<bool> safeAreaMarginToBothSide{"safeAreaMarginToBothSide", false};

protected:
    Rect OnCalculateScreenSize(const Rect& region) const override;
};

}  // namespace game

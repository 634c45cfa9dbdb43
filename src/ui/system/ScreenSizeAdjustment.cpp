/*
 * Sets a panel's clip region once, from the sizes in GUIScreenInfo. CalculateScreenSize does the
 * shared part and asks the subclass for the region, then disables the component.
 */
#include "ui/system/ScreenSizeAdjustment.h"

#include <cmath>

#include "engine/Named.h"
#include "ui/system/GUIScreenInfo.h"

namespace game {

void ScreenSizeAdjustment::CalculateScreenSize() {
    auto* panel = object().get<Panel>();
    if (!panel) return;
    if (panel->clipping != Clipping::Soft) panel->clipping = Clipping::ConstrainOnly;
    panel->clipRegion = OnCalculateScreenSize(panel->clipRegion);
    setEnabled(false);
}

Rect FactoryScreenSizeAdjustment::OnCalculateScreenSize(const Rect& region) const {
    const ScreenSize& factory = GUIScreenInfo::FactoryResolution;
    return {region.x, region.y, static_cast<float>(factory.width), static_cast<float>(factory.height)};
}

// The two zeros serve twice: as the middle of a centred view, and as the corner from which
// center() is taken.
static Rect WholeScreen() {
    const ScreenSize& logical = GUIScreenInfo::LogicalScreenSize;
    return {0, 0, static_cast<float>(logical.width), static_cast<float>(logical.height)};
}
Rect LimitScreenSizeAdjustment::OnCalculateScreenSize(const Rect&) const {
    if (!GUIScreenInfo::HaveSafeArea()) return WholeScreen();
    const Rect& safe = GUIScreenInfo::LogicalSafeArea;
    // A view is placed by its distance from the middle of the screen. On a screen 2000 wide with a
    // safe area from 100 to 2000, the middle moves by 1050 - 1000 = 50.
    const Vec2 middle = safe.center() - WholeScreen().center();
    return {middle.x, middle.y, safe.width, safe.height};
}
Rect FullScreenSizeAdjustment::OnCalculateScreenSize(const Rect&) const {
    Rect region = WholeScreen();
    if (!safeAreaMarginToBothSide || !GUIScreenInfo::HaveSafeArea()) return region;
    const Rect& safe = GUIScreenInfo::LogicalSafeArea;
    if (GUIScreenInfo::LandscapeDisplay()) {
        // With a width of 2000 and a safe area from 100 to 1960, the margins are 100 and 40. The
        // wider one goes off twice, which leaves 1800.
        region.width -= 2 * std::max(std::abs(safe.x), std::abs(safe.right() - region.width));
    } else {
        region.height -= 2 * std::max(std::abs(safe.y), std::abs(safe.top() - region.height));
    }
    return region;
}

static const Named<FactoryScreenSizeAdjustment> s_factory;
static const Named<LimitScreenSizeAdjustment> s_limit;
static const Named<FullScreenSizeAdjustment> s_full;

}  // namespace game

/*
 * Picks the row on which a released sheet comes to rest and springs the view there, working with
 * indices from the grid because that row may have no block yet.
 */
#include "ui/sheets/UIBlockGridCenterOnChild.h"

#include <algorithm>

#include "ui/sheets/UISheet.h"

namespace game {

void UIBlockGridCenterOnChild::recenter() {
    const auto* sheet = object().getAbove<UISheet>();
    const ScrollView* view = scrollView();
    if (!sheet || !view || sheet->Empty()) return;
    const UIBlockGrid& grid = sheet->BlockGrid();
    const Vec3 ahead = view->momentumAhead();
    int chosen = grid.FindNearestBlock(view->panel().localRect().center() - Vec2{ahead.x, ahead.y});
    // A flick too short to bring another row to the middle still turns the page.
    if (nextPageThreshold > 0 && UiCamera::currentTouch && chosen == sheet->FocusedItemIndex()) {
        // The sum is positive for a drag along the direction of growth, which uncovers earlier
        // rows. With Growth (0, -1) and a threshold of 40, a drag of (0, 50) gives -50, so chosen
        // goes up by one.
        const Vec2 dragged = UiCamera::currentTouch->totalDelta * grid.Growth();
        if (dragged.x + dragged.y > nextPageThreshold) --chosen;
        if (dragged.x + dragged.y < -nextPageThreshold) ++chosen;
    }
    CenterOn(std::clamp(chosen, 0, sheet->ItemCount() - 1));
}

void UIBlockGridCenterOnChild::CenterOn(int index) {
    const auto* sheet = object().getAbove<UISheet>();
    ScrollView* view = scrollView();
    if (!sheet || !view || index < 0 || index >= sheet->ItemCount()) return;
    // Set before onCenter, whose listener in the sheet reads CenteredIndex.
    m_centeredIndex = index;
    view->currentMomentum = {};
    springToMiddle(view->object().toWorld({sheet->BlockGrid().GetBlock(index).center(), 0}));
    onCenter(sheet->FindBlockGameObjectAt(index));
}

}  // namespace game

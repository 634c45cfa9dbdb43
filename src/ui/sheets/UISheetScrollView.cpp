/*
 * Scrolls over the extent of the sheet's whole grid and can hand presses and drags on to an
 * enclosing scroll view, which gets them before this one does.
 */
#include "ui/sheets/UISheetScrollView.h"

#include "engine/Named.h"
#include "ui/sheets/UISheet.h"

namespace game {

Bounds UISheetScrollView::bounds() {
    const auto* sheet = object().getAbove<UISheet>();
    return sheet ? sheet->BlockGrid().BlocksBounds() : Bounds();
}

ScrollView* UISheetScrollView::ParentScrollView() const {
    // The search starts at the parent object, so the view can't find itself and forward to itself
    // without end.
    const SceneObject* parent = shareDragEventsWithParent ? object().parent() : nullptr;
    return parent ? parent->getAbove<ScrollView>() : nullptr;
}
void UISheetScrollView::press(bool down) {
    if (down) lastDrag = {};
    if (ScrollView* parent = ParentScrollView()) parent->press(down);
    if (!passThroughDragEvents) ScrollView::press(down);
}
void UISheetScrollView::drag(Vec2 delta) {
    lastDrag = delta;
    if (ScrollView* parent = ParentScrollView()) parent->drag(delta);
    if (!passThroughDragEvents) ScrollView::drag(delta);
}

static const Named<UISheetScrollView> s_named;

}  // namespace game

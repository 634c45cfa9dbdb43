// The scroll view of a sheet. Its content spans all rows, including those that no block draws.
#pragma once
#include "engine/ScrollView.h"

namespace game {

class UISheetScrollView : public ScrollView {
public:
    // Inside another scroll view: the first setting lets drags move that view too, the second keeps this one still.
    Setting<bool> shareDragEventsWithParent{"shareDragEventsWithParent", false};
    Setting<bool> passThroughDragEvents{"passThroughDragEvents", false};
    Vec2 lastDrag;  // the finger's last step in both directions; kept after the drag ends

    Bounds bounds() override;
    void press(bool down) override;
    void drag(Vec2 delta) override;

private:
    ScrollView* ParentScrollView() const;
};

}  // namespace game

// The scroll view of a sheet: its content is all rows, also those that no block draws.
#pragma once
#include "engine/ScrollView.h"

namespace game {

class UISheetScrollView : public ScrollView {
public:
    // Inside another scroll view: drags move that one too, or that one alone.
    Setting<bool> shareDragEventsWithParent{"shareDragEventsWithParent", false};
    Setting<bool> passThroughDragEvents{"passThroughDragEvents", false};
    Vec2 lastDrag;  // the finger's last step, also across the direction; it stays after the end

    Bounds bounds() override;
    void press(bool down) override;
    void drag(Vec2 delta) override;

private:
    ScrollView* ParentScrollView() const;
};

}  // namespace game

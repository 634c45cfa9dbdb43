// Tells the player for a moment that an order opens resource boxes. The component sits on the hint:
//     Bound<BoxHint> boxHint{"go_AutoResourceUse_Tooltip"};
//     boxHint->Show(boxes);  // may be called at any time: the hint appears only once for the same boxes
#pragma once
#include "core/ObjID.h"
#include "engine/Component.h"

namespace game {

class BoxHint final : public Component {
public:
    void Show(std::vector<ObjID> boxes);  // without any, the hint disappears

    void update() override;

private:
    std::vector<ObjID> m_boxes;
    double m_end = 0;
};

}  // namespace game

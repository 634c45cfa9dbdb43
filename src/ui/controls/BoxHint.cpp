/*
 * Shows the hint for a limited time and remembers its boxes to avoid repeating it.
 */
#include "ui/controls/BoxHint.h"

#include "engine/Frame.h"
#include "engine/Named.h"
#include "engine/SceneObject.h"

namespace game {

void BoxHint::Show(std::vector<ObjID> boxes) {
    // An empty list passes: it hides the hint and clears m_boxes, after which the same boxes count
    // as new.
    if (!boxes.empty() && boxes == m_boxes) return;  // the player has seen this hint already
    m_boxes = std::move(boxes);
    m_end = frame().time + 5;
    object().setActive(!m_boxes.empty());
}
void BoxHint::update() {
    if (frame().time >= m_end) object().setActive(false);
}

static const Named<BoxHint> s_named;

}  // namespace game

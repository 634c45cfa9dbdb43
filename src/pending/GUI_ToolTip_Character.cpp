/*
 * Takes over no depth from the given display and only calls NotBuilt.
 */
#include "ui/guides/GUI_ToolTip_Character.h"

#include "pending/NotBuilt.h"

namespace game {

void GUI_ToolTip_Character::SetDepth(const GUIDisplayBase&) {
    NotBuilt("GUI_ToolTip_Character::SetDepth");
}

}  // namespace game

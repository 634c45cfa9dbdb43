/*
 * Leaves the hero group as it is and ignores the flag.
 */
#include "ui/main/GUI_MainRightMenuBar.h"

#include "pending/NotBuilt.h"

namespace game {

void GUI_MainRightMenuBar::RefreshUI_HeroGroup(bool) {
    NotBuilt("GUI_MainRightMenuBar::RefreshUI_HeroGroup");
}

}  // namespace game

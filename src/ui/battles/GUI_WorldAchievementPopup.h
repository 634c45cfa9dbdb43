// The popup of the world war's achievements, for which GUI_WorldAchievementPopup_Sheet has the lists. What it shows of
// them isn't settled yet, so nothing opens it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_WorldAchievementPopup final : public PopupDisplay {};

}  // namespace game

// The main screen's menu on the right. So far only what others ask of it.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_MainRightMenuBar : public WindowDisplay {
public:
    void RefreshUI_HeroGroup(bool UseRate);
};

}  // namespace game

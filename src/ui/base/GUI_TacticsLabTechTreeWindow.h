// What can be learned in a branch of the laboratory. So far only what its openers hand to it.
#pragma once
#include "core/Enums.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_TacticsLabTechTreeWindow : public WindowDisplay {
public:
    struct PARAM {
        eLabCategory labCategory = eLabCategory::_Max;
        std::int32_t targetLabKind = 0;
        bool backToLab = false;                // the way back leads to the window before
        bool timedTaskHeroAutoSelect = false;  // at what is being learned
    };
};

}  // namespace game

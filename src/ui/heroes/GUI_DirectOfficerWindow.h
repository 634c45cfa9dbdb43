// A new hero steps up. So far only what its openers hand to it.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_DirectOfficerWindow : public WindowDisplay {
public:
    struct PARAM {
        std::uint64_t HeroKIND = 0;
    };
};

}  // namespace game

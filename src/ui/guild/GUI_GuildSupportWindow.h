// Where members of a guild help each other. So far only what its openers hand to it.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_GuildSupportWindow : public WindowDisplay {
public:
    enum class UIState { Support, Distribute_Personal, Distribute_Random };  // resources for one, or for some
    struct PARAM {
        UIState state = UIState::Support;
    };
};

}  // namespace game

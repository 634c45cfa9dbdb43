// Offers to move the player's base to his guild's land. So far only what its openers hand to it.
#pragma once
#include "core/FieldCell.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildMoveUserIslePopup : public PopupDisplay {
public:
    struct PARAM {
        FieldCell cell;
    };
};

}  // namespace game

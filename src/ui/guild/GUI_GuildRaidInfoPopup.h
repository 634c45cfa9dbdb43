// The raid of the player's guild. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildRaidInfoPopup : public PopupDisplay {
public:
    struct PARAM {
        int eOpenTab = 1;
    };
};

}  // namespace game

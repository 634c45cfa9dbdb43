// The player's guild has taken a city. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildCityResultInfoPopup : public PopupDisplay {
public:
    struct PARAM {
        ObjID cCityID;
        bool bCalledWin = false;
    };
};

}  // namespace game

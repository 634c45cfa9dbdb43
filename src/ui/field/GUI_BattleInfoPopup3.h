// Shows a target of the field map, and lets the player choose from where his squads leave. So far only what its openers
// hand to it; they use ui/troops/OpenDeparture.h.
#pragma once
#include "ui/system/PopupDisplay.h"
#include "ui/troops/GUI_SquadDepartureWindow.h"

namespace game {

class GUI_BattleInfoPopup3 : public PopupDisplay {
public:
    struct PARAM {
        GUI_SquadDepartureWindow::PARAM departure;  // for the window that comes next
    };
};

}  // namespace game

// Where the player chooses the squads that leave. So far only what its openers hand to it; they use OpenDeparture.h.
#pragma once
#include "model/troops/Departures.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_SquadDepartureWindow : public WindowDisplay {
public:
    struct PARAM {
        SquadDeparture departure;
        std::vector<ObjID> squads;  // chosen at first
    };
};

}  // namespace game

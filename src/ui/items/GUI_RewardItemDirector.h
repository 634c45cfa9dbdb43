// Shows rewards that pop up in the middle of the screen and fly to the player's bag. For resources, see
// GUI_ResourceDirector.
//     GUI_RewardItemDirector::ReserveResourceDirector(rewards);
//     GUI_RewardItemDirector::ReserveResourceDirector(rewards, {.immediately = true});
#pragma once
#include "ui/items/RewardFlights.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_RewardItemDirector final : public WindowDisplay {
public:
    // `rewards` have their amounts in Value1. Only items, treasures, elements and packages are shown; ShowALL shows
    // everything. The window closes itself once all have flown away. Null: there is nothing to show.
    static GUI_RewardItemDirector* ReserveResourceDirector(std::vector<ObjID> rewards, const RewardFlight& flight = {});
    static GUI_RewardItemDirector* ReserveResourceDirectorShowALL(std::vector<ObjID> rewards,
                                                                  const RewardFlight& flight = {});

    RewardFlights Director{"Director"};

protected:
    void OnClosed(bool forced) override;
};

}  // namespace game

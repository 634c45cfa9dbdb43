// What a destroyed structure leaves behind in an explore battle: it flies up over it.
//     GUI_HUDBattleRewardDirector::ReserveResourceDirector(structure, rewards);
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "ui/items/RewardFlights.h"

namespace game {

class WorldTarget;

class GUI_HUDBattleRewardDirector final : public BillboardDisplay {
public:
    struct PARAM {
        std::vector<ObjID> RewardList;
        RewardFlight flight;
    };
    static void ReserveResourceDirector(const WorldTarget& target, std::vector<ObjID> rewards,
                                        const RewardFlight& flight = {});

    RewardFlights Director{"Director"};

protected:
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
};

}  // namespace game

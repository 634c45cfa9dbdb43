// The rewards of a structure that was destroyed in an explore battle. They fly up over the structure.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "ui/items/RewardFlights.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDBattleRewardDirector final : public BillboardDisplay {
public:
    using PARAM = Plate::Loot;
    RewardFlights Director{"Director"};

protected:
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
};

}  // namespace game

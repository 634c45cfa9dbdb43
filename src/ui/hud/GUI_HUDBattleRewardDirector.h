// What a destroyed structure leaves behind in an explore battle: it flies up over it.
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

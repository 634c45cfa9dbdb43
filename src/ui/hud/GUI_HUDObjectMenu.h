// What the player can order an object of the world to do. So far only what its openers need.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDObjectMenu : public BillboardDisplay {
public:
    struct PARAM {
        std::vector<eWorldObjectOrder> operations;  // by button; NoneOrder leaves its place empty
    };
    bool CheckVisibleCondition() const { return IsOpened() && !IsRefreshing() && CanShow(); }
    Button* GetOrderButton(eWorldObjectOrder order) const;  // null when it isn't offered
};

}  // namespace game

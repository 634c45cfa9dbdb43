// The menu of orders for an object on the field map. Before an order is given, the player is asked about what it would
// cost him.
#pragma once
#include "ui/hud/GUI_HUDObjectMenu.h"

namespace game {

class GUI_HUDFieldObjectMenu final : public GUI_HUDObjectMenu {
protected:
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    void OnClickOrder(eWorldObjectOrder order) override;

private:
    void HideUnionPlate(bool hide);
    RoutineHandle m_asking;
};

}  // namespace game

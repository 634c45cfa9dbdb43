// The menu of orders for an object of the world: six buttons around it. The chosen order goes to the object, and the
// menu closes.
#pragma once
#include "engine/Animator.h"
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDObjectMenu : public BillboardDisplay {
public:
    struct PARAM {
        std::vector<eWorldObjectOrder> operations;  // by button; NoneOrder leaves its place empty
    };
    struct OrderSlot {
        Bound<Button> btnOrder{"btnOrder"};
        Bound<Sprite> sprIcon{"btnOrder/sprIcon"}, sprDimmed{"btnOrder/sprDimmed"};
        Bound<Label> lblName{"btnOrder/lblName"};
    };
    BoundGroups<OrderSlot> m_orders{"order", 6};
    Bound<Animator> animator{"animator"};

    GUI_HUDObjectMenu() : BillboardDisplay(eHUDMirroredTransform::Menu) {}
    bool CheckVisibleCondition() const { return IsOpened() && !IsRefreshing() && CanShow(); }
    const std::vector<eWorldObjectOrder>& Orders() const { return m_param.operations; }
    Button* GetOrderButton(eWorldObjectOrder order) const;       // null when it isn't offered
    eWorldObjectOrder LastOrder() const { return m_lastOrder; }  // the order that closed the menu

protected:
    virtual void OnClickOrder(eWorldObjectOrder order) { RunOrder(order); }
    void RunOrder(eWorldObjectOrder order);
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    void OnClickSlot(int slot);
    eWorldObjectOrder OrderAt(std::size_t slot) const;

    PARAM m_param;
    eWorldObjectOrder m_lastOrder{};
};

}  // namespace game

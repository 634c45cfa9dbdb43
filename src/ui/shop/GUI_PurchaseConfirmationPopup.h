// Shows one thing with its price before the player buys it.
//     Open<GUI_PurchaseConfirmationPopup>({.content = ObjID(EnumCategory::Item, kind), .buy = build});  // at its price
//     Open<GUI_PurchaseConfirmationPopup>({.content = reward, .name = …, .price = ObjID(EnumCategory::Gem, 0, 500),
//                                          .buy = buy});                                      // at a market's price
#pragma once
#include <functional>

#include "core/ObjID.h"
#include "ui/controls/Controls.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_PurchaseConfirmationPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID content = {};  // a resource, an item or a package
        std::string name = {};
        ObjID price = {};  // the amount in Value1; empty: the price in the item's row
        bool isEnough = true;
        std::function<void()> buy = {};
    };

    Bound<Label> lbl_ItemDesc{"lbl_ItemDesc"}, lbl_Price{"btn_Buy/lbl_Price"};
    Bound<Sprite> spr_resource{"btn_Buy/spr_resource"};
    Bound<Button> btn_Buy{"btn_Buy"};
    BoundGroup<ItemSlot> itemSlot{"itemSlot"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void ShowItem();
    void ShowPrice(const ObjID& price);
    void OnClickBuy();

    PARAM m_param;
};

}  // namespace game

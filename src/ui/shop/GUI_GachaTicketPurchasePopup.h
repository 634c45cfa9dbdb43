// Sells the tickets of a draw for gems.
//     Open<GUI_GachaTicketPurchasePopup>({.gachaKind = COMMON_GACHA_INFO::CONST_BASIC_GACHA_KIND});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GachaTicketPurchasePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t gachaKind = 0;  // of COMMON_GACHA_INFO
    };
    // The widgets of one offer. m_purchaseSlots repeats this set, so a widget added here has to
    // exist in each slot of the layout.
    struct PurchaseSlot {
        BoundList<Sprite> spr_ticketIcons{"spr_ticketIcons", 3};
        Bound<Label> lbl_amount{"lbl_amount"}, lbl_price{"lbl_price"};
        Bound<Label> lbl_disCount{"lbl_disCount"};  // the price without the sale
        Bound<SceneObject> go_sale{"go_sale"};
        // The path runs through go_sale, so this label sits beneath that object in the layout.
        Bound<Label> lbl_sale{"go_sale/lbl_sale"};
        Bound<UIButtonEx> btn_purchase{"btn_purchase"};
    };
    static constexpr int MAX_SLOT_CNT = 4;
    Bound<Label> m_lblTitle{"m_lblTitle"};
    BoundGroups<PurchaseSlot> m_purchaseSlots{"m_purchaseSlots", MAX_SLOT_CNT};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClick_Purchase(int slot);
    // Takes a product, whereas OnClick_Purchase takes the number of a slot; both are plain
    // integers, so the compiler won't notice a mix-up.
    void Buy(std::int64_t product);

    PARAM m_param;
};

}  // namespace game

// Lists what a box holds: of a product, before it is bought, or of what the player has got. So far only what its
// openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "platform/shop/PaymentManager.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BoxPackagePopup : public PopupDisplay {
public:
    struct Part {
        std::string title;  // "Day 1 to 30"
        std::vector<ObjID> items;
    };
    struct Offer {  // can be bought here
        ProductType type{};
        int PackageKind = 0;
        PurchaseDetails details;
        bool PurchaseAble = true;
        std::function<void()> onPurchase;  // after the button to buy it
    };
    struct PARAM {
        std::string title;  // empty: as in the template
        std::vector<Part> contents;
        std::optional<Offer> offer = {};
        std::function<void()> onClosed = {};
    };
};

}  // namespace game

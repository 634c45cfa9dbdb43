// Shows the mails that have brought what was bought. So far only what its openers hand to it.
#pragma once
#include "core/EnumsFwd.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ShopPurchaseCompletePopup : public PopupDisplay {
public:
    struct PARAM {
        std::vector<std::int64_t> MailIDs;
        ProductType nProductType{};
        std::string szProductID;
    };
};

}  // namespace game

// Offers that run out soon. So far only what its openers hand to it.
#pragma once
#include "core/EnumsFwd.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_FlashSalePopup : public PopupDisplay {
public:
    struct PARAM {
        EnumUserShopFlashSaleGroup group{};
        std::int64_t MainProductKIND = 0;  // shown first
    };
};

}  // namespace game

// Offers an item for gold. Not written yet: opening it names the window that lacks.
#pragma once
#include <cstdint>
#include <functional>

#include "core/Enums.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemBuyPopup final : public PopupDisplay {
public:
    struct PARAM {
        EnumResourcePoint resource{};  // that it fills
        std::int64_t itemKind = 0;
        int count = 1;
        std::function<void()> cbGoldShop = {};  // he lacks the gold and wants to buy some
    };
};

}  // namespace game

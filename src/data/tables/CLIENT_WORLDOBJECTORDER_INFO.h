// The menus of objects in the territory and on the field map: what can be ordered, and how its button looks.
#pragma once
#include <vector>

#include "core/EnumsFwd.h"
#include "data/tables/base/CLIENT_WORLDOBJECTORDER_INFO.h"

namespace game {

class CLIENT_WORLDOBJECTORDER_INFO final : public gen::CLIENT_WORLDOBJECTORDER_INFO {
public:
    // The orders of the six buttons, with NoneOrder for hidden ones; empty if there is no such menu.
    std::vector<eWorldObjectOrder> GetMENUArray(std::int64_t category, std::int64_t menuType) const {
        const tagMENU* const menu = GetMENU(category, menuType);
        if (!menu) return {};
        return {menu->Button1, menu->Button2, menu->Button3, menu->Button4, menu->Button5, menu->Button6};
    }
};

}  // namespace game

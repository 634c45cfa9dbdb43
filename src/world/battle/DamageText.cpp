#include "world/battle/DamageText.h"

#include <cstdlib>

#include "pending/NotBuilt.h"

namespace game {

std::string MakeDamageText(std::int64_t amount, EnumDamageType type) {
    switch (type) {
        case EnumDamageType::Miss:
            return {};
        case EnumDamageType::Recovery:
            return std::to_string(std::abs(amount));
        default:
            return std::to_string(amount);
    }
}

void CreateDamageText(const ObjID& /*unitID*/, std::int64_t /*amount*/, EnumDamageType /*type*/) {
    NotBuilt("GUI_BattleDamageText");  // an "FX_UI_DAMAGETEXT" for each, while the window is open and the unit seen
}

}  // namespace game

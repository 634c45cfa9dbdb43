#include "world/battle/DamageText.h"

#include <cstdlib>

#include "ui/battles/GUI_BattleDamageText.h"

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

void CreateDamageText(const ObjID& unitID, std::int64_t amount, EnumDamageType type) {
    GUI_BattleDamageText::Tell(unitID, type, MakeDamageText(amount, type));
}

}  // namespace game

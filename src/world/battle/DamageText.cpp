/*
 * Turns an amount into its text: a miss has none, a recovery drops the sign, the rest keep it.
 */
#include "world/battle/DamageText.h"

#include <cstdlib>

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

}  // namespace game

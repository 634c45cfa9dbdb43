/*
 * Chooses the effect rows that mark a defending unit in battle. Units of the listed categories get
 * one mark, aircraft a second one on top, and other categories get an empty list.
 */
#include "data/tables/CLIENT_EFFECT_INFO.h"

#include <algorithm>

#include "core/Enums.h"

namespace game {

std::vector<const CLIENT_EFFECT_INFO::tagTABLE*> CLIENT_EFFECT_INFO::GetBattleUnitSelectEffect(
    EnumBattleSelectEffectType type, EnumCategory category) const {
    constexpr EnumCategory kMarked[] = {EnumCategory::Hero,     EnumCategory::Soldier, EnumCategory::Vehicle,
                                        EnumCategory::Aircraft, EnumCategory::Boss,    EnumCategory::Artillery,
                                        EnumCategory::Structure};
    std::vector<const tagTABLE*> effects;
    if (type != EnumBattleSelectEffectType::Defender) return effects;
    if (std::ranges::find(kMarked, category) == std::end(kMarked)) return effects;
    // An effect that the table lacks is left out, so the result holds no null pointers but can be
    // shorter than the calls below suggest.
    const auto add = [&](std::int64_t kind) {
        if (const tagTABLE* const effect = GetTABLE(kind)) effects.push_back(effect);
    };
    add(FX_UI_SELECT_DEF_01);
    if (category == EnumCategory::Aircraft) add(FX_UI_SELECT_DEF_02);
    return effects;
}

}  // namespace game

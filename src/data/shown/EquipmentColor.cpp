/*
 * Looks up an equipment level, counted from 0, in a table with one colour for text and one for
 * effects; levels outside 0 to 5 are white.
 */
#include "data/shown/EquipmentColor.h"

#include <iterator>

#include "data/shown/FontColor.h"

namespace game {

engine::Color Util::GetEquipmentTierColor(int level, EquipmentColorOf use) {
    static constexpr struct {
        std::uint32_t text, effect;
    } kColors[] = {
        {0x8AA546, 0x5DB703}, {0x69AAC1, 0x0060FF}, {0xAE7ECD, 0x8F1CFF},
        {0xE9C94C, 0xC39500}, {0xC97856, 0xFF7A00}, {0xCA5CA9, 0xCA5CA9},
    };
    if (level < 0 || level >= std::ssize(kColors)) return MakeRGBToColor(0xFFFFFF);
    return MakeRGBToColor(use == EquipmentColorOf::Text ? kColors[level].text : kColors[level].effect);
}

}  // namespace game

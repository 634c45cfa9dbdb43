/*
 * Finds the KIND of the default skin for a type by a search through a short list of pairs.
 */
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"

#include <utility>

namespace game {

std::int32_t COMMON_CUSTOMIZING_INFO::GetDefaultSkinKIND(EnumCustomizingType type) const {
    const std::pair<EnumCustomizingType, std::int32_t> kinds[] = {
        {EnumCustomizingType::IsleSkin, DEFAULT_ISLE_SKIN_KIND},
        {EnumCustomizingType::PortraitSkin, DEFAULT_PORTRAIT_SKIN_KIND},
        {EnumCustomizingType::NameSkin, DEFAULT_NAME_SKIN_KIND},
        {EnumCustomizingType::TalkBoxSkin, DEFAULT_TALKBOX_SKIN_KIND},
        {EnumCustomizingType::TroopSkin, DEFAULT_TROOPSKIN_KIND},
    };
    for (const auto& [of, kind] : kinds) {
        if (of == type) return kind;
    }
    // Types that aren't in the list end here, so a new default skin needs its own pair above.
    return 0;
}

}  // namespace game

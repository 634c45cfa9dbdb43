// Skins for what other players see: a player's isle, portrait, name, messages, emoticons and troops.
#pragma once
#include "core/Enums.h"
#include "data/tables/base/COMMON_CUSTOMIZING_INFO.h"

namespace game {

class COMMON_CUSTOMIZING_INFO final : public gen::COMMON_CUSTOMIZING_INFO {
public:
    // Only skins that players can see.
    Rows<tagTABLE> GetCustomizingGroup(EnumCustomizingType type) const { return GetTABLEsOfType(type, true); }
    // The skin that every player has from the start; 0: there is none.
    std::int32_t GetDefaultSkinKIND(EnumCustomizingType type) const;
    // The row of CUSTOMMAXBUFF that limits a buff. So far none does.
    std::int64_t GetCustomizingMaxBuffKey(EnumBuffCategory, EnumBuffRecipient) const { return 0; }
};

}  // namespace game

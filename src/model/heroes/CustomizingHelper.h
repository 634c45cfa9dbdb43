// Adds up the buffs of several skins, by what the buffs change and for whom.
//     CustomizingBuffs sums;
//     for (const std::int64_t kind : User::CustomizingContainer().GetPassiveBuffSkinList()) {
//         Util::InsertBuffInfo(sums, kind);
//     }
#pragma once
#include <cstdint>
#include <map>
#include <utility>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"

namespace game {

struct CustomizingBuffInfo {
    std::vector<std::int64_t> lstCustomizingKind;  // skins whose buffs are included
    std::int64_t nTotalBuffValue = 0;

    std::vector<ObjID> GetActiveBuff() const;  // the buffs of these skins
};
using CustomizingBuffs = std::map<std::pair<EnumBuffCategory, EnumBuffRecipient>, CustomizingBuffInfo>;

namespace Util {
// These return false when the tables don't have the skin or one of its buffs.
bool InsertBuffInfo(CustomizingBuffs& sums, std::int64_t customizingKind);
bool DeleteBuffInfo(CustomizingBuffs& sums, std::int64_t customizingKind);
}  // namespace Util

}  // namespace game

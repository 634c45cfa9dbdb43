// What the buffs of several looks add up to, by what they change and for whom.
//     CustomizingBuffs sums;
//     for (const std::int64_t kind : User::CustomizingContainer().GetPassiveBuffSkinList()) Util::InsertBuffInfo(sums,
//     kind);
#pragma once
#include <cstdint>
#include <map>
#include <utility>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"

namespace game {

struct CustomizingBuffInfo {
    std::vector<std::int64_t> lstCustomizingKind;  // whose buffs count
    std::int64_t nTotalBuffValue = 0;

    std::vector<ObjID> GetActiveBuff() const;  // theirs
};
using CustomizingBuffs = std::map<std::pair<EnumBuffCategory, EnumBuffRecipient>, CustomizingBuffInfo>;

namespace Util {
// False when the tables don't know the look or one of its buffs.
bool InsertBuffInfo(CustomizingBuffs& sums, std::int64_t customizingKind);
bool DeleteBuffInfo(CustomizingBuffs& sums, std::int64_t customizingKind);
}  // namespace Util

}  // namespace game

// Uses an item that helps the player for some time: a buff or a shield. The player is asked first if he would lose
// something, and a pointless use is refused.
//     if (Util::ConfirmToUseItem(itemKind).CanUse) Util::UseItem(itemKind);
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"
#include "core/Ptr.h"
#include "net/Error.h"

namespace game {
struct UserTimedTaskObj;

namespace Util {

struct ConfirmToUseItemResult {
    bool CanUse = false;
    // E_BUILDING_CONSUMPTIONS together with CanUse means that the player pays for the items that he lacks.
    proto::Error ErrorCode = proto::Error::E_FAILED;
    std::int64_t itemKIND = 0;
};
ConfirmToUseItemResult ConfirmToUseItem(std::int64_t itemKind, std::int64_t count = 1, bool canPay = false);

void UseItem(std::int64_t itemKind);  // only items of the types BUFF, STATICBUFF and SHIELD

// The running buff from an item of the group, or from a treasure of the kind; null when there is none.
Ptr<const UserTimedTaskObj> GetTimedTaskBuff(EnumCategory category, std::int64_t groupOrKind);
inline auto GetTimedTaskBuff(EnumItemBuffGroup group) {
    return GetTimedTaskBuff(EnumCategory::Item, static_cast<std::int64_t>(group));
}

}  // namespace Util
}  // namespace game

// Using an item that makes the player's life easier for some time: a buff or a shield. What would be lost by it is
// asked first, and what makes no sense is refused.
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
    proto::Error ErrorCode = proto::Error::E_FAILED;  // E_BUILDING_CONSUMPTIONS, and he can: he pays for what he lacks
    std::int64_t itemKIND = 0;
};
ConfirmToUseItemResult ConfirmToUseItem(std::int64_t itemKind, std::int64_t count = 1, bool canPay = false);

void UseItem(std::int64_t itemKind);  // of the types BUFF, STATICBUFF and SHIELD

// The buff that runs of a group of items, or from a treasure of that kind; null when there is none.
Ptr<const UserTimedTaskObj> GetTimedTaskBuff(EnumCategory category, std::int64_t groupOrKind);
inline auto GetTimedTaskBuff(EnumItemBuffGroup group) {
    return GetTimedTaskBuff(EnumCategory::Item, static_cast<std::int64_t>(group));
}

}  // namespace Util
}  // namespace game

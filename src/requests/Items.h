// Requests about inventory and crafting.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

bool SendGS_CRAFT_ITEM_REQ(std::int32_t kind, std::int32_t count, bool rightNow);
bool SendGS_CRAFT_EQUIP_UPGRADE_REQ(const ObjID& equipmentObjID, const ObjID& heroID, std::int32_t addLevel);
bool SendGS_INVEN_SELL_EQUIP_REQ(const ObjID& equipment);

// Only one item is used at a time: until the server has answered, or for five seconds, others are dropped.
bool GS_INVEN_USE_BUFF_REQ(std::int64_t itemKind);
bool GS_INVEN_USE_STATICBUFF_REQ(std::int64_t itemKind);
bool GS_INVEN_USE_SHIELD_REQ(std::int64_t itemKind);

}  // namespace game::SendHandle

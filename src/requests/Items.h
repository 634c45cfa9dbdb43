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

// Items are used or sold one at a time: until the server answers, or for five seconds, further requests aren't sent.
bool SendGS_INVEN_SELL_EQUIP_REQ(const ObjID& equipment);
bool SendGS_INVEN_USE_RESOURCE_REQ(const ObjID& item, std::int64_t count, bool onlyInPossession);
bool SendGS_INVEN_USE_PACKAGE_REQ(const ObjID& item, std::int64_t count);
bool SendGS_INVEN_USE_UNIT_REQ(const ObjID& item, std::int64_t count);
bool SendGS_INVEN_SNIPER_USE_ITEM_REQ(const ObjID& item, std::int64_t count);
bool SendGS_INVEN_USE_HEROLEVELUP_REQ(const ObjID& item, const ObjID& hero);
bool SendGS_INVEN_USE_SELECTITEM_REQ(const ObjID& item, const ObjID& selected, std::int64_t count);
bool SendGS_INVEN_USE_CUSTOMIZING_REQ(const ObjID& item, bool applyCustomizing);
bool SendGS_INVEN_USE_SEASON_PASS_REQ(const ObjID& item, std::int32_t count);
bool SendGS_INVEN_USE_BUFF_REQ(std::int64_t itemKind);
bool SendGS_INVEN_USE_STATICBUFF_REQ(std::int64_t itemKind);
bool SendGS_INVEN_USE_SHIELD_REQ(std::int64_t itemKind);

}  // namespace game::SendHandle

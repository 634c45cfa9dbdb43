#include "requests/Items.h"

#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "net/request/GS_CRAFT.h"
#include "net/request/GS_INVEN.h"

namespace game {

bool SendHandle::SendGS_CRAFT_ITEM_REQ(std::int32_t kind, std::int32_t count, bool rightNow) {
    return Send(request::GS_CRAFT_ITEM_REQ{.KIND = kind, .Count = count, .RightNow = rightNow});
}
bool SendHandle::SendGS_CRAFT_EQUIP_UPGRADE_REQ(const ObjID& equipmentObjID, const ObjID& heroID,
                                                std::int32_t addLevel) {
    return Send(request::GS_CRAFT_EQUIP_UPGRADE_REQ{.Item = equipmentObjID, .OwnerID = heroID, .AddLevel = addLevel});
}
bool SendHandle::SendGS_INVEN_SELL_EQUIP_REQ(const ObjID& equipment) {
    return Send(request::GS_INVEN_SELL_EQUIP_REQ{.Equipments = {equipment}});
}

template <class Request>
static bool SendUse(const Request& request) {
    if (RuntimeData::IsInventoryLocked()) return false;
    RuntimeData::LockInventoryPacket();
    return Send(request);
}
bool SendHandle::GS_INVEN_USE_BUFF_REQ(std::int64_t itemKind) {
    return itemKind != 0 && SendUse(request::GS_INVEN_USE_BUFF_REQ{.ItemKIND = itemKind});
}
bool SendHandle::GS_INVEN_USE_STATICBUFF_REQ(std::int64_t itemKind) {
    return itemKind != 0 && SendUse(request::GS_INVEN_USE_STATICBUFF_REQ{.ItemKIND = itemKind});
}
bool SendHandle::GS_INVEN_USE_SHIELD_REQ(std::int64_t itemKind) {
    return itemKind != 0 && SendUse(request::GS_INVEN_USE_SHIELD_REQ{.ItemKIND = itemKind});
}

}  // namespace game

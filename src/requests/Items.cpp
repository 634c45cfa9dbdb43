/*
 * Sends crafting and inventory requests, and keeps the inventory ones from overlapping. Crafting
 * goes straight to Send, while each inventory request passes through SendUse, which checks and
 * sets one lock in RuntimeData. As they share that lock, a sale just sent also holds back a buff
 * or a shield. A false result can therefore mean a bad argument, a held lock or a failed send.
 */
#include "requests/Items.h"

#include "model/User.h"
#include "model/heroes/HeroContainer.h"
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
template <class Request>
static bool SendUse(const Request& request) {
    // The lock is tested before Send, so a second tap sends nothing. It is set only after Send
    // succeeds; setting it earlier would block the inventory after a failed send, with no answer
    // to wait for.
    if (RuntimeData::IsInventoryLocked() || !Send(request)) return false;
    RuntimeData::LockInventoryPacket();
    return true;
}
bool SendHandle::SendGS_INVEN_SELL_EQUIP_REQ(const ObjID& equipment) {
    // The request takes a list, so the single id becomes a list of one.
    return SendUse(request::GS_INVEN_SELL_EQUIP_REQ{.Equipments = {equipment}});
}
bool SendHandle::SendGS_INVEN_USE_RESOURCE_REQ(const ObjID& item, std::int64_t count, bool onlyInPossession) {
    return SendUse(
        request::GS_INVEN_USE_RESOURCE_REQ{.ItemID = item, .Count = count, .UseOnlyInPossession = onlyInPossession});
}
bool SendHandle::SendGS_INVEN_USE_PACKAGE_REQ(const ObjID& item, std::int64_t count) {
    const bool sent = SendUse(request::GS_INVEN_USE_PACKAGE_REQ{.ItemID = item, .Count = count});
    // Cleared only when the request went out. If the lock or Send refused it, the flag keeps its
    // value.
    if (sent) User::HeroContainer().canRecruit = false;
    return sent;
}
bool SendHandle::SendGS_INVEN_USE_UNIT_REQ(const ObjID& item, std::int64_t count) {
    return SendUse(request::GS_INVEN_USE_UNIT_REQ{.ItemID = item, .Count = count});
}
bool SendHandle::SendGS_INVEN_USE_CUSTOMIZING_REQ(const ObjID& item, bool applyCustomizing) {
    return SendUse(request::GS_INVEN_USE_CUSTOMIZING_REQ{.ItemID = item, .ApplyCustomizing = applyCustomizing});
}
bool SendHandle::SendGS_INVEN_USE_SEASON_PASS_REQ(const ObjID& item, std::int32_t count) {
    return SendUse(request::GS_INVEN_USE_SEASON_PASS_REQ{.ItemID = item, .Count = count});
}

// In the next three requests, the third word of an id must be 0.
static ObjID Short(const ObjID& id) {
    // This looks as if it changes nothing, but it is the step that fulfils the rule above.
    // Returning id directly would let its third word through.
    return id.ModDatabaseID(id.DatabaseID());
}
bool SendHandle::SendGS_INVEN_SNIPER_USE_ITEM_REQ(const ObjID& item, std::int64_t count) {
    return SendUse(request::GS_INVEN_SNIPER_USE_ITEM_REQ{.ItemID = Short(item), .Count = count});
}
bool SendHandle::SendGS_INVEN_USE_HEROLEVELUP_REQ(const ObjID& item, const ObjID& hero) {
    return SendUse(request::GS_INVEN_USE_HEROLEVELUP_REQ{.ItemID = Short(item), .HeroID = Short(hero)});
}
bool SendHandle::SendGS_INVEN_USE_SELECTITEM_REQ(const ObjID& item, const ObjID& selected, std::int64_t count) {
    return SendUse(
        request::GS_INVEN_USE_SELECTITEM_REQ{.ItemID = Short(item), .SelectItemID = Short(selected), .Count = count});
}

bool SendHandle::SendGS_INVEN_USE_BUFF_REQ(std::int64_t itemKind) {
    // Buffs and shields are named by item kind, not by ObjID. Kind 0 returns false before SendUse
    // runs, so it neither sends nor takes the lock.
    return itemKind != 0 && SendUse(request::GS_INVEN_USE_BUFF_REQ{.ItemKIND = itemKind});
}
bool SendHandle::SendGS_INVEN_USE_STATICBUFF_REQ(std::int64_t itemKind) {
    return itemKind != 0 && SendUse(request::GS_INVEN_USE_STATICBUFF_REQ{.ItemKIND = itemKind});
}
bool SendHandle::SendGS_INVEN_USE_SHIELD_REQ(std::int64_t itemKind) {
    return itemKind != 0 && SendUse(request::GS_INVEN_USE_SHIELD_REQ{.ItemKIND = itemKind});
}

}  // namespace game

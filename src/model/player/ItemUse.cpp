/*
 * Checks whether a timed item can be used and sends the request that fits its type.
 * ConfirmToUseItem compares the count with the inventory and, if allowed, with the price of the
 * missing items; UseItem doesn't repeat that check, so callers do it first. UseItem then branches
 * by item type, and the buff and shield branches look for a running task that the new one would
 * replace. Depending on what they find, they refuse with a toast, ask the player, or send at once.
 */
#include "model/player/ItemUse.h"

#include <cstdlib>

#include "core/PlayerMessage.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/time/TimeCheck.h"
#include "data/rows/ResourcePoint.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Log.h"
#include "model/User.h"
#include "model/base/LabContainer.h"
#include "model/base/PlunderContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/player/CShieldHelper.h"
#include "model/player/Prices.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/NetErrorHelper.h"
#include "requests/Items.h"

namespace game {

using Task = Ptr<const UserTimedTaskObj>;

static const ItemRow* RowOf(std::int64_t itemKind) {
    return COMMON_ITEM_INFO::Instance().GetTABLE(itemKind);
}
static std::uint64_t ContentOf(const ItemRow& item) {
    return ObjID::MakeContentID(EnumCategory::Item, item.KIND);
}

Util::ConfirmToUseItemResult Util::ConfirmToUseItem(std::int64_t itemKind, std::int64_t count, bool canPay) {
    const ItemRow* const item = RowOf(itemKind);
    if (!item || count <= 0) return {};
    // An item used one at a time needs only one in stock, whatever the count. Otherwise 5 wanted
    // with 3 held gives a lack of 2, and only those 2 are priced below.
    const std::int64_t lack =
        (item->UseOneAtATime ? 1 : count) - User::InventoryContainer().GetItemCount(ContentOf(*item));
    if (lack <= 0) return {true, proto::Error::E_SUCCCEED, itemKind};
    if (!item->AcceptToUseWhenEmpty || !canPay) return {false, proto::Error::E_INVEN_LACK_ITEM, itemKind};

    // Items without a buff group have a fixed price, so the table's consumptions are checked
    // directly. Grouped items go through ApplyConsumptionsWeight first, because their gold price
    // depends on a resource amount of the group.
    if (GetItemBuffGroup(ContentOf(*item)) == EnumItemBuffGroup::NONE) {
        const bool canAfford = VerifyConsumptions({}, item->Consumptions, static_cast<int>(lack));
        return {canAfford, proto::Error::E_BUILDING_CONSUMPTIONS, itemKind};
    }
    auto prices = ConvertConsumptions(item->Consumptions, lack);
    ApplyConsumptionsWeight(itemKind, prices);
    return {VerifyConsumptionsNew(prices), proto::Error::E_BUILDING_CONSUMPTIONS, itemKind};
}

// The manager may still hold a task whose end time has passed, so expired ones are skipped.
// Treasures are matched by their own kind, items by the group in their table row; an item without
// a row never matches.
Task Util::GetTimedTaskBuff(EnumCategory category, std::int64_t groupOrKind) {
    return User::UserTimedTaskManager().First(EnumAcceleration::ItemBuff, [&](const UserTimedTaskObj& task) {
        const bool ofTreasure = task.TargetCategory() == EnumCategory::Treasure;  // treasures have kinds of their own
        if (IsTimeExpired(task.EndTime) || ofTreasure != (category == EnumCategory::Treasure)) return false;
        if (ofTreasure) return task.TargetKind() == groupOrKind;
        const ItemRow* const item = RowOf(task.TargetKind());
        return item && item->Group == groupOrKind;
    });
}

// Strictly longer: a running buff with exactly as much time left doesn't block the new one.
static bool LastsLonger(const UserTimedTaskObj& task, std::int64_t seconds) {
    return Util::GetRemainedTime(task.EndTime) > std::chrono::seconds(seconds);
}
static void Refuse(std::string_view textKey) {
    PlayerMessage::Toast(Util::Text(textKey));
}
static void AskToReplace(const std::string& running, std::function<void(bool yes)> then) {
    PlayerMessage::Ask(Util::Text("COMMANDER_POPNAME_01"),
                       Util::TextFormat("COMMON_UI_POPUP_SHIELD_BUY_CHANGE", running), PlayerMessage::Buttons::YesNo,
                       std::move(then));
}

// How much a buff changes its first property; negative when it lowers the value.
static std::int64_t StrengthOf(const IQDTBuff& buff) {
    return buff.GetProperties().empty() ? 0 : buff.GetProperties().begin()->Value2();
}
// Two lowering buffs are compared by size: -20 against -10 becomes 20 >= 10, so -20 is the
// stronger. A tie counts as stronger, which makes SendBuff refuse a different buff of equal
// strength.
static bool IsStronger(const IQDTBuff& one, const IQDTBuff& other) {
    const std::int64_t left = StrengthOf(one), right = StrengthOf(other);
    return left < 0 && right < 0 ? -left >= -right : left >= right;
}

// Looks for the running buff that this item would replace, then refuses or asks before sending.
// Different buffs are compared by strength, the same buff by the time it lasts.
static void SendBuff(const ItemRow& item) {
    const EnumItemBuffGroup group = Util::GetItemBuffGroup(ContentOf(item));
    // The learned static buff already covers this group, so a timed one is refused before any
    // running task is looked up.
    if (group == EnumItemBuffGroup::ConstructSlot &&
        User::LabContainer().IsLearned(COMMON_CONST_INFO::CONSTRUCTION_STATIC_BUFF_KIND)) {
        return Refuse("E_ACTIVE_STATIC_BUFF");
    }
    // This path sends without looking for a running buff, so the player isn't asked about a
    // replacement.
    if (group == EnumItemBuffGroup::NONE && !User::InventoryContainer().GetItem(ContentOf(item))) {  // bought right now
        SendHandle::SendGS_INVEN_USE_BUFF_REQ(item.KIND);
        return;
    }
    // Buffs of one group replace each other, whichever item they came from. Without a group, only
    // a task from the very same item counts as running.
    const Task running =
        group != EnumItemBuffGroup::NONE
            ? Util::GetTimedTaskBuff(group)
            : User::UserTimedTaskManager().First(EnumAcceleration::ItemBuff, [&](const UserTimedTaskObj& task) {
                  return task.TargetObjID.ContentID() == ContentOf(item);
              });
    if (!running) {
        SendHandle::SendGS_INVEN_USE_BUFF_REQ(item.KIND);
        return;
    }
    const ItemRow* const old = RowOf(running->TargetKind());
    if (!old) return;
    const auto buffOf = [](const ItemRow& row) {
        return ObjIDAnalyzer::FindInElements(
            row.Properties, [](const ObjID& property) { return property.Category() == EnumCategory::Buff; });
    };
    const ObjID before = buffOf(*old), after = buffOf(item);
    // ContentID leaves the values out, so the same buff with another duration lands in the else
    // branch. There Value1 is the new duration in seconds: with 2 hours left, an item of 3600 is
    // refused.
    if (before.ContentID() != after.ContentID()) {
        const auto& buffs = COMMON_BUFF_INFO::Instance();
        const IQDTBuff* const left = buffs.GetQDTBuffData(before);
        const IQDTBuff* const right = buffs.GetQDTBuffData(after);
        if (!left || !right) return;
        if (IsStronger(*left, *right)) return Refuse("E_BASE_BUFF_OVER");
    } else if (LastsLonger(*running, after.Value1())) {
        return Refuse("E_BASE_BUFF_CHANGE");
    }
    // The callback keeps only the kind, copied, because the answer can come after this function
    // has returned.
    AskToReplace(Util::Text(old->Name), [kind = item.KIND](bool yes) {
        if (yes) SendHandle::SendGS_INVEN_USE_BUFF_REQ(kind);
    });
}

// A static buff shows up as a learned lab entry, not as a timed task. One property that is already
// learned is enough to refuse the whole item.
static void SendStaticBuff(const ItemRow& item) {
    for (const ObjID& property : item.Properties) {
        if (property.Category() == EnumCategory::Lab &&
            User::LabContainer().IsLearned(static_cast<std::int32_t>(property.KIND()))) {
            return Refuse("E_BUFF_ITEM_USE_DUPLICATE");
        }
    }
    SendHandle::SendGS_INVEN_USE_STATICBUFF_REQ(item.KIND);
}

// A shield frees the heroes that the player has captured, so he is asked first.
static void Protect(std::int64_t shieldKind) {
    // Only the plunder result leads to the message box, which gets the shield's kind to carry on
    // with. With every other result the request goes out.
    if (CShieldHelper::CanApplyShield() == proto::Error::E_ITEM_CANNOT_USE_SHIELD_PLUNDER) {
        PlunderContainer::ShowPlunderMessageBox(shieldKind);
    } else {
        SendHandle::SendGS_INVEN_USE_SHIELD_REQ(shieldKind);
    }
}
// Runs the checks from general to specific: may he keep a shield at all, does the region allow it,
// and would a running shield be lost. Protect comes last, after the player has agreed to a
// replacement.
static void SendShield(const ItemRow& item) {
    auto error = CShieldHelper::CanKeepShield();
    // The region is only checked after the first check has succeeded, so an earlier error isn't
    // overwritten.
    if (error == proto::Error::E_SUCCCEED) error = CShieldHelper::CanApplyShieldInRegion();
    if (error == proto::Error::E_ITEM_CANNOT_USE_SHIELD_CITY_REGION) return Refuse("E_ITEM_CANNOT_USE_SHIELD_CITY");
    if (error == proto::Error::E_ITEM_CANNOT_USE_SHIELD_REGION) return Refuse("E_ITEM_CANNOT_USE_SHIELD_REGION");
    if (error != proto::Error::E_SUCCCEED) {
        PlayerMessage::Notice(Util::Text("UI_COMMON_NOTICE"), NetErrorHelper::GetErrorMsg(error));
        return;
    }
    const Task running = CShieldHelper::GetShield();
    // A guild shield doesn't count as a loss, so the new shield goes ahead without a comparison or
    // a question about replacing it.
    if (!running || CShieldHelper::IsGuildShield(running.get())) return Protect(item.KIND);
    const ObjID duration = ObjIDAnalyzer::FindInElements(
        item.Properties, [](const ObjID& property) { return property.Category() == EnumCategory::Shield; });
    // Value1 of the shield property is its duration in seconds. A running shield that lasts longer
    // is kept; with an equal or shorter rest the player is asked.
    if (!item.Properties.empty() && LastsLonger(*running, duration.Value1())) return Refuse("E_BASE_BUFF_CHANGE");
    AskToReplace(RowOf(running->TargetKind()) ? Util::Text("ITEM_ASSET_31000_NAME") : std::string(),
                 [kind = item.KIND](bool yes) {
                     // Agreeing here leads to Protect, so a second question about plunder can
                     // follow.
                     if (yes) Protect(kind);
                 });
}

// Unknown kinds are ignored silently, while a known item of another type is logged and nothing is
// sent.
void Util::UseItem(std::int64_t itemKind) {
    const ItemRow* const item = RowOf(itemKind);
    if (!item) return;
    switch (item->Type) {
        case EnumItemType::BUFF:
            return SendBuff(*item);
        case EnumItemType::STATICBUFF:
            return SendStaticBuff(*item);
        case EnumItemType::SHIELD:
            return SendShield(*item);
        default:
            engine::log("Error: an item that can't be used so: " + std::to_string(itemKind));
    }
}

}  // namespace game

// Items that the player used, made, traded or drew, and equipment that he sold.
#include "core/content/Conversions.h"
#include "core/content/Defines.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "events/PlayEvents.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/heroes/CommanderSkinContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/items/InventoryContainer.h"
#include "net/NetErrorHelper.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/GS_CRAFT.h"
#include "net/proto/GS_EXCHANGE.h"
#include "net/proto/GS_GACHA.h"
#include "net/proto/GS_INVEN.h"
#include "platform/shop/PaymentManager.h"
#include "story/cutscenes/CutSceneManager.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/messages/GUI_ToastMessageItem.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

using Items = proto::List<proto::INFO_ITEM>;

// Whether the server has refused. In any case the player may use the next item now.
static bool IsRefused(const void* message, const IPACKET_ERROR* error) {
    // This has to stay ahead of the return. Handlers leave as soon as they learn of a refusal, and
    // none of them releases the packet itself.
    RuntimeData::ReleaseInventoryPacket();
    // The error is looked at first, so it is still shown when no message came with it. A null
    // message counts as refused, which is why handlers may use the pointer once this has returned
    // false.
    return NetErrorHelper::ShowErrorMsg(error) || !message;
}

// WhileSomeAreLeft plays a sound only for entries that remain in the inventory. Always also plays
// it when the last one is used up, but limits the sound to the category Item.
enum class Heard { WhileSomeAreLeft, Always };
// Both inventories get the whole list, and only the first one's callback makes sounds. The sound
// is looked up by the item's kind, and an item without a row in the client table stays silent.
static void StoreWithSound(const Items& items, Heard heard) {
    User::InventoryContainer().Upsert(items, [&](auto step, const ObjID& id, const Ptr<ItemObj>& item) {
        // Using the last of a stack arrives as PostRemoved: with Always this is true and the sound
        // goes on to the next test, with WhileSomeAreLeft it is false and the callback returns.
        // Using one of five arrives as PostUpserted and passes in both modes.
        const bool isUsedUp = step == eObjContainerProcess::PostRemoved && heard == Heard::Always;
        if (!isUsedUp && step != eObjContainerProcess::PostUpserted) return;
        if (heard == Heard::Always && id.Category() != EnumCategory::Item) return;
        const auto* const look = CLIENT_ITEM_INFO::Instance().GetTABLE(item->Kind());
        if (look) SoundManager::Play_SFX(std::int64_t{look->SFX_Kind});
    });
    User::EquipInventoryContainer().Upsert(items);
}

// Use

void OnRecvHandle::GS_INVEN_USE_RESOURCE_ACK(const proto::GS_INVEN_USE_RESOURCE_ACK* message,
                                             const IPACKET_ERROR* error) {
    if (IsRefused(message, error)) return;
    Store(message->Asset());
    StoreWithSound(message->Item(), Heard::Always);
    Store(message->Unit(), message->NewMark());
    // Raised after the stores, so that whoever hears of the use already finds the new amounts. The
    // other handlers for used items keep to this order.
    Raise(USE_ITEM_EVENT{message->Consumption()});
    Raise(UI_NPC_MODEL_ACTION_EVENT{"GUI_ItemUseWindow"});
}
void OnRecvHandle::GS_INVEN_USE_BUFF_ACK(const proto::GS_INVEN_USE_BUFF_ACK* message, const IPACKET_ERROR* error) {
    if (IsRefused(message, error)) return;
    Store(message->Asset());
    StoreWithSound(message->Item(), Heard::WhileSomeAreLeft);
    Store(message->TimedTask(), message->NewMark());
    Raise(USE_ITEM_EVENT{message->Consumption()});
}
void OnRecvHandle::GS_INVEN_USE_SHIELD_ACK(const proto::GS_INVEN_USE_SHIELD_ACK* message, const IPACKET_ERROR* error) {
    if (IsRefused(message, error)) return;
    Store(message->Asset(), message->Item(), message->TimedTask(), message->NewMark());
    Raise(USE_ITEM_EVENT{message->Consumption()});
    // The items were stored without their own sound, because a shield has this fixed one whatever
    // its kind.
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_USE_SHIELD);
}
void OnRecvHandle::GS_INVEN_USE_STATICBUFF_ACK(const proto::GS_INVEN_USE_STATICBUFF_ACK* message,
                                               const IPACKET_ERROR* error) {
    if (IsRefused(message, error)) return;
    Store(message->Asset(), message->Item(), message->Lab(), message->NewMark());
    Raise(USE_ITEM_EVENT{message->Consumption()});
}
void OnRecvHandle::GS_INVEN_USE_UNIT_ACK(const proto::GS_INVEN_USE_UNIT_ACK* message, const IPACKET_ERROR* error) {
    if (IsRefused(message, error)) return;
    Store(message->Asset());
    StoreWithSound(message->Item(), Heard::WhileSomeAreLeft);
    Store(message->Unit(), message->NewMark());
    Raise(USE_ITEM_EVENT{message->Consumption()});
}
void OnRecvHandle::GS_INVEN_SNIPER_USE_ITEM_ACK(const proto::GS_INVEN_SNIPER_USE_ITEM_ACK* message,
                                                const IPACKET_ERROR* error) {
    if (IsRefused(message, error)) return;
    Store(message->Asset());
    StoreWithSound(message->Item(), Heard::WhileSomeAreLeft);
    Store(message->NewMark());
    Raise(USE_ITEM_EVENT{message->Consumption()});
}
void OnRecvHandle::GS_INVEN_USE_SEASON_PASS_ACK(const proto::GS_INVEN_USE_SEASON_PASS_ACK* message,
                                                const IPACKET_ERROR* error) {
    if (IsRefused(message, error)) return;
    Store(message->Asset());
    StoreWithSound(message->Item(), Heard::Always);
    Store(message->NewMark());
    Raise(USE_ITEM_EVENT{message->Consumption()});
}
void OnRecvHandle::GS_INVEN_USE_SELECTITEM_ACK(const proto::GS_INVEN_USE_SELECTITEM_ACK* message,
                                               const IPACKET_ERROR* error) {
    // Nothing is stored from this answer. It frees the inventory packet through IsRefused and
    // passes on what was consumed.
    if (!IsRefused(message, error)) Raise(USE_ITEM_EVENT{message->Consumption()});
}
void OnRecvHandle::GS_INVEN_USE_CUSTOMIZING_ACK(const proto::GS_INVEN_USE_CUSTOMIZING_ACK* message,
                                                const IPACKET_ERROR* error) {
    if (IsRefused(message, error)) return;
    Store(message->Asset());
    StoreWithSound(message->Item(), Heard::Always);
    // A customizing that is applied goes straight to the commander's skins, and its new mark is
    // not stored. Otherwise the mark is stored and the skin in the message is left alone. The
    // event carries the same flag, so listeners can tell the two cases apart.
    if (message->ApplyCustomizing()) {
        User::CommanderSkinContainer().Upsert(message->CommanderSkin());
    } else {
        Store(message->NewMark());
    }
    Store(message->Customizing());
    Raise(USE_ITEM_EVENT{message->Consumption(), message->ApplyCustomizing()});
}

void OnRecvHandle::GS_INVEN_SELL_EQUIP_ACK(const proto::GS_INVEN_SELL_EQUIP_ACK* message, const IPACKET_ERROR* error) {
    if (IsRefused(message, error)) return;
    Store(message->Asset(), message->Item());
    // The equipment slots are a container of their own and are handed the same list in a separate
    // call.
    User::EquipmentSlotContainer().Upsert(message->Item());
    Store(message->NewMark());
    GUI_RewardItemDirector::ReserveResourceDirector(Taken<std::vector<ObjID>>(message->Rewards()),
                                                    {.startInterval = 0.2f});
}
void OnRecvHandle::GS_INVEN_REFRESH_LIMITTIME_ITEM_ACK(const proto::GS_INVEN_REFRESH_LIMITTIME_ITEM_ACK* message,
                                                       const IPACKET_ERROR* error) {
    if (!IsRefused(message, error)) Store(message->Item());
}

// Packages and draws

struct Drawn {
    std::vector<ObjID> rewards, lucky;  // `rewards` begins with the equipment, under its own ids
};
template <class Message>
static Drawn StoreDrawn(const Message& message) {
    // Gathers the rewards to show while it stores them. The two inventories are filled by separate
    // calls because the equipment's callback is needed: it yields the ids of the pieces that were
    // really put in, and pieces that were removed don't count.
    Drawn drawn;
    Store(message.Asset());
    User::InventoryContainer().Upsert(message.Item());
    User::EquipInventoryContainer().Upsert(message.Item(), [&](auto step, const ObjID& id, auto&) {
        if (step == eObjContainerProcess::PostUpserted) drawn.rewards.push_back(id);
    });
    Store(message.Units(), message.Lab(), message.NewMark());
    for (const ObjID reward : message.Rewards()) {
        // An EquipmentReward is left out because the callback above has already listed the piece
        // itself. If piece A was stored and the message names an EquipmentReward and an item B,
        // the result is A, B.
        if (reward.Category() != EnumCategory::EquipmentReward) drawn.rewards.push_back(reward);
    }
    for (const ObjID reward : message.LuckyRewards()) {
        if (reward.Category() != EnumCategory::Equipment) drawn.lucky.push_back(reward);
    }
    return drawn;
}

// Whether the window is still open that shows what was drawn. If not, heroes needn't wait for it.
static bool IsOpen(std::string_view window) {
    // Without a scene the window counts as closed.
    const GUIScene* const scene = GUIScene::Instance();
    return scene && scene->IsDisplayOpened(window);
}

void OnRecvHandle::GS_INVEN_USE_PACKAGE_ACK(const proto::GS_INVEN_USE_PACKAGE_ACK* message,
                                            const IPACKET_ERROR* error) {
    if (!IsRefused(message, error)) {
        // Asked once and kept, so that the recruiting and the display below follow the same answer
        // even if an event opens or closes the window in between.
        const bool isShown = IsOpen("GUI_InventoryWindow");
        // This must come before StoreDrawn to have an effect on what is stored there. With the
        // window open, the flag is left as it is until the end of the handler.
        if (!isShown) User::HeroContainer().canRecruit = true;
        const Drawn drawn = StoreDrawn(*message);
        Raise(USE_ITEM_EVENT{message->Consumption()});
        Raise(UI_PACKAGE_OPEN(drawn.rewards, drawn.lucky));
        const bool isInScope = IsOpen("GUI_Sniper");  // the sniper's scope has shown them itself
        // The rewards are shown here only if neither window is open, as they would otherwise
        // appear twice.
        if (!isShown && !isInScope) GUI_RewardItemDirector::ReserveResourceDirector(drawn.rewards);
    }
    // Outside the condition on purpose: a refusal must also let heroes be recruited again, or they
    // would go on waiting for a draw that never came.
    User::HeroContainer().canRecruit = true;
}
void OnRecvHandle::GS_GACHA_PLAY_ACK(const proto::GS_GACHA_PLAY_ACK* message, const IPACKET_ERROR* error) {
    // Kept in a variable instead of returning at once, because the cutscene and recruiting flags
    // have to be settled after a refusal too.
    const bool isRefused = IsRefused(message, error);
    const bool isShown = IsOpen("GUI_DirectingGachaWindow");  // it also shows the cutscene
    // With no draw or no window there is nothing to play the cutscene, so the flag must not stay
    // set.
    if (isRefused || !isShown) CutSceneManager::bWillCutscene = false;
    if (!isShown) User::HeroContainer().canRecruit = true;
    // After a refusal the message may be null, so an empty result takes its place and the message
    // isn't touched.
    const Drawn drawn = isRefused ? Drawn() : StoreDrawn(*message);
    User::HeroContainer().canRecruit = true;
    if (isRefused) return;
    Raise(DISPATCH_GACHA_REWARD{message->GachaKIND(), message->GachaCount(), drawn.rewards, drawn.lucky});
    if (!isShown) GUI_RewardItemDirector::ReserveResourceDirector(drawn.rewards);
}

// The items that the last stored list has added, without those that it took away.
static std::vector<ObjID> GainedItems(const Items& items) {
    // An empty list changes nothing, and the container's last counts could then still describe an
    // earlier one.
    if (items.empty()) return {};
    std::vector<ObjID> gained = User::InventoryContainer().LastHandledItemCounts();
    // Value1 holds the change in number here. Of the changes 3, 0 and -1 only the 3 is kept. The
    // counts describe the latest list, so callers must ask before they store another.
    std::erase_if(gained, [](const ObjID& item) { return item.Value1() < 1; });
    return gained;
}

void OnRecvHandle::GS_GACHA_TICKET_PURCHASE_ACK(const proto::GS_GACHA_TICKET_PURCHASE_ACK& message) {
    Store(message.Asset(), message.Item());
    UI_GACHA_UPDATE bought;
    for (const auto& record : message.Item()) {
        const ObjID id = record.ItemID();
        for (const ObjID& gained : GainedItems(message.Item())) {
            // The record supplies the id and the gained entry supplies how many were added. If
            // tickets rose by 10 and another item fell by 1 to pay for them, only the tickets are
            // listed, with 10.
            if (gained.ContentID() == id.ContentID()) bought.PurchaseItemList.emplace(id, gained.Value1());
        }
    }
    PaymentManager::UpdateGemCount(message.CurrCoin());
    Raise(bought);
}

// Crafts and trades

static void TellOfCraft(std::int64_t kind, std::int32_t count) {
    const auto* const craft = COMMON_ITEM_CRAFT_INFO::Instance().GetTABLE(kind);
    const bool isItem = craft && Util::IsCraftItemType(craft->Type) && !craft->Product.empty();
    // Only the first product is named in the toast. A missing craft row, another craft type or an
    // empty product list gives an empty id, which ends the method below without a message.
    const ObjID product = isItem ? craft->Product.front() : ObjID();
    // Crafted equipment gets no toast from here.
    if (product.IsEmpty() || product.Category() == EnumCategory::Equipment) return;
    const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(product.KIND());
    if (!row) return;
    Open<GUI_ToastMessageItem>(
        {std::string(row->Name), Util::TextFormat("COMMON_SYSTEM_MESSAGE_ITEM_GET", Util::Text(row->Name), count)});
}
void OnRecvHandle::GS_CRAFT_ITEM_ACK(const proto::GS_CRAFT_ITEM_ACK& message) {
    Store(message.Asset(), message.Item());
    StoreTasks(message.TimedTask(), message.RightNow());
    Store(message.NewMark());
    if (!message.Item().empty()) TellOfCraft(message.KIND(), message.Count());  // otherwise the craft takes time
}
void OnRecvHandle::GS_CRAFT_EQUIP_UPGRADE_ACK(const proto::GS_CRAFT_EQUIP_UPGRADE_ACK& message) {
    UI_EQUIPMENT_UPGRADE upgraded;
    Store(message.Asset(), message.TimedTask());
    User::InventoryContainer().Upsert(message.Item());
    User::EquipInventoryContainer().Upsert(message.Item(), [&](auto step, const ObjID& id, auto&) {
        // If the list puts in several pieces, the last one is reported. If it puts in none, the
        // event goes out with the id it was created with.
        if (step == eObjContainerProcess::PostUpserted) upgraded.equipmentObjID = id;
    });
    Store(message.NewMark(), message.Heroes());
    Raise(upgraded);
}
void OnRecvHandle::GS_EXCHANGE_ACK(const proto::GS_EXCHANGE_ACK& message) {
    Store(message.Assets(), message.Items());
    // Read directly after the items are stored, while the container's last counts still belong to
    // this trade.
    const std::vector<ObjID> gained = GainedItems(message.Items());
    Store(message.NewMark());
    Raise(GameEvent::ID::UI_EXCHANGE_EVENT_UPDATE);
    GUI_RewardItemDirector::ReserveResourceDirectorShowALL(gained, {.startInterval = 0.1f});
}

}  // namespace game

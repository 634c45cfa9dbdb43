/*
 * Gathers inventory items, packages, coupons and unworn equipment into one sorted list per tab,
 * and draws each entry in its slot. ReadBag feeds a BagReader, which loads the new marks once,
 * chooses tab and order for each thing, and lets its multimaps do the sorting. MarksOf goes the
 * other way, from shown items back to the marks behind them; both compare through Marked, so they
 * agree on what is new. BagBlock then shows an entry, its effect and its time limit.
 */
#include "ui/items/BagItems.h"

#include <set>

#include "core/Enums.h"
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_PACKAGE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/User.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/player/NewMarkContainer.h"
#include "platform/shop/PaymentManager.h"
#include "ui/controls/UIEffect.h"

namespace game {

// PutItem drops whatever falls to the default, coupons aside, so a new type stays out of the bag
// until it has a case here.
static BagTab TabOf(EnumItemType type) {  // Count: the item is on no tab
    using enum EnumItemType;
    switch (type) {
        case RESOURCE:
        case ACCELERATOR:
        case BUFF:
        case STATICBUFF:
        case TICKET:
        case NORMAL:
        case PACKAGE:
        case TREASURE:
        case SHIELD:
        case UNIT:
        case HEROLEVELUP:
        case SELECTBOX:
        case CUSTOMIZING:
        case SEASONPASS:
        case EVENT:
            return BagTab::Items;
        case MATERIAL:
            return BagTab::Materials;
        case PIECE:
        case COMBINEPIECE:
            return BagTab::HeroPieces;
        default:
            return BagTab::Count;
    }
}

// A new mark names a single piece of equipment, but all other things by their kind.
using Marked = std::pair<EnumNewMark, std::uint64_t>;
static Marked MarkedBy(const ObjID& mark, EnumNewMark category) {
    return {category, category == EnumNewMark::Item ? mark.KIND() : mark.DatabaseID()};
}
// Packages and coupons are looked up under Item too, so a mark on their kind makes them new.
static Marked MarkedAs(const BagItem& item) {
    return MarkedBy(item.id, item.IsEquipment() ? EnumNewMark::CommanderEquipment : EnumNewMark::Item);
}
static std::map<ObjID, Marked> AllMarks() {
    std::map<ObjID, Marked> marks;
    for (const EnumNewMark category : {EnumNewMark::Item, EnumNewMark::CommanderEquipment}) {
        for (const ObjID& mark : User::NewMarkContainer().GetCollection(category)) {
            marks.emplace(mark, MarkedBy(mark, category));
        }
    }
    return marks;
}
std::vector<ObjID> MarksOf(const std::vector<BagItem>& items) {
    std::set<Marked> shown;
    for (const BagItem& item : items) shown.insert(MarkedAs(item));
    std::vector<ObjID> marks;
    // Goes through the marks, not the items, so that several marks of one kind are all returned.
    for (const auto& [mark, marked] : AllMarks()) {
        if (shown.contains(marked)) marks.push_back(mark);
    }
    return marks;
}

struct BagReader {
    using Order = std::pair<std::int64_t, std::int64_t>;
    // Equal orders stay side by side, in the order they were put in, so no item is lost to another
    // with the same key.
    std::map<BagTab, std::multimap<Order, BagItem>> tabs;
    std::set<Marked> marked;

    BagReader() {
        for (const auto& [mark, what] : AllMarks()) marked.insert(what);
    }
    void Put(BagTab tab, const Order& order, BagItem item) {
        item.isNew = marked.contains(MarkedAs(item));
        tabs[tab].emplace(order, item);
    }
    void PutItem(const ObjID& id, std::int64_t count) {
        const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(id.KIND());
        if (!row || row->Invisible == 1) return;
        // A coupon goes on the items tab whatever its row's type.
        const BagTab tab = id.Category() == EnumCategory::Coupon ? BagTab::Items : TabOf(row->Type);
        if (tab == BagTab::Count) return;
        Put(tab, {row->ITEM_SORTING_GROUP, row->KIND},
            {.id = id,
             .count = count,
             .atOnce = row->UseOneAtATime ? 1 : count,
             .type = row->Type,
             .function = static_cast<ItemFunction>(row->Function)});
    }
    void PutPackage(const ObjID& id, std::int64_t count) {
        const auto* const look = CLIENT_PACKAGE_INFO::Instance().GetTABLE(id.KIND());
        // A package without a look is still listed, with sorting group 0 and no function. However
        // many are held, atOnce stops at PACKAGE_USE_COUNT_MAX.
        Put(BagTab::Items, {look ? look->ITEM_SORTING_GROUP : 0, id.KIND()},
            {.id = id,
             .count = count,
             .atOnce = std::min<std::int64_t>(count, COMMON_CONST_INFO::PACKAGE_USE_COUNT_MAX),
             .type = EnumItemType::PACKAGE,
             .function = look ? static_cast<ItemFunction>(look->function) : ItemFunction::None});
    }
    void PutEquipment(const ObjID& id) {
        const auto piece = User::EquipInventoryContainer().GetData(id);
        const auto* const row = COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(piece->Kind(), piece->Level);
        const Order best = row ? Order{row->ITEM_SORTING_GROUP, row->ITEM_SORTING_GROUP2} : Order();
        // The multimap sorts upwards, so the groups are negated to put the highest first: 5 and 3
        // become -5 and -3, and 5 leads. A piece without a row keeps 0 and comes after all
        // positive groups.
        Put(BagTab::Equipment, {-best.first, -best.second},
            {.id = id,
             .look = ItemSlotEquipment::Of(id),
             .isBetter = User::EquipInventoryContainer().IsRecommendEquipment(piece->Pos, piece->RecommendValue)});
    }
};

Bag ReadBag() {
    BagReader reader;
    for (const auto& [id, item] : User::InventoryContainer().Repository()) {
        if (item->Count() < 1) continue;  // all of it is in use
        if (id.Category() == EnumCategory::Item) reader.PutItem(id, item->Count());
        if (id.Category() == EnumCategory::Package) reader.PutPackage(id, item->Count());
    }
    for (const CouponInfo& coupon : PaymentManager::Instance().CouponInfos) {
        // Coupons come from the payment manager, not the inventory; each is an entry of its own
        // with a count of 1, kept apart by its UniqueID.
        reader.PutItem(ObjID(EnumCategory::Coupon, coupon.ItemKind, coupon.UniqueID), 1);
    }
    for (const ObjID& piece : User::EquipInventoryContainer().GetUninstalledEquipmentIDs()) reader.PutEquipment(piece);
    Bag bag;
    for (auto& [tab, items] : reader.tabs) {
        // Both maps run in key order, so the lists come out sorted; the items can be moved out
        // because the reader isn't used again.
        for (auto& [order, item] : items) bag[tab].push_back(std::move(item));
    }
    return bag;
}

// A row

void BagBlock::OnUpdatedBlock(const BagItem& item) {
    const ItemSlot& slot = *itemSlot;
    const std::string_view effect = item.type == EnumItemType::HEROLEVELUP              ? "FX_UI_ITEM_LEVELUP"
                                    : item.isNew && item.type == EnumItemType::MATERIAL ? "FX_UI_CRAFT_NEW"
                                                                                        : "";
    // Stores the new effect and compares it with the last one in one step. A view is enough for
    // m_effect, as it points only at literals.
    const bool isOther = effect != std::exchange(m_effect, effect);
    if (ChangedItem() || isOther) slot->SetEffect(false);  // else the effect of using the item may still play
    if (item.IsEquipment()) {
        slot->MakeEquipment(item.look, false, item.isNew);
        slot->SetBetter(item.isBetter);
    } else {
        slot->Make(item.id, {.count = item.count, .newItem = item.isNew, .itemType = item.type});
    }
    if (!effect.empty()) {
        slot->BindEffect(effect);
        slot->SetEffect(true);
    }
    slot->SetSelected(item.isSelected);
    ShowTime();
}

void BagBlock::ShowTime() {
    const ItemSlot& slot = *itemSlot;
    const BagItem* const item = GetItemData();
    const auto held = item ? User::InventoryContainer().GetData(item->id) : nullptr;
    // Without an inventory entry, or with both ends below 1, there is no limit to show; the call
    // also clears one left by the item shown before.
    if (!held || (held->EndTime < 1 && held->UTCEndTime < 1)) return slot->SetLimitTime(false);
    // A UTC end time wins over the other pair when both are set.
    if (item->type == EnumItemType::EVENT || held->UTCEndTime > 0) {
        const bool isOn = RealTimer::GetTimeSpanFrom(held->UTCEndTime) > TimeSpan();
        slot->SetEventLimitTime(isOn, held->UTCBeginTime, held->UTCEndTime);
    } else {
        slot->SetLimitTime(true, held->BeginTime, held->EndTime);
    }
}

void BagBlock::PlayUse() {
    SceneObject* const root = (*itemSlot)->GetEffectRoot();
    if (root) root->setActive(true);
    run(PlayUIEffect(root, "FX_UI_ITEMSLOT_USE", "fx_ui_itemslot_use"));
}

}  // namespace game

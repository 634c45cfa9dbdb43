/*
 * Turns a list of possible contents into rows in two passes: Merge joins equal contents, then
 * RowsOf looks up names and converts resource boxes into the amounts they hold. ShowAll gives the
 * rows to the sheet, whose Block draws each one and handles taps. For equipment, the number that
 * travels through both passes is a level and not a count, so code that reads it must check the
 * category first.
 */
#include "ui/items/GUI_ItemListBasicPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_EQUIPMENT_REAWARD_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/items/EquipmentNames.h"
#include "ui/items/GUI_EquipmentInfoPopup.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_ItemListBasicPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_ItemListBasicPopup::ShowAll);
    // A tooltip belongs to one tile, so it must go when the tiles start to move.
    BindSheetEvent(m_SheetItem, eSheetEvent::DragStart, &GUI_ItemListBasicPopup::OnDrag);
    m_closeButtons = {m_btn_Click};
}
void GUI_ItemListBasicPopup::OnDrag() {
    Util::CloseToolTip();
}
void GUI_ItemListBasicPopup::OnClosed(bool) {
    Util::CloseToolTip();
    // The callback is taken out of m_param before it runs, so it cannot run twice, even if it
    // opens or closes this popup again.
    if (const auto then = std::exchange(m_param.m_OKCallBack, {})) then();
}

// Merging contents into rows

struct Merged {
    ObjID id;
    std::int64_t value = 0;  // the count, or the level of a piece from an equipment reward
};
// The pointer is good only until the next push_back, which may move the elements.
static Merged* Find(std::vector<Merged>& merged, const ObjID& id) {
    const auto found = std::ranges::find(merged, id, &Merged::id);
    return found == merged.end() ? nullptr : &*found;
}
// The first entry wins: a later equal one is dropped together with its value. Rows therefore keep
// the order in which contents first appear.
static void AddOnce(std::vector<Merged>& merged, const ObjID& id, std::int64_t value) {
    if (!Find(merged, id)) merged.push_back({id, value});
}
// A reward without a table row adds nothing. If Random is 1, every piece that the equipment table
// collects under equipmentKIND is listed with its own level; otherwise the one named piece is.
static void AddEquipment(std::vector<Merged>& merged, const ObjID& reward) {
    const auto* const row =
        COMMON_EQUIPMENT_REAWARD_INFO::Instance().GetTABLE(static_cast<std::int64_t>(reward.KIND()));
    if (!row) return;
    const auto add = [&](std::int64_t kind, std::int64_t level) {
        AddOnce(merged, ObjID(EnumCategory::Equipment, kind, level), level);
    };
    if (row->Random != 1) return add(row->equipmentKIND, row->LV);
    for (const auto& level : COMMON_ITEM_EQUIP_INFO::Instance().GetCollectTABLE(row->equipmentKIND))
        add(level.KIND, level.LV);
}
static std::vector<Merged> Merge(const std::vector<ObjID>& contents, eRewardPreviewType type) {
    using enum eRewardPreviewType;
    std::vector<Merged> merged;
    for (const ObjID& content : contents) {
        // A content without a positive amount counts as one, so amounts of 0 and 3 add up to 4 in
        // a List.
        const std::int64_t count = std::max<std::int64_t>(1, content.Value1());
        if (content.Category() == EnumCategory::Equipment) {
            // The 1 is later drawn as the level of the piece.
            AddOnce(merged, content, 1);
        } else if (content.Category() == EnumCategory::EquipmentReward) {
            AddEquipment(merged, content);
        } else if (type == Random || type == Equipment_TirePreview) {  // the player gets one, in this very amount
            AddOnce(merged, content, count);
        } else if (type == List) {
            // The amount is left out of the id, so that entries differing only in amount find the
            // same row.
            const ObjID id(content.ContentID());
            // Starting at 0 lets first and repeated entries take the same addition below: 5 and
            // then 7 give 12.
            AddOnce(merged, id, 0);
            Find(merged, id)->value += count;
        }
    }
    return merged;
}

// Boxes of the same resource share a row with this name. Empty: each box has a row of its own.
static std::string_view NameOfBoxed(const ObjID& resource) {
    switch (static_cast<EnumResourcePoint>(resource.KIND())) {
        case EnumResourcePoint::Food:
            return "COMMON_BUFF_DISPLAY_RESOURCE_FOOD";
        case EnumResourcePoint::Oil:
            return "COMMON_BUFF_DISPLAY_RESOURCE_OIL";
        case EnumResourcePoint::Iron:
            return "COMMON_BUFF_DISPLAY_RESOURCE_IRON";
        case EnumResourcePoint::Dollar:
            return "COMMON_BUFF_DISPLAY_RESOURCE_DOLLAR";
        case EnumResourcePoint::Gold:
            return "ITEM_RESOURCE_501_NAME";
        default:
            return {};
    }
}
// Only items of type RESOURCE get their count multiplied by what a box holds. Other contents keep
// their value and get a row each, and items missing from the table are skipped.
static std::vector<GUI_ItemListBasicPopup::ItemData> RowsOf(const std::vector<Merged>& merged, bool isList) {
    std::vector<GUI_ItemListBasicPopup::ItemData> rows;
    // The keys point at string literals, so they stay valid as long as the map does.
    std::map<std::string_view, std::size_t> boxed;  // indices of the rows that several boxes share
    for (const auto& [id, value] : merged) {
        const bool isEquipment = id.Category() == EnumCategory::Equipment;
        const bool isItem = id.Category() == EnumCategory::Item;
        const ItemRow* const row =
            isItem ? COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND())) : nullptr;
        if (isItem && !row) continue;
        if (!row || row->Type != EnumItemType::RESOURCE) {
            const auto kind = static_cast<std::int64_t>(id.KIND());
            rows.push_back({id, value, isEquipment ? Util::GetEquipmentName(kind) : Util::GetObjIDName(id)});
            continue;
        }
        const ObjID held = row->Properties.empty() ? ObjID() : row->Properties.front();
        const std::string_view shared = isList ? NameOfBoxed(held) : std::string_view();
        // Three boxes that hold 1000 each give 3000.
        const std::int64_t amount = value * held.Value1();
        // The size before the push is the index of the row about to be added. An empty name also
        // enters the map, but the check below keeps such boxes from ever sharing a row.
        const auto [place, isNew] = boxed.try_emplace(shared, rows.size());
        if (shared.empty() || isNew) {
            rows.push_back({id, amount, Util::Text(shared.empty() ? row->Name : shared), true});
        } else {
            // The shared row takes the id of the latest box, while the amounts add up: 2 boxes of
            // 1000 and 1 of 5000 give 7000.
            rows[place->second].id = id;
            rows[place->second].count += amount;
        }
    }
    return rows;
}

void GUI_ItemListBasicPopup::ShowAll() {
    const eRewardPreviewType type = m_param.m_SortType;
    m_lbl_Title->text = m_param.m_Title;
    m_lbl_SubTitle->text =
        m_param.m_SubTitle.empty() ? Util::Text("COMMON_REWARD_LIST_POPUP_NOTICE") : m_param.m_SubTitle;
    // Boxes are joined only in a List. In the other types each stands for a separate outcome.
    m_SheetItem->SetItems<Block>(RowsOf(Merge(m_param.m_ItemIDList, type), type == eRewardPreviewType::List));
    m_SheetItem->SetViewPositionToItemAt(0);
    Util::CloseToolTip();
}

// Rows

void GUI_ItemListBasicPopup::Block::OnInitialized() {
    (*m_ItemSlot)->BindButtonEvent({this, &Block::OnClickSlot});
}
void GUI_ItemListBasicPopup::Block::OnUpdatedBlock(const ItemData& item) {
    const ItemSlot& slot = *m_ItemSlot;
    m_Title->text = item.name;
    if (item.id.Category() == EnumCategory::Equipment) {
        slot->MakeEquipment({.KIND = static_cast<std::int64_t>(item.id.KIND()), .level = item.count});
        // The count holds the level here, so the number of pieces is written as a fixed 1.
        m_ItemCount->text = "1";
        return;
    }
    slot->Make(item.id, {.count = item.count});
    // The label beside the slot shows the amount, so the slot's own number is hidden.
    slot->SetCount(false);
    if (item.isResourceBox) slot->SetBuffText(false);  // it would show the amount in a single box
    m_ItemCount->text = Util::WholeAmount(item.count);
}
void GUI_ItemListBasicPopup::Block::OnClickSlot() {
    const ItemData item = *GetItemData();  // a copy, since another list may take its place
    if (item.id.Category() == EnumCategory::Equipment) {
        SoundManager::Play_SFX(kClickSound);
        Open<GUI_EquipmentInfoPopup>({.pieces = {{item.id, item.count}}});
    } else if (item.isResourceBox) {
        // The row may stand for several different boxes, so no tooltip for a single one is opened.
        SoundManager::Play_SFX(kClickSound);
    } else {
        Util::OpenToolTip(item.id, (*m_ItemSlot)->object(), {.positionOffset = {0, 30}});
    }
}

static const Named<GUI_ItemListBasicPopup> s_named;

}  // namespace game

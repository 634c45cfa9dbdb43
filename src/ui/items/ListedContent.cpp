#include "ui/items/ListedContent.h"

#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "model/items/EquipmentNames.h"
#include "ui/shop/GUI_Utility.h"

namespace game {

std::string NameOfContent(const ObjID& content) {
    switch (content.Category()) {
        case EnumCategory::Gem:
            return GUI_Utility::GetItemName(content.ContentID());
        case EnumCategory::Equipment:
            return Util::GetEquipmentName(static_cast<std::int64_t>(content.KIND()));
        case EnumCategory::Resource:
        case EnumCategory::Treasure:
        case EnumCategory::Element:
        case EnumCategory::Accelerator:
            return Util::GetObjIDName(content);
        default:
            return Util::GetNameFrom(content);
    }
}

std::vector<ListedContent> ListContents(const std::vector<ObjID>& contents) {
    std::vector<ListedContent> rows;
    for (const ObjID& content : contents) {
        const bool isEquipment = content.Category() == EnumCategory::Equipment;
        rows.push_back({.content = content, .count = isEquipment ? 1 : content.Value1()});
    }
    return rows;
}

void ListedContentBlock::OnUpdatedBlock(const ListedContent& row) {
    m_ItemSlot->Show(row.content);
    if (row.level >= 0) {
        (*m_ItemSlot)->MakeEquipment({.KIND = static_cast<std::int64_t>(row.content.KIND()), .level = row.level});
    }
    (*m_ItemSlot)->SetCount(false);
    m_Title->text = NameOfContent(row.content);
    m_ItemCount->text = Util::MakeAmountString(row.count, {.fullset = true});
    goSelect->setActive(row.isSelected);
    lucky.Show(row.isLucky ? "FX_UI_ITEMLIST_LUCKY" : "");
}

}  // namespace game

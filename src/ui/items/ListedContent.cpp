#include "ui/items/ListedContent.h"

#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "model/items/EquipmentNames.h"

namespace game {

std::vector<ListedContent> ListContents(const std::vector<ObjID>& contents) {
    std::vector<ListedContent> rows;
    for (const ObjID& content : contents) {
        const bool isEquipment = content.Category() == EnumCategory::Equipment;
        rows.push_back({.content = content, .count = isEquipment ? 1 : content.Value1()});
    }
    return rows;
}

void ListedContentBlock::OnUpdatedBlock(const ListedContent& row) {
    const bool isEquipment = row.content.Category() == EnumCategory::Equipment;
    m_ItemSlot->Show(row.content);
    (*m_ItemSlot)->SetCount(false);
    m_Title->text = isEquipment ? Util::GetEquipmentName(static_cast<std::int64_t>(row.content.KIND()))
                                : Util::GetNameFrom(row.content);
    m_ItemCount->text = Util::MakeAmountString(row.count, {.fullset = true});
    goSelect->setActive(row.isSelected);
    lucky.Show(row.isLucky ? "FX_UI_ITEMLIST_LUCKY" : "");
}

}  // namespace game

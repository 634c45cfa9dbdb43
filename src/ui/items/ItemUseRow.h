// A row for an item with a temporary effect. Its button uses the item, or first buys one for gold if the player has
// none; the row then shows the price. While the effect lasts, the row shows the remaining time.
//     sheet->ShowItems<ItemUseRow>({Usable(kind), …}, &UsableItem::kind);
//     BindSheetEvent(sheet, eSheetEvent::ItemNotify, &GUI_X::OnUse);
//     void GUI_X::OnUse(UsableItem& item) {
//         if (!UseOrBuy(item.kind)) MessageBox::ShowGotoResourceRequirement<GUI_X>(EnumResourcePoint::Gold, m_param);
//     }
// While an effect lasts, the window has to call sheet->UpdateItemsInViewport() every second.
#pragma once
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {
struct UserTimedTaskObj;

struct UsableItem {
    std::int64_t kind = 0;
    std::int64_t held = 0, price = 0;
    bool canPay = false;
    std::int64_t endTime = 0;  // when the effect ends; 0: it isn't active
    bool operator==(const UsableItem&) const = default;
};
UsableItem Usable(std::int64_t itemKind);
bool UseOrBuy(std::int64_t itemKind);  // false: the player has too little gold

Ptr<const UserTimedTaskObj> RunningBuff(EnumItemBuffGroup group);  // a shield counts, too; null for none

class ItemUseRow final : public UISheetBlock<UsableItem> {
public:
    BoundGroup<ItemSlot> itemSlot{"itemSlot"};
    Bound<Label> lbl_title{"lbl_title"}, lbl_subTitle{"lbl_subTitle"}, lbl_Value{"btn_buy/lbl_Value"};
    Bound<UIButtonEx> btn_buy{"btn_buy"}, btn_use{"btn_use"};
    KeptUIEffect fxActive{"itemSlot/fxActive"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const UsableItem& item) override;
    void onDisable() override { fxActive.Show(""); }
};

}  // namespace game

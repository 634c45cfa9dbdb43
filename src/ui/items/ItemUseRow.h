// An item that helps the player for some time, with a button that uses it, or buys one for gold first. The
// row of one that he lacks tells the price, and while one works how long it still does.
//     sheet->ShowItems<ItemUseRow>({Usable(kind), …}, &UsableItem::kind);
//     BindSheetEvent(sheet, eSheetEvent::ItemNotify, &GUI_X::OnUse);
//     void GUI_X::OnUse(UsableItem& item) {
//         if (!UseOrBuy(item.kind)) MessageBox::ShowGotoResourceRequirement<GUI_X>(EnumResourcePoint::Gold, m_param);
//     }
// Each second the window draws those that work anew: sheet->UpdateItemsInViewport().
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
    std::int64_t endTime = 0;  // until then it works; 0: it doesn't
    bool operator==(const UsableItem&) const = default;
};
UsableItem Usable(std::int64_t itemKind);
bool UseOrBuy(std::int64_t itemKind);  // false: he has too little gold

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

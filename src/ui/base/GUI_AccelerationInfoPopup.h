// Asks before accelerators of several kinds are spent together, and lists them. Callers skip this popup once the player
// has ticked not to be asked again (LocalData::NotUse_AccelerationList).
//     Open<GUI_AccelerationInfoPopup>({.plan = plan, .onUse = [=] { … }});
#pragma once
#include "model/items/AccelerationPlan.h"
#include "ui/buttons/UIXToggleButton.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_AccelerationInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        AccelerationPlan plan;
        std::function<void()> onUse;
    };
    struct ItemData {
        ObjID ItemID;  // with the count
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "sheet_Block";
        Bound<GUI_ItemSlotWrapper> m_ItemSlot{"m_ItemSlot"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override { m_ItemSlot->SLOT().Make(item.ItemID); }
    };

    Bound<UISheet> m_sheetItem{"m_sheetItem"};
    Bound<Label> m_lblTime{"m_lblTime"};
    Bound<UIButtonEx> m_btnUse{"m_btnUse"};
    Bound<Toggle> m_tgCheck{"m_tgCheck"};

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowAll();
    void OnClickUse();
    PARAM m_param;
};

}  // namespace game

// Uses several items of one kind at once, and shows beforehand what that brings.
//     Open<GUI_ItemUsePopup>({.kind = item, .purpose = GUI_ItemUsePopup::RESOURCE_LACK, .needed = 10'000});
#pragma once
#include "ui/controls/CountSelector.h"
#include "ui/items/GUI_ItemUseWindow.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemUsePopup final : public PopupDisplay {
public:
    using enum GUI_ItemUseWindow::OpenType;
    struct PARAM {
        std::int64_t kind = 0;
        GUI_ItemUseWindow::OpenType purpose = RESOURCE_CHARGE;
        std::int64_t needed = 0;  // for RESOURCE_LACK: the amount of the resource that the player needs
    };
    Bound<Label> m_lbl_Title{"m_lbl_Title"}, m_lbl_Count{"m_lbl_Count"}, m_lbl_ValueCondition{"m_lbl_ValueCondition"};
    Bound<Label> m_lbl_ValueConditionBefore{"m_lbl_ValueConditionBefore"};
    Bound<Label> m_lbl_ValueConditionAfter{"m_lbl_ValueConditionAfter"};
    BoundGroup<ItemSlot> m_Item_Slot{"m_Item_Slot"};
    CountSelector count{{.slider = "m_ProgressBar",
                         .minus = "m_btn_Min",
                         .plus = "m_btn_Plus",
                         .input = "m_input_Count",
                         .clearedIsLeast = true}};
    Bound<UIButtonEx> m_btn_Use{"m_btn_Use"};

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowAll();
    void ShowGain(std::int64_t chosen);
    void OnClickUse();

    PARAM m_param;
};

}  // namespace game

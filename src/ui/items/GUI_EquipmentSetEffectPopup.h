// Lists what a set of the commander's equipment does at each level.
//     Open<GUI_EquipmentSetEffectPopup>({.SetGroup = set, .Tier = 3});
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EquipmentSetEffectPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t SetGroup = 0;
        std::int32_t Tier = 0;
    };
    Bound<Label> m_lblTitle{"m_lblTitle"};
    Bound<UISheet> m_SheetSetOption{"m_SheetSetOption"};
    Bound<Button> m_btnOK{"m_btnOK"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game

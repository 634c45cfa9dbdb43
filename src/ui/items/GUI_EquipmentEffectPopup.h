// Lists the effects of the pieces that the commander wears of a set, and those that the set itself adds.
//     Open<GUI_EquipmentEffectPopup>({.set = set});
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EquipmentEffectPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t set = 0;
    };
    Bound<Label> m_lblSetGroup{"m_lblSetGroup"};
    Bound<UISheet> m_SheetOption{"m_SheetOption"}, m_SheetSetOption{"m_SheetSetOption"};
    Bound<Button> m_btnOK{"m_btnOK"};

protected:
    void OnBuilt() override;

private:
    void ShowPieces();
    void ShowSet();
    PARAM m_param;
};

}  // namespace game

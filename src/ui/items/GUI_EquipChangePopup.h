// Compares a piece of equipment with the one that the commander wears in its place, and swaps them.
//     Open<GUI_EquipChangePopup>({.attach = chosen, .detach = worn});
#pragma once
#include "ui/items/EquipmentCard.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EquipChangePopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID attach, detach;
    };
    BoundGroup<EquipmentCard> worn{"worn"}, chosen{"chosen"};
    Bound<UIButtonEx> btnCancel{"btnCancel"}, btnExecEquip{"btnExecEquip"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickSwap();
    void OnSwapped() { Close(); }

    PARAM m_param;
};

}  // namespace game

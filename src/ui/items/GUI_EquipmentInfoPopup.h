// Shows everything about a piece of the commander's equipment, whoever owns it, or about several pieces one by one.
//     Open<GUI_EquipmentInfoPopup>({.pieces = {{reward, 3}}});
#pragma once
#include "ui/items/EquipmentCard.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EquipmentInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::vector<ShownEquipment> pieces;
    };
    BoundGroup<EquipmentCard> card{""};
    Bound<UIButtonEx> m_BtnPreTire{"m_BtnPreTire"}, m_BtnNextTire{"m_BtnNextTire"};

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowPiece();
    void OnClickTurn(int step);

    PARAM m_param;
    int m_shown = 0;
};

}  // namespace game

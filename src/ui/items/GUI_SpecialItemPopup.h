// Shows a greeting card that came with an item.
//     Open<GUI_SpecialItemPopup>({.KIND = card});
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SpecialItemPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t KIND = 0;  // of COMMON_GRITTINGS_CARD
    };
    Bound<Label> m_ItemName{"m_ItemName"}, m_ItemDec{"m_ItemDec"};
    Bound<Sprite> m_Sprite_Caracter{"m_Sprite_Caracter"}, m_Sprite_Item{"m_Sprite_Item"};
    Bound<Button> m_btn_Cofrm{"m_btn_Cofrm"};

protected:
    void OnBuilt() override;

private:
    void ShowCard();
    PARAM m_param;
};

}  // namespace game

// Tells which tier of the season's pass the player has just reached.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SPTierLevelupPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t Tier = 0;
    };
    Bound<Label> m_lblTier{"m_lblTier"};
    Bound<UIButtonEx> m_btnOK{"m_btnOK"};

protected:
    void OnBuilt() override;

private:
    void ShowTier();
    PARAM m_param;
};

}  // namespace game

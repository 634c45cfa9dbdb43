// Tells that the player's tier in the arena has changed since the last battle.
//     Open<GUI_GlobalPvpTierLevelupPopup>({.before = arena.currentTier, .now = arena.newTier});
#pragma once
#include "engine/Animator.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GlobalPvpTierLevelupPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t before = 0, now = 0;  // tiers; the best has the lowest number; 0: none yet
    };
    struct Tier {
        Bound<Sprite> spr_Icon_Tier{"spr_Icon_Tier"}, spr_Icon_TierNum{"spr_Icon_TierNum"};
        Bound<Label> lbl_Tier{"lbl_Tier"};
    };
    BoundGroup<Tier> before{"before"}, now{"now"};  // only one is shown at a time
    Bound<Label> m_lbl_Info{"m_lbl_Info"};
    Bound<Animator> m_animator_Up_Down{"m_animator_Up_Down"};
    Bound<Button> m_btnOK{"m_btnOK"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    bool IsPromotion() const { return m_param.now != 0 && (m_param.before == 0 || m_param.now < m_param.before); }
    void ShowTiers();
    Routine PlayChange();

    PARAM m_param;
};

}  // namespace game

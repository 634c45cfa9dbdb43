// Announces that the sniper's last target has fallen, and closes by itself.
#pragma once
#include "engine/Animator.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_Sniper_Annihilation final : public WindowDisplay {
public:
    struct PARAM {
        std::int64_t KIND = 0;  // of the enemy
    };
    Bound<Label> m_lbl_Title{"m_lbl_Title"};
    Bound<Sprite> m_spr_Icon{"m_spr_Icon"};
    Bound<Animator> m_Animator{"m_Animator"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowIcon();
    PARAM m_param;
};

}  // namespace game

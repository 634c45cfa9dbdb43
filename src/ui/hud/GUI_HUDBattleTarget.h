// Marks a unit in battle: one that can be chosen as a target, one that was chosen, or one under a buff. A row of
// CLIENT_BATTLE_HUD_INFO names the mark's template and animations, which ignore the battle's speed. BattleMark opens
// the mark.
#pragma once
#include "engine/Animator.h"
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDBattleTarget final : public BillboardDisplay {
public:
    struct PARAM {
        std::int64_t HUDKind = 0;
    };
    Bound<Animator> m_Animator{""};

    void OnSelect();     // the unit is the target now
    void OnDisappear();  // plays the last animation, then closes

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    PARAM m_param;
};

}  // namespace game

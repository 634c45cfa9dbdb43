// Marks a unit in battle that can be chosen as a target, or has been, and one that is under a buff. A row of
// CLIENT_BATTLE_HUD_INFO names its template and how it moves. It moves as quickly whatever the battle's speed.
// BattleMark opens it.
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

    void OnSelect();     // this is the target now
    void OnDisappear();  // it closes once that has played

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    PARAM m_param;
};

}  // namespace game

// Tells by how much the player's battle power has grown, while its digits roll in the bar below it.
#pragma once
#include "engine/Animator.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_BattlePowerNotice final : public WindowDisplay {
public:
    struct PARAM {
        std::int64_t AddPower = 0;
    };
    Bound<Animator> aniBattlePower{"aniBattlePower"};
    Bound<Label> lblBattlePowerText{"lblBattlePowerText"}, lblBattlePowerValue{"lblBattlePowerValue"};

    bool IsFinished() const { return m_isFinished; }  // whether its animation has ended

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void OnPlayed(bool) { m_isFinished = true; }
    PARAM m_param;
    bool m_isFinished = false;
};

}  // namespace game

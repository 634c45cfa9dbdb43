// Announces a new level of honor, and shows its buffs.
//     Open<GUI_HonerLevelupWindow>({.prevLV = 3, .curLV = 4});
#pragma once
#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/player/HonorLevel.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_HonerLevelupWindow final : public PopupDisplay {
public:
    struct PARAM {
        int prevLV = 0, curLV = 0;
    };
    Bound<UISheet> _BuffSheet{"_BuffSheet"};
    Bound<UIButtonEx> _ButtonOK{"_ButtonOK"};
    Bound<Label> _LabelLevel{"_LabelLevel"};
    Bound<Sprite> _SpriteLevelSimbol{"_SpriteLevelSimbol"};
    Bound<Animator> _animLevelup{"_animLevelup"};

    bool HasRisen() const { return m_hasRisen; }  // false: the old level is still shown

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowLevel();
    Routine Rise();
    void OnClickOK();

    PARAM m_param;
    bool m_hasRisen = false;
    RoutineHandle m_rise, m_reveal;
};

}  // namespace game

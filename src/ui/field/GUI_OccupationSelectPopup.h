// Lets the player choose what a tower does that his guild has just taken: attack the city, or protect it.
//     Open<GUI_OccupationSelectPopup>({.tower = towerID});
#pragma once
#include "core/Enums.h"
#include "core/ObjID.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_OccupationSelectPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID tower;
    };
    Bound<UIButtonEx> btn_AttackSkill{"btn_AttackSkill"}, btn_DefenceSkill{"btn_DefenceSkill"};
    Bound<Label> lbl_AttackSkillDesc{"btn_AttackSkill/lbl_AttackSkillDesc"};
    Bound<Label> lbl_DefenceSkillDesc{"btn_DefenceSkill/lbl_DefenceSkillDesc"};

protected:
    void OnBuilt() override;

private:
    void ShowSkills();
    void OnChoose(EnumCityTowerSkill skill);

    PARAM m_param;
};

}  // namespace game

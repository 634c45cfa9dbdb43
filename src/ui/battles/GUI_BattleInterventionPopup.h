// Asks whether the player wants to fight in person when a march meets its monster. Closes once that is impossible.
#pragma once
#include "core/ObjID.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct DATA_BASE_INFO_FIELDTASK_MINE;

class GUI_BattleInterventionPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID MonsterID, AttackerID;
        int MonsterLevel = 0;
    };
    Bound<UIButtonEx> m_btn_Start{"m_btn_Start"}, m_btn_Close{"m_btn_Close"};
    Bound<Label> m_lbl_MonsterName{"m_lbl_MonsterName"}, m_lbl_MonsterLevel{"m_lbl_MonsterLevel"};
    Bound<Sprite> m_sprte_Monster{"m_sprte_Monster"}, m_spr_MonsterLevelBack{"m_spr_MonsterLevelBack"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    bool ConfirmToClose(const Button* pressed) override;

private:
    void FindTask();
    void ShowMonster();
    void OnTaskChanged(const DATA_BASE_INFO_FIELDTASK_MINE& changed);
    void OnClick_StartBattle();
    void OnClick_Close();
    void LogRefusal() const;

    PARAM m_param;
    ObjID m_fieldTaskID;  // the march
};

}  // namespace game

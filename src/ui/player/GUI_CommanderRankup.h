// Announces that the commander has reached a new rank, or a new grade of his rank.
//     Open<GUI_CommanderRankup>({.prev = 3, .curr = 4});
#pragma once
#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/slots/GUI_RankSlot.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_CommanderRankup final : public WindowDisplay {
public:
    static constexpr int kGrades = 5;
    struct PARAM {
        int prev = 0, curr = 0;
    };
    Bound<Animator> anim{"anim"};
    Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
    BoundList<Sprite> spr_Grades{"spr_Grades", kGrades};
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Desc{"lbl_Desc"};
    Bound<UIButtonEx> btn_OK{"btn_OK"};

    int DisplayLayerID() const override { return MainGUIManager::OverWindow; }  // opens above other windows
    bool UseAnyKeyInput() const override { return true; }

protected:
    void OnBuilt() override;
    bool OnKeyDown(Key key) override;

private:
    void Begin();
    void ShowTexts();
    void ShowRank(int kind);
    Routine Rise();
    void OnClickClose() { Close(); }
    PARAM m_param;
    RoutineHandle m_rise;
};

}  // namespace game

// Popups for the commander's tactics: to learn one, to see what one still requires, and to choose a slot.
#pragma once
#include "engine/Animator.h"
#include "ui/controls/TechCard.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct DATA_BASE_INFO_COMMANDER_PRESET;

class GUI_TacticsCategoryPopup final : public PopupDisplay {
public:
    // Names one tactic within one slot; its level, cost and remaining points are all looked up
    // with this pair.
    struct PARAM {
        std::int32_t slot = 0, kind = 0;
    };
    Bound<Label> _Label_Title{"_Label_Title"};
    TechCard card;
    Bound<SceneObject> _go_result{"_go_result"}, _go_result_Max{"_go_result_Max"};
    // This label and the next lie under _go_result and vanish with it at the highest level, where
    // _Label_TechMaxValue takes over.
    Bound<Label> _Label_TechBeforeValue{"_go_result/_Label_TechBeforeValue"};
    Bound<Label> _Label_TechAfterValue{"_go_result/_Label_TechAfterValue"};
    Bound<Label> _Label_TechMaxValue{"_go_result_Max/_Label_TechMaxValue"};
    Bound<UIButtonEx> _Button_Get{"_Button_Get"}, _Button_AllGet{"_Button_AllGet"};
    Bound<SceneObject> _goMaxStateNotice{"_goMaxStateNotice"}, _go_EffectRoot{"_go_EffectRoot"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    // The number is the most levels to learn at once: 1 for _Button_Get, 99 for _Button_AllGet.
    void OnClickLearn(int levels);
    void OnLearned(const DATA_BASE_INFO_COMMANDER_PRESET& learned);
    Routine PlayLearned();

    PARAM m_param;
    // Kept so that the next success can stop an effect that is still playing.
    RoutineHandle m_effect;
};

class GUI_TacticsCategoryInfoPopup final : public PopupDisplay {
public:
    using PARAM = GUI_TacticsCategoryPopup::PARAM;
    Bound<Label> _Label_Title{"_Label_Title"}, _lbl_Condition{"_lbl_Condition"};
    TechCard card;
    Bound<Label> _Label_TechBeforeValue{"_Label_TechBeforeValue"}, _Label_TechAfterValue{"_Label_TechAfterValue"};
    Bound<UISheet> _Sheet_Condition{"_Sheet_Condition"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    // Bound to both a click on the row and a notice sent from within it, so either leads to the
    // same place.
    void OnClickNeed(Need& need);
    PARAM m_param;
};

class GUI_TacticsPresetPopup final : public PopupDisplay {
public:
    // Sizes both lists below. Slots run from 1 to 5, so a slot lies at index slot - 1.
    static constexpr int kSlots = 5;
    struct PARAM {
        int slot = 1;
        // Called with the chosen slot after OK has closed the popup. It may be empty, and leaving
        // in another way doesn't call it.
        Callable<void(int slot)> onChosen;
    };
    BoundList<UIButtonEx> arrayPresetBtns{"arrayPresetBtns", kSlots};
    BoundList<SceneObject> marks{"marks", kSlots};
    Bound<UIButtonEx> btnOK{"btnOK"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickSlot(int slot);
    void OnClickOK();
    PARAM m_param;
};

}  // namespace game

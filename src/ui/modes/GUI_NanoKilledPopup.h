// Shows the result of a match at the machine gun and, after a moment, the rewards. Closing the popup leaves the gun.
#pragma once
#include "engine/Animator.h"
#include "ui/sheets/UISheetBlock.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_NanoKilledPopup final : public PopupDisplay {
public:
    // The result of one match. GUI_NanoKilledPopup keeps it in m_param and reads it again when the
    // rewards appear and when the popup closes.
    struct PARAM {
        int m_MonsterCount = 0;
        std::int64_t m_ModeKIND = 0, m_Point = 0;
        // ShowLevel compares these with the current values; equal values mean no animation.
        std::int64_t m_PreLv = 0, m_PreExp = 0;  // before the match
        // May be empty; the reward sheet then gets no blocks.
        std::vector<ObjID> m_Rewards = {};
    };
    struct RewardData {
        ObjID m_ItemID;
    };
    // Draws one entry of m_Rewards by passing its ID on to the item slot.
    class RewardBlock final : public UISheetBlock<RewardData> {
    public:
        static constexpr const char* OBJECTID = "Reward_block";
        BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};

    protected:
        void OnUpdatedBlock(const RewardData& item) override { m_ItemSlot->Show(item.m_ItemID); }
    };

    Bound<UISheet> m_sheet_Reward{"m_sheet_Reward"};
    Bound<Label> m_lbl_KillCnt{"m_lbl_KillCnt"}, m_lbl_ResultPoints{"m_lbl_ResultPoints"};
    Bound<Label> m_lbl_RewardBonus{"m_lbl_RewardBonus"};
    Bound<SceneObject> m_go_ExpRoot{"m_go_ExpRoot"};
    Bound<Label> m_lbl_Lv{"m_go_ExpRoot/m_lbl_Lv"}, m_lbl_Exp{"m_go_ExpRoot/m_lbl_Exp"};
    Bound<ProgressBar> m_prg_ExpBar{"m_go_ExpRoot/m_prg_ExpBar"};
    Bound<UIButtonEx> m_btn_OK{"m_btn_OK"};
    Bound<Animator> m_anim_LV{"m_anim_LV"}, m_anim_Exp{"m_anim_Exp"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool isOpening) override;
    void OnClosed(bool forced) override;

private:
    void OnClickOK() { Close(); }
    // Fills the sheet after a pause and then calls ShowLevel, so the level doesn't change on
    // screen before the rewards are there.
    Routine Reveal();
    void ShowLevel();
    PARAM m_param;
    // Kept so that a refresh can stop a reveal that is still waiting.
    RoutineHandle m_reveal;
};

}  // namespace game

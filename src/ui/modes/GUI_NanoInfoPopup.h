// Opens before a match at the machine gun. Shows the player's level and rank there, the hero who helps, and when the
// next match can begin.
#pragma once
#include "ui/controls/HeroStars.h"
#include "ui/sheets/UISheetBlock.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_NanoInfoPopup final : public PopupDisplay {
public:
    struct RewardData {
        ObjID skill;  // of the hero, with its level
        std::string name, sprite;
        std::int64_t level = 0;
    };
    class RewardBlock final : public UISheetBlock<RewardData> {
    public:
        static constexpr const char* OBJECTID = "Reward_block";
        Bound<Sprite> m_spr_Skill{"m_spr_Skill"};
        Bound<Label> m_lbl_Lv{"m_lbl_Lv"}, m_lbl_Name{"m_lbl_Name"};

    protected:
        void OnUpdatedBlock(const RewardData& item) override;
    };

    Bound<UISheet> m_sheet_Skill{"m_sheet_Skill"};
    HeroStars stars{"m_ListStar", "m_ListLimitStar", HeroStars::Size::Big};
    Bound<Label> m_lbl_Stage{"m_lbl_Stage"}, m_lbl_Exp{"m_lbl_Exp"}, m_lbl_Rank{"m_lbl_Rank"};
    Bound<Label> m_lbl_KillCnt{"m_lbl_KillCnt"};
    Bound<ProgressBar> m_pgr_ExpBar{"m_pgr_ExpBar"};
    Bound<UIButtonEx> m_btn_Reward{"m_btn_Reward"}, m_btn_Rank{"m_btn_Rank"}, m_btn_Shop{"m_btn_Shop"};
    Bound<UIButtonEx> m_btn_Close{"m_btn_Close"}, m_btn_Help{"m_btn_Help"};
    Bound<SceneObject> m_obj_Start{"m_obj_Start"}, m_obj_RemainTime{"m_obj_RemainTime"};  // one of them is shown
    Bound<UIButtonEx> m_btn_Start{"m_obj_Start/m_btn_Start"};
    Bound<Label> m_lbl_RemainTime{"m_obj_RemainTime/m_lbl_RemainTime"};

protected:
    void OnBuilt() override;
    void OnLoop() override;

private:
    void ShowAll();
    void OnClickStart();
    void OnClickReward();
    void OnClickRank();
    void OnClickShop();
    void OnClickClose() { Close(); }
    void ShowRank();
    void ShowHero();
    std::int64_t m_level = 1;
    std::int64_t m_endTime = 0;  // seconds since 1970
};

}  // namespace game

// Shows the parts of the player's battle power, with his place in the ranking of each part, and the rewards for the
// highest battle power that he has ever had.
#pragma once
#include "engine/Animator.h"
#include "ui/controls/PointTrack.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_RANK_SIMPLE_ACK;
}

class GUI_BattlePowerPopup final : public PopupDisplay {
public:
    struct Part {
        std::string_view titleKey, icon;
        std::int64_t power = 0;
        int place = 0;   // in the ranking; 0: none
        int gained = 0;  // places gained since the last ranking
    };
    class Block : public UISheetBlock<Part> {
    public:
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_Value{"lbl_Value"}, lbl_Rank{"lbl_Rank"};
        Bound<Sprite> spr_Icon{"spr_Icon"}, spr_Arrow{"spr_Arrow"}, spr_NotArrow{"spr_NotArrow"};

    protected:
        void OnUpdatedBlock(const Part& part) override;
    };
    Bound<Label> lbl_AllBattlePower{"lbl_AllBattlePower"};
    Bound<UISheet> sheet_BattlePower{"sheet_BattlePower"};
    PointTrack rewards{"m_sheetReward", "m_prgRewardPoint"};
    Bound<SceneObject> go_NoReward{"go_NoReward"};
    Bound<Animator> fx_SheetChange{"fx_SheetChange"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnLoop() override;

private:
    void AskForRanks() { m_asksForRanks = true; }  // OnLoop does it
    void OnRanked(const proto::GS_RANK_SIMPLE_ACK& answer);
    void OnClickPart();

    struct Group {  // a group of reward steps; several groups follow each other
        int number = 0;
        std::vector<PointStep> steps = {};  // empty: all rewards are taken
        std::int64_t begin = 0;             // points of the last step before this group
    };
    static Group GroupAt(int number);
    static Group CurrentGroup();
    void ShowRewards();
    void ShowGroup(const Group& group);
    Routine ChangeGroup();
    void OnTakeStep(PointStep& step);

    bool m_asksForRanks = false;
    int m_group = -1;  // the group on display; -1: none yet
    RoutineHandle m_change;
};

}  // namespace game

// The rank page of the commander's window: what the next rank requires, and what the current one pays each day.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/slots/GUI_RankSlot.h"

namespace game {

struct CommanderRank {
    struct RankRow {
        std::int64_t kind = 0;  // lowest grade of the rank
        bool operator==(const RankRow&) const = default;
    };
    class RankBlock : public UISheetBlock<RankRow> {
    public:
        Bound<GUI_RankSlotWrapper> wrapper_RankSlot{"wrapper_RankSlot"};

    protected:
        void OnUpdatedBlock(const RankRow& row) override;
        void OnStateSelected() override { wrapper_RankSlot->SLOT().SetSelected(true); }
        void OnStateUnselected() override { wrapper_RankSlot->SLOT().SetSelected(false); }
    };
    struct Requirement {
        std::string text;
        std::string_view icon;
        bool isMet = false;
    };
    class RequirementBlock : public UISheetBlock<Requirement> {
    public:
        Bound<Sprite> spr_Icon{"spr_Icon"};
        Bound<SceneObject> go_Check{"go_Check"};
        Bound<Label> lbl_Require{"lbl_Require"};

    protected:
        void OnUpdatedBlock(const Requirement& row) override;
    };
    class RewardBlock : public UISheetBlock<ObjID> {
    public:
        BoundGroup<ItemSlot> wrapper_ItemSlot{"wrapper_ItemSlot"};

    protected:
        void OnUpdatedBlock(const ObjID& reward) override { wrapper_ItemSlot->Show(reward); }
    };

    Bound<UISheet> sheet_Ranks{"sheet_Ranks"}, sheet_Require{"sheet_Require"}, sheet_Reward{"sheet_Reward"};
    Bound<Label> lbl_RequireTitle{"lbl_RequireTitle"}, lbl_NotOpened{"lbl_NotOpened"};
    Bound<SceneObject> go_Promoted{"go_Promoted"};
    Bound<Label> lbl_PromotedDate{"go_Promoted/lbl_PromotedDate"};
    Bound<SceneObject> go_Salary{"go_Salary"}, go_SalaryCoolTime{"go_SalaryCoolTime"};
    Bound<Label> lbl_SalaryCoolTime{"go_SalaryCoolTime/lbl_SalaryCoolTime"};
    Bound<UIButtonEx> btn_Salary{"btn_Salary"}, btn_Rank{"btn_Rank"}, btn_RewardList{"btn_RewardList"};
};

}  // namespace game

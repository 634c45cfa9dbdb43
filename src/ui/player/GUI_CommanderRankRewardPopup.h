// Lists the daily rewards of each rank.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/slots/GUI_RankSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {

// Shows ranks and their rewards in a single sheet with two kinds of rows. A Rank value is drawn by
// Block_LV and a Salary value by Block_Reward, and ShowAll adds them in pairs. The sheet is filled
// when the popup draws, without listening for changes in data.
class GUI_CommanderRankRewardPopup final : public PopupDisplay {
public:
    struct Rank {
        std::int64_t kind = 0;
        std::string name;
    };
    class Block_LV : public UISheetBlock<Rank> {
    public:
        static constexpr const char* OBJECTID = "lv_block";
        Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
        Bound<Label> lbl_Rank{"lbl_Rank"};

    protected:
        void OnUpdatedBlock(const Rank& rank) override;
    };
    struct Salary {
        // Holds the KIND of a table row, not its RANK, because Block_Reward looks up the row with
        // it.
        std::int64_t rank = 0;
    };
    class Block_Reward : public UISheetBlock<Salary> {
    public:
        static constexpr const char* OBJECTID = "reward_block";
        static constexpr int kSlots = 5;
        BoundGroups<ItemSlot> wrapper_Items{"wrapper_Items", kSlots};

    protected:
        void OnUpdatedBlock(const Salary& salary) override;
    };
    Bound<UISheet> sheet_Rewards{"sheet_Rewards"};

protected:
    void OnBuilt() override { Draws(&GUI_CommanderRankRewardPopup::ShowAll); }

private:
    void ShowAll();
};

}  // namespace game

// Lists what the tiers of the arena bring: each day, and once when the player reaches them.
//     Open<GUI_GlobalPvpDailyPopup>();
#pragma once
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GlobalPvpDailyPopup final : public PopupDisplay {
public:
    struct PARAM {};
    enum class State { Daily, Ahead, Reached, Taken };
    struct ItemData {
        std::int64_t tier = 0;
        std::vector<ObjID> rewards;
        State state = State::Daily;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Sprite> spr_Icon_Tier{"spr_Icon_Tier"}, spr_Icon_TierNum{"spr_Icon_TierNum"};
        Bound<Label> lbl_Tier{"lbl_Tier"};
        BoundGroups<ItemSlot> slot_items{"slot_items", 5};
        Bound<UIButtonEx> btn_Reward{"btn_Reward"};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_Reward); }
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Tabs tabs{"btn_tab", "obj_page", 2};
    Bound<UISheet> sheet_rewardList{"obj_page0/sheet_rewardList"};
    Bound<UISheet> sheet_achieveRewardList{"obj_page1/sheet_achieveRewardList"};
    Bound<Label> lbl_timer{"lbl_timer"};
    Bound<Label> lbl_rewardCount{"lbl_rewardCount"};  // rewards that the player can take
    Bound<Button> btn_Close{"btn_Close"};

    static std::int64_t CountRewards();  // that the player can take now

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void OnTapTab(int tab);
    void OnTab(int tab);
    void ShowRewards();
    void PassTime();
    void OnClickReward(ItemData& tier);
};

}  // namespace game

// Lists the rewards for each level of the sniper or the machine gun, and begins at the player's own level.
#pragma once
#include "ui/sheets/UISheetBlock.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

// The sheet mixes two kinds of rows, each with a data struct and a block class that draws it.
// ShowAll puts an LvData before the RewardData of the same level.
class GUI_ContentsRewardPopup final : public PopupDisplay {
public:
    enum class ContentsType { None, Sniper, Nano };
    struct PARAM {
        // Starts as None, which gives an empty sheet without a title.
        ContentsType m_UIType{};
    };
    struct LvData {
        std::int64_t level = 0;
    };
    // A type of its own, so that the variant in ShowAll can tell a row of rewards from a title.
    struct RewardData {
        std::vector<ObjID> rewards;
    };
    class LvBlock final : public UISheetBlock<LvData> {
    public:
        static constexpr const char* OBJECTID = "lv_block";
        Bound<Label> m_lbl_Lv{"m_lbl_Lv"};

    protected:
        void OnUpdatedBlock(const LvData& item) override { m_lbl_Lv->text = "Lv." + std::to_string(item.level); }
    };
    class RewardBlock final : public UISheetBlock<RewardData> {
    public:
        static constexpr const char* OBJECTID = "reward_block";
        // The number of item slots bound in one row.
        static constexpr int kSlots = 5;
        BoundGroups<ItemSlot> m_RewardList{"m_RewardList", kSlots};

    protected:
        void OnUpdatedBlock(const RewardData& item) override;
    };

    Bound<UISheet> m_Sheet_Reward{"m_Sheet_Reward"};
    Bound<UIButtonEx> m_btn_Config{"m_btn_Config"};
    Bound<Label> m_lbl_Title{"m_lbl_Title"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickClose() { Close(); }
    // Taken over in OnBuilt and read by ShowAll.
    PARAM m_param;
};

}  // namespace game

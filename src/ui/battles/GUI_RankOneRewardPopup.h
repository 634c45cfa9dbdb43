// Shows the reward for the week's highest battle power: above all a skin, which the player can look at.
//     Open<GUI_RankOneRewardPopup>({.rankingRewardKind = kind});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_RankOneRewardPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t rankingRewardKind = 0;  // kind in COMMON_RANKING_INFO
    };
    Bound<Label> lbl_rewardName{"lbl_rewardName"}, lbl_rewardExplain{"lbl_rewardExplain"};
    Bound<Label> lbl_time{"lbl_time"};  // how long the player keeps the skin
    Bound<UIButtonEx> btn_rewardShortCut{"btn_rewardShortCut"}, btn_confirm{"btn_confirm"};
    BoundGroups<ItemSlot> arr_ItemSlot{"arr_ItemSlot", 5};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickShortCut();

    PARAM m_param;
    std::int64_t m_skin = 0;  // kind in COMMON_CUSTOMIZING_INFO; 0: no skin among the rewards
};

}  // namespace game

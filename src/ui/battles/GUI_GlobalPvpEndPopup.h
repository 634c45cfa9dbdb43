// Shows how the player did in a season of the arena that is over. Closing the popup claims the rewards.
//     Open<GUI_GlobalPvpEndPopup>({.result = *arena.SeasonRankInfo});
#pragma once
#include "model/battles/GlobalPvpBattleManager.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GlobalPvpEndPopup final : public PopupDisplay {
public:
    struct PARAM {
        GlobalPvpBattleManager::SeasonRank result;
    };
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Subtitle{"lbl_Subtitle"};
    Bound<Sprite> spr_Icon_Tier{"spr_Icon_Tier"}, spr_Icon_TierNum{"spr_Icon_TierNum"};
    Bound<Label> lbl_Tier{"lbl_Tier"}, lbl_Point_Num{"lbl_Point_Num"}, lbl_Rank_Num{"lbl_Rank_Num"};
    Bound<Label> lbl_Info{"lbl_Info"}, lbl_Empty{"lbl_Empty"};  // about the rewards, or that there are none
    BoundGroups<ItemSlot> slot_items{"slot_items", 8};
    Bound<Button> m_btnOK{"m_btnOK"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game

// The pass for new players: rewards for the points of their first days, and more for those who buy it.
#pragma once
#include "ui/shop/PassLock.h"
#include "ui/shop/PassTierRow.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_NewbiePassPopup final : public PopupDisplay {
public:
    Bound<Label> lbl_RemainTime{"lbl_RemainTime"}, lbl_CurPoint{"lbl_CurPoint"};
    Bound<Button> btn_Close{"btn_Close"}, btn_Info{"btn_Info"};
    Bound<TextureWidget> tex_RewardImg{"tex_RewardImg"};
    Bound<SceneObject> go_Loading{"go_Loading"};
    // One is shown if the player has bought the pass, the other if he hasn't.
    Bound<SceneObject> go_UsePackage{"go_UsePackage"}, go_NotUsePackage{"go_NotUsePackage"};
    Bound<UIButtonEx> btn_Buy{"go_NotUsePackage/btn_Buy"}, btn_AllReceive{"btn_AllReceive"};
    Bound<Label> lbl_Price{"go_NotUsePackage/btn_Buy/lbl_Price"};
    Bound<UISheet> sheet_Reward{"sheet_Reward"};
    Bound<ProgressBar> pg_Progress{"pg_Progress"};
    PassLock premiumLock{"go_PremiumLock", "go_PremiumLockFxRoot"};
    Bound<Label> lbl_NextTargetPoint{"lbl_NextTargetPoint"};  // points needed for the next big reward
    BoundGroup<ItemSlot> Slot_NextTargetReward{"Slot_NextTargetReward"};
    BoundGroup<ItemSlot> Slot_NextTargetPremiumReward{"Slot_NextTargetPremiumReward"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    void ShowPicture();
    void ShowAll();
    void ShowNextTarget(const Pass& pass, std::int64_t points);
    void ShowTime();
    void OnShopChanged();
    Routine Unlock();
    void OnTake(PassTierState& tier, int isPremium);
    void OnClickInfo();
    void OnClickBuy();
    void OnClickReceiveAll();

    bool m_wasBought = false;  // as of the last update
};

}  // namespace game

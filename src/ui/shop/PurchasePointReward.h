// The rewards that purchases bring step by step, a row for each. The player takes those that he has reached.
//     sheet->SetItems<PurchasePointReward::Reward>(std::move(rows));
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game::PurchasePointReward {

struct ItemData {
    ObjID rewardID = {};
    int goal = 0;  // what he has to spend for it
    bool isReceived = false, CanReward = false;
    int PackageKind = 0;  // that has these rewards, and which of them it is
    std::size_t RewardIndex = 0;
};
class Reward : public UISheetBlock<ItemData> {
public:
    static constexpr const char* OBJECTID = "Sheet_Block";
    Bound<Label> Label_Num{"Label_Num"};
    BoundGroup<ItemSlot> itemReward{"itemReward"};

protected:
    void OnUpdatedBlock(const ItemData& item) override;

private:
    void OnClickReward();
    void SetPurchased();
};

}  // namespace game::PurchasePointReward

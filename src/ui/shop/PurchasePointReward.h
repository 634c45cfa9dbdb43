// Rewards for the points that purchases bring, one row for each step. The player takes those that he has reached.
//     std::vector<PurchasePointReward::ItemData> steps = PurchasePointReward::StepsOf(*package);
//     sheet->ShowItems<PurchasePointReward::Reward>(std::move(steps), &PurchasePointReward::ItemData::RewardIndex);
//     BindSheetEvent(sheet, eSheetEvent::ItemNotify, &GUI_X::OnTake);  // a touch on a reward that waits
// The server's answer raises SHOP_BONUSREWARD_REFRESH; by then the package counts the reward as taken.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {
struct PackageShopData;
}

namespace game::PurchasePointReward {

struct ItemData {
    ObjID rewardID = {};
    int goal = 0;          // the points needed
    bool isAhead = false;  // the player doesn't have that many points yet
    bool isReceived = false, CanReward = false;
    bool isSpecial = false;
    int PackageKind = 0;  // the package with these rewards; RewardIndex is the place among them
    std::size_t RewardIndex = 0;

    bool Waits() const { return CanReward && !isReceived; }
    bool operator==(const ItemData&) const = default;
};
std::vector<ItemData> StepsOf(const PackageShopData& package);
int FirstOpenStep(const std::vector<ItemData>& steps);  // the first that waits or isn't reached yet; -1: none

class Reward : public UISheetBlock<ItemData> {
public:
    static constexpr const char* OBJECTID = "Sheet_Block";
    Bound<Label> Label_Num{"Label_Num"};
    BoundGroup<ItemSlot> itemReward{"itemReward"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const ItemData& item) override;
    virtual void ShowMark(bool waits);

private:
    void OnClickReward();
};

}  // namespace game::PurchasePointReward

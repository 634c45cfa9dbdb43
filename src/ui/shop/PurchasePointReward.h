// The rewards that purchases bring step by step, a row for each. The player takes those that he has reached.
//     std::vector<PurchasePointReward::ItemData> steps = PurchasePointReward::StepsOf(*package);
//     sheet->ShowItems<PurchasePointReward::Reward>(std::move(steps), &PurchasePointReward::ItemData::RewardIndex);
//     BindSheetEvent(sheet, eSheetEvent::ItemNotify, &GUI_X::OnTake);  // he has touched one that waits
// The answer raises SHOP_BONUSREWARD_REFRESH: by then the package knows that he has it.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {
struct PackageShopData;
}

namespace game::PurchasePointReward {

struct ItemData {
    ObjID rewardID = {};
    int goal = 0;          // the points that it takes
    bool isAhead = false;  // he hasn't got so many
    bool isReceived = false, CanReward = false;
    bool isSpecial = false;
    int PackageKind = 0;  // that has these rewards, and which of them it is
    std::size_t RewardIndex = 0;

    bool Waits() const { return CanReward && !isReceived; }
    bool operator==(const ItemData&) const = default;
};
std::vector<ItemData> StepsOf(const PackageShopData& package);
int FirstOpenStep(const std::vector<ItemData>& steps);  // that waits, or is ahead; -1 without one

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

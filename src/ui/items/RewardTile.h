// The tile of a reward in a window of results: a unit's card or the tile of anything else, which explains itself when
// it is touched. Rewards that appear one after the other are added so, or hidden until it is their turn.
//     sheet_Reward->AddItem<RewardTileBlock>({.reward = reward, .effect = "FX_UI_REWARDS_BATTLERESULT"});
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/slots/GUI_UnitSlot.h"

namespace game {

struct RewardTile {
    ObjID reward;  // with its amount in Value1
    bool isFirst = false, isBonus = false, isDimmed = false, isHidden = false;
    std::string_view effect = {};  // of CLIENT_EFFECT_UI_INFO, as long as it is shown
    std::string_view state = {};   // that its animator plays
    bool operator==(const RewardTile&) const = default;
};

class RewardTileBlock final : public UISheetBlock<RewardTile> {
public:
    BoundGroup<ItemSlot> slot_Item{"slot_Item"};
    BoundGroup<UnitSlot> slot_Unit{"slot_Unit"};

protected:
    void OnUpdatedBlock(const RewardTile& tile) override;

private:
    std::string_view m_effect;
    bool m_wasHidden = false;
};

}  // namespace game

// The tile of a reward in a window of results: a card for a unit, or an item's tile, which explains itself when
// touched. To let rewards appear one after the other, add them one by one, or hide each until its turn.
//     sheet_Reward->AddItem<RewardTileBlock>({.reward = reward, .effect = "FX_UI_REWARDS_BATTLERESULT"});
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/slots/GUI_UnitSlot.h"

namespace game {

struct RewardTile {
    ObjID reward;  // with its amount in Value1
    bool isFirst = false, isBonus = false, isDimmed = false, isHidden = false;
    std::string_view effect = {};  // key in CLIENT_EFFECT_UI_INFO; plays while the tile is shown
    std::string_view state = {};   // animator state, played when the tile appears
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

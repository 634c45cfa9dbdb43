/*
 * Fills a result tile as either a unit card or an item slot and hides the other. It remembers the
 * last effect and whether the tile was hidden, to tell a new appearance from a mere update.
 */
#include "ui/items/RewardTile.h"

#include <utility>

namespace game {

void RewardTileBlock::OnUpdatedBlock(const RewardTile& tile) {
    // Must be read before m_wasHidden is overwritten. An update of a visible, unchanged tile
    // doesn't replay the animation.
    const bool appears = !tile.isHidden && (ChangedItem() || m_wasHidden);
    m_wasHidden = tile.isHidden;
    const EnumCategory category = tile.reward.Category();
    // Relies on the unit categories lying side by side in the enum.
    const bool isUnit = EnumCategory::Soldier <= category && category <= EnumCategory::Artillery;
    slot_Unit.object().setActive(isUnit && !tile.isHidden);
    if (isUnit) {
        slot_Item.object().setActive(false);
        slot_Unit->Show(tile.reward, {.count = tile.reward.Value1()}).SetDragScrollView(true);
        return;
    }
    slot_Item->Show(tile.reward);
    slot_Item.object().setActive(!tile.isHidden);
    GUI_ItemSlot& slot = slot_Item->wrapper->SLOT();
    slot.SetFirstMark(tile.isFirst);
    slot.SetBonus(tile.isBonus);
    slot.SetDimmed(tile.isDimmed);
    slot.SetDragScrollView(true);
    if (ChangedItem() || m_effect != tile.effect) slot.SetEffect(false);  // removes the effect of the previous reward
    m_effect = tile.effect;
    if (!tile.effect.empty()) {
        slot.SetEffect(true);
        slot.BindEffect(tile.effect);
    }
    Animator* const animator = slot.Layout().animator;
    if (appears && animator && !tile.state.empty()) animator->play(tile.state);
}

}  // namespace game

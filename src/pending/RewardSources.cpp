/*
 * Records a click on a reward's source under the popup's handler name and answers false for both
 * kinds.
 */
#include "ui/items/RewardSources.h"

#include "pending/NotBuilt.h"

namespace game {

bool GotoRewardSource(const RewardSource&) {
    NotBuilt("GUI_RewardGetInfoPopup.Sheet.Block.OnClickGoto");
    return false;
}
bool GotoRewardSource(const ShopSource&) {
    NotBuilt("GUI_RewardGetInfoPopup.Sheet_Shop.Block_Shop.OnClickGoto");
    return false;
}

}  // namespace game

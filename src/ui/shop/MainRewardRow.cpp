/*
 * Shows a reward as an icon with its count, and opens its tooltip on a click.
 */
#include "ui/shop/MainRewardRow.h"

#include "data/shown/ContentLook.h"
#include "ui/controls/Controls.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

void MainRewardRow::OnInitialized() {
    button->onClick.add({*this, [this] {
                             // Read at the click and not when the handler is added, because the
                             // row's reward can change.
                             if (const MainReward* const reward = GetItemData())
                                 Util::OpenToolTip(reward->item, object(), {.positionOffset = {0, 30}});
                         }});
}
void MainRewardRow::OnUpdatedBlock(const MainReward& reward) {
    Util::SetIcon(m_ItemIcon, reward.item);
    // A count of 1 shows no number.
    ShowText(m_lblNumber, reward.count > 1 ? std::to_string(reward.count) : "");
}

}  // namespace game

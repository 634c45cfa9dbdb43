/*
 * Waits for the opening animation, then adds the rewards to the sheet at intervals from a
 * coroutine. OK closes the popup and then runs the caller's callback.
 */
#include "ui/events/GUI_RewardsPopup.h"

#include <algorithm>
#include <utility>

#include "engine/Named.h"

namespace game {

void GUI_RewardsPopup::OnBuilt() {
    NeedParam(m_param);
    _rewardSheet->m_itemAccumDirection = eDirection::LeftToRight;
    BindControlEvent(_ButtonOK, &GUI_RewardsPopup::OnClickOK);
}
void GUI_RewardsPopup::OnOpened(const Param&) {
    _rewardSheet->ClearAllItems();
    // Stops an earlier run, so that two coroutines don't fill the same sheet.
    m_showing.stop();
    m_showing = run(ShowRewards());
}
Routine GUI_RewardsPopup::ShowRewards() {
    // Waits for the longest clip, but at least one second: clips of 0.4 and 1.6 give 1.6.
    float opening = 1;
    for (const auto& [name, clip] : _animator->clips) opening = std::max(opening, clip.length);
    co_await seconds(opening);
    // The coroutine works on a copy, as m_param may change while it waits.
    std::vector<ObjID> rewards = m_param.rewardList;
    std::erase_if(rewards, [](const ObjID& reward) { return !GUI_ItemSlot::isValidCategory(reward.Category()); });
    for (const ObjID& reward : rewards) {
        _rewardSheet->AddItem<Block>(reward);
        _rewardSheet->SetViewPosition(0.5f, 0);
        co_await seconds(0.25);
    }
}
void GUI_RewardsPopup::Block::OnUpdatedBlock(const ObjID& reward) {
    _itemslot->Show(reward);
    const bool isResource = reward.Category() == EnumCategory::Resource;
    if (isResource) (*_itemslot)->SetCount(true, std::to_string(reward.Value1()));
}
void GUI_RewardsPopup::OnClickOK() {
    Close();
    // Emptied before the call, so the callback can't run twice.
    if (const auto call = std::exchange(m_param._okCB, {})) call();
}

static const Named<GUI_RewardsPopup> s_named;

}  // namespace game

#include "ui/events/EventRewardStrip.h"

#include <algorithm>

#include "data/shown/Amount.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_POINT.h"
#include "requests/Events.h"
#include "ui/controls/RewardProgress.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/main/GUI_ResourceDirector.h"

namespace game {
using enum AchievementRewardState;

void EventRewardStrip::Bind(GUIDisplay& window) {
    ListenToRows<PointStep>(window, m_sheetReward, eSheetEvent::ItemClicked, [this, &window](const PointStep& step) {
        if (step.state != Completed) return;
        AskOnce<proto::GS_POINT_REWARD_ACK>(window, SendHandle::SendGS_POINT_REWARD_REQ,
                                            static_cast<std::int32_t>(m_points), static_cast<std::int32_t>(step.group),
                                            static_cast<std::int32_t>(step.step));
    });
}

void EventRewardStrip::Show(EnumResourcePoint counted, std::vector<PointStep> steps, bool isChosen) {
    m_points = counted;
    const std::int64_t held = User::ResourcePointContainer().GetAmount(m_points);
    m_lblAccValue->text = Util::MakeAmountString(held, {.fullset = true});
    std::vector<std::int64_t> points;
    for (const PointStep& step : steps) points.push_back(step.points);
    m_sheetReward->ShowItems<Block>(std::move(steps), &PointStep::step);
    Util::ShowRewardProgress(*m_sheetReward, *m_pgRewardPoint, points, held);
    if (!isChosen) return;
    const int waits =
        m_sheetReward->FindItemIndexByData<PointStep>([](const PointStep& step) { return step.state == Completed; });
    const int taken =
        m_sheetReward->FindLastItemIndexByData<PointStep>([](const PointStep& step) { return step.state == Finished; });
    m_sheetReward->SetViewPositionToItemAt(std::max(waits < 0 ? taken : waits, 0));
}
const PointStep* EventRewardStrip::Next() const {
    return m_sheetReward->GetItemData<PointStep>(
        m_sheetReward->FindItemIndexByData<PointStep>([](const PointStep& step) { return step.state == Processing; }));
}

void EventRewardStrip::LetFly(const UI_POINT_REWARD_RECEIVE_NOTICE& granted) const {
    const int row = m_sheetReward->FindItemIndexByData<PointStep>(
        [&](const PointStep& step) { return step.group == granted.groupID && step.step == granted.serialID; });
    const PointStep* const step = m_sheetReward->GetItemData<PointStep>(row);
    if (!step) return;
    if (step->reward.Category() != EnumCategory::Resource) {
        GUI_RewardItemDirector::ReserveResourceDirector({step->reward}, {.immediately = true});
        return;
    }
    const auto* const block = m_sheetReward->GetSheetBlockHandler<Block>(row);
    GUI_ResourceDirector::ReserveResourceDirector(step->reward, block ? &block->itemReward.object() : nullptr);
}

void EventRewardStrip::Block::OnUpdatedBlock(const PointStep& step) {
    lblPoint->text = Util::MakeAmountString(step.points, {.fullset = true});
    itemReward->Show(step.reward);
    ItemSlot& slot = *itemReward;
    slot->SetDimmed(step.state == Finished);
    slot->SetChecked(step.state == Finished);
    slot->SetCollider(step.state != Completed);  // else the touch takes it
    slot->BindEffect("FX_UI_DAILY_MISSION_REWARD");
    slot->SetEffect(step.state == Completed);
}

}  // namespace game

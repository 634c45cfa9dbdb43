/*
 * Shows an event's points and the steps they pay for, requests the reward of a touched step, and
 * later starts the flight of what was granted. Show stores the points' kind through ShowPoints,
 * and touches send it along with the step. The rows in the sheet are the only record of the steps,
 * so Next and LetFly search there.
 */
#include "ui/events/EventRewardStrip.h"

#include "data/shown/Amount.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_POINT.h"
#include "requests/Events.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "world/sound/SoundManager.h"

namespace game {
using enum AchievementRewardState;

void EventRewardStrip::Bind(GUIDisplay& window) {
    // Captures this rather than the kind of points, which Show sets later and may change; m_points
    // is read at the touch.
    ListenToRows<PointStep>(window, track.sheet, eSheetEvent::ItemNotify, [this, &window](const PointStep& step) {
        SoundManager::Play_SFX(kClickSound);
        AskOnceFor<proto::GS_POINT_REWARD_ACK>(window, static_cast<std::uint64_t>(step.step),
                                               SendHandle::SendGS_POINT_REWARD_REQ, static_cast<std::int32_t>(m_points),
                                               static_cast<std::int32_t>(step.group),
                                               static_cast<std::int32_t>(step.step));
    });
}

std::int64_t EventRewardStrip::ShowPoints(EnumResourcePoint points) {
    m_points = points;
    const std::int64_t held = User::ResourcePointContainer().GetAmount(m_points);
    m_lblAccValue->text = Util::MakeAmountString(held, {.fullset = true});
    return held;
}
const PointStep* EventRewardStrip::Next() const {
    // Relies on the steps' order in the sheet, as the first match wins.
    return track.sheet->GetItemData<PointStep>(
        track.sheet->FindItemIndexByData<PointStep>([](const PointStep& step) { return step.state == Processing; }));
}

void EventRewardStrip::LetFly(const UI_POINT_REWARD_RECEIVE_NOTICE& granted, std::vector<ObjID> rewards,
                              const RewardFlight& flight) const {
    // Group and number must both match, since the number alone doesn't identify a step.
    const int row = track.sheet->FindItemIndexByData<PointStep>(
        [&](const PointStep& step) { return step.group == granted.groupID && step.step == granted.serialID; });
    const PointStep* const step = track.sheet->GetItemData<PointStep>(row);
    if (!step) return;
    if (rewards.empty()) rewards = {step->reward};
    // May be null while the row is out of view; its resources then fly without a starting object.
    const auto* const block = track.sheet->GetSheetBlockHandler<PointStepRow>(row);
    for (const ObjID& reward : rewards) {
        // Resources start at the step's tile. This loop has to run before the list is moved away
        // below.
        if (reward.Category() == EnumCategory::Resource)
            GUI_ResourceDirector::ReserveResourceDirector(reward, block ? &block->itemSlot.object() : nullptr);
    }
    GUI_RewardItemDirector::ReserveResourceDirector(std::move(rewards), flight);  // everything but resources
}

}  // namespace game

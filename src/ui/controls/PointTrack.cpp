/*
 * Fills the rows and the bar of a reward track. A row puts the points and the reward on its tile,
 * then leaves the mark to its subclass: GlowingStep derives it from the current state alone, while
 * PlayingStep compares with the state shown before, to play each change once. PointTrack reads the
 * steps back from the sheet for the bar and for scrolling, so the sheet must have its items first.
 */
#include "ui/controls/PointTrack.h"

#include <algorithm>

#include "core/scene/AnimatorExtension.h"
#include "data/shown/Amount.h"
#include "ui/controls/RewardProgress.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/main/GUI_ResourceDirector.h"

namespace game {
using enum AchievementRewardState;

void PointStepRow::OnInitialized() {
    (*itemSlot)->BindButtonEvent({this, &PointStepRow::OnClick});
}
void PointStepRow::OnUpdatedBlock(const PointStep& step) {
    lbl_point->text = Util::MakeAmountString(step.points, {.fullset = true});
    (*itemSlot)->Make(step.reward);
    (*itemSlot)->SetDimmed(step.state == Finished);
    ShowMark(step);
}
void PointStepRow::OnClick() {
    const PointStep* const step = GetItemData();
    if (!step) return;
    // Only a waiting reward is passed on to be taken; in other states a touch explains the reward.
    if (step->state == Completed) return SendEventToSheet(&itemSlot.object(), 0);
    Util::OpenToolTip(step->reward, (*itemSlot)->object(), m_hint);
}
void PointStepRow::Glow(const PointStep& step, std::string_view effect, std::string_view state) {
    GUI_ItemSlot& slot = itemSlot->wrapper->SLOT();
    const SceneObject* const root = slot.GetEffectRoot();
    // An effect root without children has no effect yet. Once it has one, further updates leave it
    // running instead of binding another.
    const bool waits = step.state == Completed, isNew = waits && root && root->children().empty();
    slot.SetEffect(waits);
    if (!isNew) return;
    slot.BindEffect(effect);
    const auto animators = root->getAll<Animator>(true);
    if (!state.empty() && !animators.empty()) animators[0]->play(state);
}

void GlowingStep::ShowMark(const PointStep& step) {
    Glow(step, m_effect);
    (*itemSlot)->SetChecked(step.state == Finished);
}

// Forgets the state, so that a row reused for another step doesn't take the difference between the
// two steps for a change.
void PlayingStep::OnStateAppeared() {
    m_shown.reset();
    m_playing.stop();
}
void PlayingStep::ShowMark(const PointStep& step) {
    GUI_ItemSlot& slot = itemSlot->wrapper->SLOT();
    const auto before = std::exchange(m_shown, step.state);
    if (step.state == before) return;
    // Needs to have seen the reward waiting: a step that is already Finished when the row appears
    // just has its effect turned off, and nothing flies.
    const bool isTaken = before == Completed && step.state == Finished;
    if (isTaken || step.state == Completed) {
        m_playing = run(PlayRewardMark(slot, isTaken));
    } else {
        slot.SetEffect(false);
    }
    if (!isTaken) return;
    if (step.reward.Category() == EnumCategory::Resource) {
        GUI_ResourceDirector::ReserveResourceDirector(step.reward, &slot.object());
    } else {
        GUI_RewardItemDirector::ReserveResourceDirector({step.reward});
    }
}
// Holds the slot in a Ref and tests it again after the animation, because the tile may be gone by
// then. Without an animator there is no wait, and a taken reward's effect is turned off at once.
Routine PlayRewardMark(Ref<GUI_ItemSlot> slot, bool isTaken) {
    slot->BindEffect("FX_UI_MISSION_POINT_REWARD");
    slot->SetEffect(true);
    const SceneObject* const root = slot->GetEffectRoot();
    const auto animators = root ? root->getAll<Animator>(true) : std::vector<Animator*>();
    if (!animators.empty())
        co_await Play(animators[0], isTaken ? "fx_ui_itemslot_mission_end" : "fx_ui_itemslot_misstion_start");
    if (isTaken && slot) slot->SetEffect(false);
}

void PointTrack::ShowBar(std::int64_t points, std::int64_t begin) const {
    std::vector<std::int64_t> goals;
    // The goals come from the sheet, where Show has put the steps sorted by points.
    for (const PointStep* const step : sheet->GetAllItemDatas<PointStep>()) goals.push_back(step->points);
    Util::ShowRewardProgress(*sheet, *bar, goals, points, begin);
}
void PointTrack::GoToLastTaken() const {
    const int taken =
        sheet->FindLastItemIndexByData<PointStep>([](const PointStep& step) { return step.state == Finished; });
    // No taken step gives a negative index, which becomes 0, the start of the track.
    sheet->SetViewPositionToItemAt(std::max(taken, 0));
}
void PointTrack::GoToWaiting() const {
    const int waits =
        sheet->FindItemIndexByData<PointStep>([](const PointStep& step) { return step.state == Completed; });
    // Index 0 is a valid find, so only a negative result falls back to the last taken step.
    waits < 0 ? GoToLastTaken() : void(sheet->SetViewPositionToItemAt(waits));
}

}  // namespace game

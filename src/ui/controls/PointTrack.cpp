#include "ui/controls/PointTrack.h"

#include <algorithm>

#include "core/scene/AnimatorExtension.h"
#include "data/shown/Amount.h"
#include "ui/controls/RewardProgress.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/tooltips/ToolTip.h"

namespace game {
using enum AchievementRewardState;

void PointStepRow::OnInitialized() {
    Slot().BindButtonEvent({this, &PointStepRow::OnClick});
}
void PointStepRow::OnStateAppeared() {
    m_shown = None;
    m_playing.stop();
}
void PointStepRow::OnUpdatedBlock(const PointStep& step) {
    lbl_point->text = Util::MakeAmountString(step.points, {.fullset = true});
    Slot().Make(step.reward);
    Slot().SetDimmed(step.state == Finished);
    const AchievementRewardState before = std::exchange(m_shown, step.state);
    if (step.state == before) return;
    const bool isTaken = before == Completed && step.state == Finished;
    if (isTaken || step.state == Completed) {
        m_playing = run(PlayMark(isTaken ? "fx_ui_itemslot_mission_end" : "fx_ui_itemslot_misstion_start", isTaken));
    } else {
        Slot().SetEffect(false);
    }
    if (!isTaken) return;
    if (step.reward.Category() == EnumCategory::Resource) {
        GUI_ResourceDirector::ReserveResourceDirector(step.reward, &Slot().object());
    } else {
        GUI_RewardItemDirector::ReserveResourceDirector({step.reward});
    }
}
Routine PointStepRow::PlayMark(std::string_view state, bool isTaken) {
    Slot().BindEffect("FX_UI_MISSION_POINT_REWARD");
    Slot().SetEffect(true);
    const SceneObject* const root = Slot().GetEffectRoot();
    const auto animators = root ? root->getAll<Animator>(true) : std::vector<Animator*>();
    if (!animators.empty()) co_await Play(animators[0], state);
    if (isTaken) Slot().SetEffect(false);
}
void PointStepRow::OnClick() {
    const PointStep* const step = GetItemData();
    if (!step) return;
    if (step->state == Completed) return SendEventToSheet(&Slot().object(), 0);
    Util::OpenToolTip(step->reward, Slot().object(), {.positionOffset = {0, 20}});
}

void PointTrack::Show(std::vector<PointStep> steps, std::int64_t points, std::int64_t begin) const {
    std::ranges::stable_sort(steps, {}, &PointStep::points);
    std::vector<std::int64_t> goals;
    for (const PointStep& step : steps) goals.push_back(step.points);
    // Another track has steps of the same numbers.
    sheet->ShowItems<PointStepRow>(std::move(steps),
                                   [](const PointStep& step) { return std::pair(step.group, step.step); });
    Util::ShowRewardProgress(*sheet, *bar, goals, points, begin);
}
void PointTrack::GoToLastTaken() const {
    const int taken =
        sheet->FindLastItemIndexByData<PointStep>([](const PointStep& step) { return step.state == Finished; });
    sheet->SetViewPositionToItemAt(std::max(taken, 0));
}

}  // namespace game

// Shows a row of rewards for points, above a bar that fills as the player gathers points.
//     PointTrack track{"sheet_progress", "prg_rewardPoint"};
//     BindSheetEvent(track.sheet, eSheetEvent::ItemNotify, &GUI_X::OnTakeStep);  // a waiting reward was touched
//     track.Show(StepsOf(rows, EnumResourcePoint::MissionDailyPoint), points);   // or track.Show<GlowingStep>(…)
#pragma once
#include "model/events/EventPoints.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

// Plays the mark on a reward's tile: the reward now waits or, if `isTaken`, has just been taken.
Routine PlayRewardMark(Ref<GUI_ItemSlot> slot, bool isTaken);

// The base class for rows that show a step. Subclasses differ in how they mark a reward that waits.
class PointStepRow : public UISheetBlock<PointStep> {
public:
    static constexpr const char* OBJECTID = "sheetProgress";
    Bound<Label> lbl_point{"lbl_point"};
    BoundGroup<ItemSlot> itemSlot{"itemSlot"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const PointStep& step) override;
    virtual void ShowMark(const PointStep& step) = 0;
    // Shows the effect while the reward waits. The effect begins in its usual state unless `state` names another one.
    void Glow(const PointStep& step, std::string_view effect, std::string_view state = {});

    Util::ToolTipPlace m_hint{.positionOffset = {0, 20}};  // the tooltip's place relative to the touched tile

private:
    void OnClick();
};
// Plays its mark when the step is reached and when its reward is taken. The reward then flies from the tile by itself.
class PlayingStep final : public PointStepRow {
protected:
    void OnStateAppeared() override;
    void onDisable() override { OnStateAppeared(); }
    void ShowMark(const PointStep& step) override;

private:
    std::optional<AchievementRewardState> m_shown;  // none: the row has just begun to show this step
    RoutineHandle m_playing;
};
// The tile glows while the reward waits, and has a tick once it is taken.
class GlowingStep : public PointStepRow {
public:
    explicit GlowingStep(std::string_view effect = "FX_UI_DAILY_MISSION_REWARD") : m_effect(effect) {
        m_hint.positionOffset.y = 30;
    }

protected:
    void ShowMark(const PointStep& step) override;

private:
    std::string_view m_effect;
};

struct PointTrack {
    PointTrack(const char* sheet, const char* bar) : sheet(sheet), bar(bar) {}
    // `begin`: the points at which the first step starts.
    template <class Row = PlayingStep>
    void Show(std::vector<PointStep> steps, std::int64_t points, std::int64_t begin = 0) const {
        std::ranges::stable_sort(steps, {}, &PointStep::points);
        // Another track may have steps with the same numbers, so the key includes the group.
        sheet->ShowItems<Row>(std::move(steps), [](const PointStep& step) { return std::pair(step.group, step.step); });
        ShowBar(points, begin);
    }
    void GoToLastTaken() const;
    void GoToWaiting() const;  // to the first waiting reward, or else to the last taken one

    Bound<UISheet> sheet;
    Bound<ProgressBar> bar;

private:
    void ShowBar(std::int64_t points, std::int64_t begin) const;
};

}  // namespace game

// Rewards for points, one beside the other, above a bar that fills as the player gathers points.
//     PointTrack track{"sheet_progress", "prg_rewardPoint"};
//     BindSheetEvent(track.sheet, eSheetEvent::ItemNotify, &GUI_X::OnTakeStep);  // he has touched one that waits
//     track.Show(StepsOf(rows, EnumResourcePoint::MissionDailyPoint), points);   // or track.Show<GlowingStep>(…)
#pragma once
#include "model/events/EventPoints.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

// On the tile of what waits now, or has just been taken.
Routine PlayRewardMark(Ref<GUI_ItemSlot> slot, bool isTaken);

// The base of a step's looks: they differ in how they mark what waits.
class PointStepRow : public UISheetBlock<PointStep> {
public:
    static constexpr const char* OBJECTID = "sheetProgress";
    Bound<Label> lbl_point{"lbl_point"};
    BoundGroup<ItemSlot> itemSlot{"itemSlot"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const PointStep& step) override;
    virtual void ShowMark(const PointStep& step) = 0;
    // While it waits. The effect begins with its usual state unless one is named.
    void Glow(const PointStep& step, std::string_view effect, std::string_view state = {});

    Util::ToolTipPlace m_hint{.positionOffset = {0, 20}};  // from the tile that a touch explains

private:
    void OnClick();
};
// Its mark plays as the step is reached, and as it is taken. What the server has given flies from its tile by itself.
class PlayingStep final : public PointStepRow {
protected:
    void OnStateAppeared() override;
    void onDisable() override { OnStateAppeared(); }
    void ShowMark(const PointStep& step) override;

private:
    AchievementRewardState m_shown{};  // None: it has just begun to show this step
    RoutineHandle m_playing;
};
// It glows while it waits, and is ticked once it is taken.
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
    template <class Row = PlayingStep>
    void Show(std::vector<PointStep> steps, std::int64_t points, std::int64_t begin = 0) const {  // of the first step
        std::ranges::stable_sort(steps, {}, &PointStep::points);
        // Another track has steps of the same numbers.
        sheet->ShowItems<Row>(std::move(steps), [](const PointStep& step) { return std::pair(step.group, step.step); });
        ShowBar(points, begin);
    }
    void GoToLastTaken() const;
    void GoToWaiting() const;  // the first, else to the last taken

    Bound<UISheet> sheet;
    Bound<ProgressBar> bar;

private:
    void ShowBar(std::int64_t points, std::int64_t begin) const;
};

}  // namespace game

// Rewards for points, one beside the other, above a bar that fills as the player gathers points.
//     PointTrack track{"sheet_progress", "prg_rewardPoint"};
//     BindSheetEvent(track.sheet, eSheetEvent::ItemNotify, &GUI_X::OnTakeStep);  // he has touched one that waits
//     track.Show(StepsOf(rows, EnumResourcePoint::MissionDailyPoint), points);
// What the server has given flies from its tile by itself.
#pragma once
#include "model/events/EventPoints.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

class PointStepRow final : public UISheetBlock<PointStep> {
public:
    static constexpr const char* OBJECTID = "sheetProgress";
    Bound<Label> lbl_point{"lbl_point"};
    BoundGroup<ItemSlot> itemSlot{"itemSlot"};

protected:
    void OnInitialized() override;
    void OnStateAppeared() override;
    void OnUpdatedBlock(const PointStep& step) override;

private:
    GUI_ItemSlot& Slot() const { return itemSlot->wrapper->SLOT(); }
    void OnClick();
    Routine PlayMark(std::string_view state, bool isTaken);

    AchievementRewardState m_shown{};  // None: it has just begun to show this step
    RoutineHandle m_playing;
};

struct PointTrack {
    PointTrack(const char* sheet, const char* bar) : sheet(sheet), bar(bar) {}
    void Show(std::vector<PointStep> steps, std::int64_t points, std::int64_t begin = 0) const;  // of the first step
    void GoToLastTaken() const;

    Bound<UISheet> sheet;
    Bound<ProgressBar> bar;
};

}  // namespace game

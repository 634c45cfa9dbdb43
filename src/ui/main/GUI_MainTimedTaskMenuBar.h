// The home base's bar of constructions and researches, and of the places for them that are free, locked or newly
// opened. The last place leads to the status board, and says what has just happened to the player's squads.
#pragma once
#include <tuple>

#include "ui/controls/KeptUIEffect.h"
#include "ui/main/SlotBar.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_MainTimedTaskMenuBar final : public SlotBar {
public:
    struct Slot {
        enum class Kind { Task, Free, Locked, Opened, Board, BoardLocked };
        Kind kind{};
        bool isLab = false;
        std::int64_t id = 0;  // of the task; otherwise the number among places of the same kind
        bool pulses = false;
        bool unlocks = false;  // its unlocking animation plays
        int count = 0;         // for the board: what stands idle
        std::string speech;    // for the board: news of squads
        std::string limit;     // how long a bought place can still be used
        bool operator==(const Slot&) const = default;
        auto Key() const { return std::tuple(kind, isLab, id); }
    };
    class Block final : public UISheetBlock<Slot> {
    public:
        Bound<Sprite> spr_Icon{"spr_Icon"};
        Bound<Label> lbl_Time{"lbl_Time"}, lbl_SlotBuffTimeNotice{"lbl_SlotBuffTimeNotice"};
        Bound<Label> lbl_Count{"lbl_Count"}, lbl_Speech{"lbl_Speech"};
        KeptUIEffect effect{"fx_dm"};

    protected:
        void OnUpdatedBlock(const Slot& slot) override;
        void update() override;
        void onDisable() override { effect.Show({}); }
    };

    Bound<UISheet> sheet{"sheet"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    void DrawSlots() override;
    std::vector<ObjID> OpenedMarks() const override;

private:
    std::vector<Slot> Slots() const;
    void OnTasksChanged();
    void OnClickSlot(Slot& slot);
    void OnClickTask(std::int64_t id);
    void OnClickFree(bool isLab);

    void OnBoardChanged();
    Routine UnlockBoard();

    void ShowNotices();
    Routine ShowSquadNotices();
    void TryShowLimit(const Slot& slot);
    Routine ShowLimit();

    RoutineHandle m_notices, m_showLimit;
    bool m_boardUnlocks = false;
    std::string m_speech;
    std::tuple<Slot::Kind, bool, std::int64_t> m_limited;  // Key() of the place that shows its limit
    std::int64_t m_limitEnd = 0;
};

}  // namespace game

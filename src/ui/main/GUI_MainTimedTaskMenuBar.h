// The home base's bar of work: what is built and researched, and which places for it are free, locked or new. The last
// one leads to the status board, and says what has just happened to the player's squads.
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
        std::int64_t id = 0;  // of the task, else which one of its kind
        bool pulses = false;
        bool unlocks = false;  // its animation plays
        int count = 0;         // the board's: what stands idle
        std::string speech;    // the board's
        std::string limit;     // until when it can be used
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
    void OnRefreshed(const Param& param, bool opening) override;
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

    RoutineHandle m_unlockBoard, m_notices, m_showLimit;
    bool m_boardUnlocks = false;
    std::string m_speech;
    std::tuple<Slot::Kind, bool, std::int64_t> m_limited;  // the place that shows until when it can be used
    std::int64_t m_limitEnd = 0;
};

}  // namespace game

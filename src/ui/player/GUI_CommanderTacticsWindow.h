// Shows the tactics that the commander has learned, in three trees. He has several slots, each with its own tactics.
// Only one slot counts, but the player can look at the others.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/messages/MessageBox.h"
#include "ui/sheets/TechTreeSheet.h"

namespace game {
struct DATA_BASE_INFO_COMMANDER_PRESET;

class GUI_CommanderTacticsWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        std::int32_t kind = 0;  // the tactic to scroll to at first
    };
    enum { Battle, Growth, Control, kBranches };

    Tabs tabs{"m_btnCategories", nullptr, kBranches, "m_rdoCategories"};
    BoundList<Label> m_lblCategories{"m_lblCategories", kBranches};
    TechTreeSheet tree{"sheetRootPanel"};
    Bound<UIButtonEx> btnExecReset{"btnExecReset"}, btnOpenPreset{"btnOpenPreset"};
    Bound<UIButtonEx> btnActivePreset{"btnActivePreset"};
    Bound<Label> lblPresetDesc{"lblPresetDesc"};

    std::string MainTitle() const override;
    int Slot() const { return m_slot; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void ShowAll();
    void OnTab(int branch);
    void OnLearned(const DATA_BASE_INFO_COMMANDER_PRESET& learned);
    void OnClickReset();
    void OnReset(const MessageBox::Feedback& answer);
    void OnClickSlots();
    void OnSlotChosen(int slot);
    void OnClickActivate();
    void OnActivate(const MessageBox::Feedback& answer);

    PARAM m_param;
    int m_slot = 0;  // the slot that is shown, and that the reset button resets
};

}  // namespace game

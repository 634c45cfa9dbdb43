// The laboratory: its branches, how much of each the player has learned, and what is being learned.
#pragma once
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/TutorialSheetItem.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_TacticsLabWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct Branch : TutorialSheetItem {
        eLabCategory category{};
        std::string title, desc;
        std::int64_t learned = 0, highest = 0;  // all levels together
        std::int64_t neededLevel = 0;           // laboratory level that opens the branch; 0: it is open
        std::string work;                       // the time that is left; empty while nothing is learned
        float workPart = 0;
        bool operator==(const Branch&) const;
    };
    class Block : public UISheetBlock<Branch> {
    public:
        Bound<Sprite> m_sprCategory{"m_sprCategory"}, m_sprBG{"m_sprBG"};
        Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblDesc{"m_lblDesc"}, m_lblCompleteCount{"m_lblCompleteCount"};
        Bound<ProgressBar> m_prgCompleteCount{"m_prgCompleteCount"};
        Bound<SceneObject> m_goTimedTaskActivated{"m_goTimedTaskActivated"}, m_goLock{"m_goLock"};
        Bound<Label> m_lblRemainTime{"m_goTimedTaskActivated/m_lblRemainTime"}, m_lblLock{"m_goLock/m_lblLock"};
        Bound<Sprite> m_sprRemainTime{"m_goTimedTaskActivated/m_sprRemainTime"};

    protected:
        void OnUpdatedBlock(const Branch& branch) override;
    };
    Bound<UISheet> m_sheetLabCategory{"m_sheetLabCategory"};
    Bound<Label> m_lbl_NPCTalk{"m_lbl_NPCTalk"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void Tick();
    void OnClickBranch(Branch& branch);
};

}  // namespace game

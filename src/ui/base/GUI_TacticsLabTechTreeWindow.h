// A branch of the laboratory as a tree of researches.
//     Open<GUI_TacticsLabTechTreeWindow>({.labCategory = eLabCategory::Battle});
//     Open<GUI_TacticsLabTechTreeWindow>({.targetLabKind = kind});  // scrolls to this research and opens its popup
#pragma once
#include "core/Enums.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/TechTreeSheet.h"

namespace game {
struct DATA_BASE_INFO_LAB;

class GUI_TacticsLabTechTreeWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        eLabCategory labCategory = eLabCategory::_Max;
        std::int32_t targetLabKind = 0;
        // The way back only closes the window. Without a targetLabKind, it begins at a research that is under way.
        bool timedTaskHeroAutoSelect = false;
    };
    TechTreeSheet tree{"m_sheetTechTree"};
    Bound<Label> m_lblProcess{"m_lblProcess"};
    Bound<ProgressBar> m_prgProcess{"m_prgProcess"};

    std::string MainTitle() const override;
    void OnGoBackFromTitleMenu() override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void Begin();
    void ShowAll();
    void Tick() { tree.Tick(); }
    void OnLearned(const DATA_BASE_INFO_LAB& learned);

    PARAM m_param;
    eLabCategory m_category{};  // whose tree is shown
    bool m_onlyCloses = false;  // going back doesn't lead to the laboratory
};

}  // namespace game

// Shows what the guild can research, in a tree for each category. A tap on an open research leads to donations, on any
// other one to its requirements.
//     Open<GUI_GuildTechTreeWindow>({.category = eLabCategory::GuildBattle, .shown = kind, .opens = true});
#pragma once
#include "core/Enums.h"
#include "ui/controls/Controls.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/TechTreeSheet.h"
#include "ui/system/WindowDisplay.h"

namespace game {
struct DATA_BASE_INFO_GUILD_RESEARCH;
namespace proto {
struct GS_GUILD_RESEARCH_OPEN_ACK;
}

class GUI_GuildTechTreeWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        eLabCategory category = eLabCategory::_GuildMax;  // default: the first with an open research
        std::int64_t shown = 0;                           // the research to scroll to; 0: none
        bool opens = false;                               // also opens the popup of that research
    };
    Tabs tabs{"btn_Selector", nullptr, 3};
    BoundList<SceneObject> go_NewMark{"go_NewMark", 3};
    TechTreeSheet tree{"sheetTechTree"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void Begin();
    void OnTab(int tab);
    void ShowMarks();
    void RefreshTree() { tree.Refresh(); }
    void OnResearched(const DATA_BASE_INFO_GUILD_RESEARCH& changed);
    void OnActivated(const proto::GS_GUILD_RESEARCH_OPEN_ACK& answer);

    PARAM m_param;
};

}  // namespace game

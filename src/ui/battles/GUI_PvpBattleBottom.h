// An empty full window below a title bar. The code that opens it sets the title.
#pragma once
#include "ui/main/GUI_WindowTitleMenuBar.h"

namespace game {

class GUI_PvpBattleBottom final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    std::string title;
    std::string MainTitle() const override { return title; }

protected:
    void OnOpened(const Param&) override { Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this}); }
};

}  // namespace game

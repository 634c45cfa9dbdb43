// The base of full windows for the members of a guild: its name is their title.
#pragma once
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class OwnGuildWindow : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    std::string MainTitle() const override;

protected:
    void OnOpened(const Param& param) override;
    void ShowTitle();  // again: the guild may have another name
};

}  // namespace game

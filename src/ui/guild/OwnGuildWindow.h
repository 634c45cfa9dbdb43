// The base class of full windows for the members of a guild. The guild's name is their title.
#pragma once
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class OwnGuildWindow : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    std::string MainTitle() const override;

protected:
    void OnOpened(const Param& param) override;
    void ShowTitle();  // call it when the guild may have a new name
};

}  // namespace game

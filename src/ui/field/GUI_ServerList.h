// Lies over the globe: names the group of servers shown there, and leads to other groups or back from the globe.
#pragma once
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "world/earth/EarthMap.h"

namespace game {

class GUI_ServerList final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    Bound<Label> lbl_ServerGroupName{"lbl_ServerGroupName"};
    Bound<UIButtonEx> btn_Previous{"btn_Previous"}, btn_Next{"btn_Next"};

    std::string MainTitle() const override;
    void OnGoBackFromTitleMenu() override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void AskForServers();
    void ShowServers();
    void OnClickTurn(EarthMap::Direction direction);
};

}  // namespace game

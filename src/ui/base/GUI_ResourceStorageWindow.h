// Shows how much of each resource the player has, and how much of it the depot protects from thieves.
//     Open<GUI_ResourceStorageWindow>();
#pragma once
#include "ui/main/GUI_WindowTitleMenuBar.h"

namespace game {

class GUI_ResourceStorageWindow final : public WindowDisplay, public IUseWindowTitleMenuBarToClose {
public:
    static constexpr int kResources = 4;  // food, oil, iron, dollars
    Bound<Label> lbl_characterMessage{"lbl_characterMessage"}, lbl_resourceStatusText{"lbl_resourceStatusText"};
    BoundList<Label> lbl_resourceName{"lbl_resourceName", kResources};
    BoundList<Label> lbl_resourceOwnCapacityText{"lbl_resourceOwnCapacityText", kResources};
    BoundList<Label> lbl_resourceOwnCapacity{"lbl_resourceOwnCapacity", kResources};
    BoundList<Sprite> spr_resourceIcon{"spr_resourceIcon", kResources};
    BoundList<Label> lbl_resourceProtectCapacity{"lbl_resourceProtectCapacity", kResources};
    BoundList<ProgressBar> progress_resourceCurrentCapacity{"progress_resourceCurrentCapacity", kResources};
    BoundList<Label> lbl_progressProtectCapacityText{"lbl_progressProtectCapacityText", kResources};
    Bound<UIButtonEx> btn_Close{"btn_Close"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void OnClick_Close() { Close(); }
};

}  // namespace game

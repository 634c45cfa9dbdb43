// Shows the device's memory, as the operating system reports it.
#pragma once
#include "ui/debug/DebugWindow.h"

namespace game {

class GUI_DebugMemoryPopup final : public DebugWindow {
public:
    Bound<Label> lblInfo{"lblInfo"};
    Bound<Button> btnGetMemInfo{"btnGetMemInfo"}, btnCollect{"btnCollect"}, btnClose{"btnClose"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param&) override { ShowMemory(); }

private:
    void ShowMemory();
};

}  // namespace game

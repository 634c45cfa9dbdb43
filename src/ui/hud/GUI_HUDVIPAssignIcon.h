// A button that finishes a building's timed task for free, which is a privilege. It closes once the server has finished
// the task.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDVIPAssignIcon final : public BillboardDisplay {
public:
    using PARAM = Plate::FreeFinish;
    Bound<Button> m_btnAction{"m_btnAction"};
    Bound<Label> lbl_freeText{"lbl_freeText"};

    GUI_HUDVIPAssignIcon() : BillboardDisplay(eHUDMirroredTransform::HeadUP, ForMenu | ForSniperView) {}

protected:
    void OnBuilt() override;

private:
    void OnClick();
    void CloseWhenDone();
    PARAM m_param;
};

}  // namespace game

// Name and number of the units that walk out of a building. The number grows while more are finished.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

struct UNIT_ASSIGN_DIRECT;

class GUI_HUDProductionNotice final : public BillboardDisplay {
public:
    using PARAM = Plate::NewUnits;
    Bound<Label> m_lblName{"m_lblName"}, m_lblCount{"m_lblCount"};

    GUI_HUDProductionNotice() : BillboardDisplay(eHUDMirroredTransform::HeadUP, ForSniperView) {}

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnUnitsAssigned(const UNIT_ASSIGN_DIRECT& finished);
    PARAM m_param;
};

}  // namespace game

// How long the siege of a city still lasts, or when the next one begins.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDTimeCountPlate final : public BillboardDisplay {
public:
    using PARAM = Plate::SiegeTime;
    Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblCount{"m_lblCount"};

    GUI_HUDTimeCountPlate() : BillboardDisplay(eHUDMirroredTransform::TimeCount) {}

protected:
    void OnBuilt() override;
    float ScaleAt(const WorldUIScale& zoom) const override;

private:
    void Count();
    PARAM m_param;
};

}  // namespace game

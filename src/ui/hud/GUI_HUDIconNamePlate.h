// The name beside an icon of the field map, which grows with the distance. A city's siege clock comes and goes with it.
#pragma once
#include "ui/hud/GUI_HUDNamePlate.h"

namespace game {

class GUI_HUDIconNamePlate final : public GUI_HUDNamePlate {
protected:
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    void OnLoop() override;
    Vec3 Spot() const override;
    float ScaleAt(const WorldUIScale&) const override { return FieldScale(0.04f, 0.3f); }
};

}  // namespace game

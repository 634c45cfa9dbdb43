// The name beside an icon on the field map. It grows as the camera moves away. A city's siege clock opens and closes
// with it.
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

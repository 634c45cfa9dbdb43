// Level and name over an icon of the far field map. A city shows only its name, a mine only its level.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUD_Field_NamePlate final : public BillboardDisplay {
public:
    Bound<Label> m_lblName{"m_lblName"}, m_lblLevel{"m_lblLevel"};

protected:
    void OnBuilt() override;
    void OnLoop() override;
    float ScaleAt(const WorldUIScale& zoom) const override;

private:
    void ShowAll();
};

}  // namespace game

// A building's level, and whether it can be upgraded.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDLevelPlate final : public BillboardDisplay {
public:
    using PARAM = Plate::Level;
    Bound<Label> m_lblLevel{"m_lblLevel"};
    Bound<Sprite> m_sprLevelBG{"m_sprLevelBG"}, m_sprUpgrade{"m_sprUpgrade"};

    GUI_HUDLevelPlate() : BillboardDisplay(eHUDMirroredTransform::LevelPlate, ForSniperView) {}

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game

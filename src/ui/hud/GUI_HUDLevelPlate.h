// A building's level, and whether it can be upgraded.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDLevelPlate final : public BillboardDisplay {
public:
    struct PARAM {
        bool showUpgrade = false;
    };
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

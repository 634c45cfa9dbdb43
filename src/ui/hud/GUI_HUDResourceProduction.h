// What a resource building has just produced: "+37", or a picture of it.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDResourceProduction final : public BillboardDisplay {
public:
    using PARAM = Plate::Production;
    Bound<Label> m_lblNum{"m_goRoot/m_lblNum"};
    Bound<Sprite> m_sprResource{"m_goRoot/m_sprResource"};

    GUI_HUDResourceProduction() : BillboardDisplay(eHUDMirroredTransform::HeadUP) {}

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game

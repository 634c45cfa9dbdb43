// What a resource building has just produced: "+37", or a picture of it.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDResourceProduction final : public BillboardDisplay {
public:
    struct PARAM {
        int value = 0;
        EnumResourcePoint resource{};  // whose picture is shown instead
    };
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

// A locked district of the home base. A touch leads to the battle that opens it.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDDistrict final : public BillboardDisplay {
public:
    Bound<Label> m_lblName{"m_lblName"};
    Bound<Button> m_btnLock{"m_btnLock"};
    Bound<Sprite> m_spriteLock{"m_btnLock/m_spriteLock"};

    GUI_HUDDistrict() : BillboardDisplay(eHUDMirroredTransform::District) {}

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickUnlock();
};

}  // namespace game

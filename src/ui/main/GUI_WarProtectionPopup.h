// Tells how long the player still can't protect his base.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_WarProtectionPopup final : public PopupDisplay {
public:
    Bound<Sprite> m_sprIcon{"m_sprIcon"};
    Bound<Label> m_lblTime{"m_lblTime"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void ShowTime();  // closes the popup when the time is up
};

}  // namespace game

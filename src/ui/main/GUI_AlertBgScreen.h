// Colours the screen's edge while marches come for the player: red for an attack, orange for invaders, blue for
// friends. Marches that he has muted don't count.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_AlertBgScreen final : public WindowDisplay {
public:
    enum class AlertType { NONE, ENEMY, INVADER, ALLY };
    Bound<Sprite> sprAlert{"sprAlert"};

    static AlertType CheckAlertType();   // of the most urgent march
    static void CheckOpenAlertScreen();  // opens, changes or closes it, as the marches say

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAlert();
    AlertType m_shown = AlertType::NONE;
};

}  // namespace game

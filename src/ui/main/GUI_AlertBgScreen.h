// Colours the screen's edge while marches are on their way to the player: red for an attack, orange for invaders, blue
// for friends. Marches that the player has muted don't count.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_AlertBgScreen final : public WindowDisplay {
public:
    enum class AlertType { NONE, ENEMY, INVADER, ALLY };
    Bound<Sprite> sprAlert{"sprAlert"};

    static AlertType CheckAlertType();   // of the most urgent march
    static void CheckOpenAlertScreen();  // opens or closes the window to match the marches

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAlert();
    AlertType m_shown = AlertType::NONE;
};

}  // namespace game

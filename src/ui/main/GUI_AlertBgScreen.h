// Colours the screen's edge while marches come for the player. So far only what others ask of it.
#pragma once

namespace game {

class GUI_AlertBgScreen {
public:
    static void CheckOpenAlertScreen();  // opens, changes or closes it, as the marches say
};

}  // namespace game

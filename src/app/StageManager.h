// The stages of the game, from the title screen to the battle; one is current.
#pragma once

namespace game {

class StageManager {
public:
    static bool IsInGame();  // past the title and its loading
    static void RebootSystem();
};

}  // namespace game

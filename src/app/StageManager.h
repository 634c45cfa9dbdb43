// The stages of the game, from the title screen to the battle; one is current.
#pragma once

namespace game {

enum class StageType;

class StageManager {
public:
    static bool IsCurrentStage(StageType stage);
    static bool IsInGame();  // past the title and its loading
    static void RebootSystem();
};

}  // namespace game

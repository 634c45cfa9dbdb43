// Plays the cutscenes.
#pragma once

namespace game {

class CutSceneManager {
public:
    static bool IsRunning();
};

}  // namespace game

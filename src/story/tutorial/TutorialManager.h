// Plays the tutorials.
#pragma once

namespace game {

class TutorialManager {
public:
    static bool IsPlaying();
};

}  // namespace game

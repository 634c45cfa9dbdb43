// Sounds and music by their names in the tables.
#pragma once
#include <string_view>

namespace game {

class SoundManager {
public:
    static void Play_SFX(std::string_view sfxID);
};

}  // namespace game

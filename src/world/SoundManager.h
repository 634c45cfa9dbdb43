// Sounds and music by their names in the tables.
#pragma once
#include <string_view>

namespace game {

class SoundManager {
public:
    static void Play_SFX(std::string_view sfxID);
    static void UpdateBGMOption();  // muted or not, as LocalData says
    static void UpdateSFXOption();
};

}  // namespace game

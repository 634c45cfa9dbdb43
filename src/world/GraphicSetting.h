// What the game's own shaders are told.
#pragma once

namespace game {

class GraphicSetting {
public:
    static void InitializeUIDrawcallSettings();  // for effects inside windows
    static float ElapsedTime();                  // seconds, as the shaders have it
};

}  // namespace game

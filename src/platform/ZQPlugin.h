// What the game's own plugin on the phone tells.
#pragma once

namespace game {

class ZQPlugin {
public:
    static bool IsNetworkReachable();  // also true when the plugin doesn't answer
};

}  // namespace game

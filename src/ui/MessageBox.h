// Questions and notices that wait for the player's answer, one at a time.
#pragma once
#include <string_view>

namespace game {

class MessageBox {
public:
    static int ShowRestartNotify(std::string_view message);  // one button, which restarts the game
    static void UpdateMessages();                            // each frame
};

}  // namespace game

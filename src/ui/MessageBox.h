// Ready-made messages that wait for the player's answer.
#pragma once
#include <string_view>

namespace game {

class MessageBox {
public:
    static int ShowRestartNotify(std::string_view message);  // one button, which restarts the game
};

}  // namespace game

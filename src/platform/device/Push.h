// Push messages, which reach the player outside of the game.
#pragma once
#include <string>

namespace game::Util {

std::string GetPushToken();  // the phone's address for push messages; empty when it has none

}  // namespace game::Util

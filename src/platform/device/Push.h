// Messages that reach the player outside of the game.
#pragma once
#include <string>

namespace game::Util {

std::string GetPushToken();  // where they are sent to; empty when the phone has none

}  // namespace game::Util

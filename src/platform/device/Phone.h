// What the game asks of the phone that it runs on.
#pragma once
#include <string_view>

namespace game::Util {

std::string_view GetPermissionMessage();  // in the phone's language: asks again for what the player has refused
bool IsNetworkReachable();
void AppQuit();

}  // namespace game::Util

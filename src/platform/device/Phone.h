// What the game asks of the phone that it runs on.
#pragma once
#include <string_view>

#include "engine/Device.h"

namespace game::Util {

std::string_view GetPermissionMessage();  // in the phone's language: asks again for what the player has refused
int GetPlayerPlatform(engine::Platform platform = engine::device().platform);  // as the servers count them
bool IsNetworkReachable();
void AppQuit();

}  // namespace game::Util

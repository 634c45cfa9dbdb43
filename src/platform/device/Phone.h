// Helpers for the phone that the game runs on.
#pragma once
#include <string_view>

#include "engine/Device.h"

namespace game::Util {

std::string_view GetPermissionMessage();  // in the phone's language: asks to allow a refused permission after all
int GetPlayerPlatform(engine::Platform platform = engine::device().platform);  // the servers' number for the platform
bool IsNetworkReachable();
void AppQuit();

}  // namespace game::Util

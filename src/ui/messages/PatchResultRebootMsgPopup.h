// Tells the player that the patch has failed, and restarts the game once he has pressed the button.
#pragma once
#include <string_view>

#include "core/EnumsFwd.h"

namespace game::Util {

void PatchResultRebootMsgPopup(ERRORLEVEL errorLevel, Launcher_TaskUnique task,
                               std::string_view errorMsg = "UI_LOGIN_SYSTEM_PATCH_INFO");  // a text key

}  // namespace game::Util

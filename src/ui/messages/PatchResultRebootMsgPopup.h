// Tells the player that the patch has failed, and restarts the game once he has pressed the button. Returns
// the message's number.
#pragma once
#include <string_view>

#include "core/EnumsFwd.h"

namespace game::Util {

int PatchResultRebootMsgPopup(ERRORLEVEL errorLevel, Launcher_TaskUnique task,
                              std::string_view errorMsg = "UI_LOGIN_SYSTEM_PATCH_INFO");  // a text key

}  // namespace game::Util

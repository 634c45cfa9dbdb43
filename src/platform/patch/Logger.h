// PatchLog.txt in the patched folder: what the patcher did on this device. Players send it to support.
#pragma once
#include <string>
#include <string_view>

#include "core/EnumsFwd.h"

namespace game::QPatch::Logger {

void Open(const std::string& folder);  // moves a log that has grown too long aside
void WriteLog(std::string_view text);  // from any thread
void WriteLog(std::string_view text, ERRORLEVEL level);

}  // namespace game::QPatch::Logger

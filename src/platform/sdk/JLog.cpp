#include "platform/sdk/JLog.h"

#include "engine/Log.h"
#include "platform/sdk/Settings.h"

namespace game::Corvane {

void JLog(std::string_view message) {
    if (Settings::Instance().LogMode == LogLevel::DEBUG) engine::log("[JLog] " + std::string(message));
}

}  // namespace game::Corvane

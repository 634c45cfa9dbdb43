/*
 * Passes messages to the log plugin, which is called by name. Info, Warn and Error go through
 * Send, which posts the plugin call as a task, so the caller doesn't wait for it. Initialize and
 * SetUserID call the plugin directly.
 */
#include "core/system/ZQLogger.h"

#include "core/QDebug.h"
#include "core/text/JsonRecord.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Plugin.h"

namespace game {

static constexpr std::string_view kPlugin = "LogPlugin";

bool ZQLogger::Initialize(std::string_view projectKey) {
    static bool initialized = false;
    if (!initialized) {
        engine::guarded(kPlugin, [&] {
            engine::callPlugin(kPlugin, "Initialize", projectKey, QDebug::isDebugBuild);
            // Reached only if the plugin call didn't throw, so a failed start is tried again by
            // the next Initialize.
            initialized = true;
        });
    }
    return true;
}
void ZQLogger::SetUserID(std::string_view userID) {
    engine::guarded(kPlugin, [&] { engine::callPlugin(kPlugin, "SetUserID", userID); });  // the game goes on without it
}

// A message that the log service doesn't take is written to the client's own log instead.
static void Send(std::string_view level, std::string_view message, const ZQLogger::Fields& userFields) {
    // The message is copied and the fields are turned into JSON now, since the caller's data may
    // be gone when the task runs. The level can stay a view, as the callers pass literals.
    engine::post([level, message = std::string(message), fields = Util::ObjectToJson(userFields)] {
        engine::guarded([&] { return message + " " + fields; },
                        [&] { engine::callPlugin(kPlugin, "Log", level, message, fields); });
    });
}
void ZQLogger::Info(std::string_view message, const Fields& userFields) {
    Send("INFO", message, userFields);
}
void ZQLogger::Warn(std::string_view message, const Fields& userFields) {
    Send("WARN", message, userFields);
}
void ZQLogger::Error(std::string_view message, const Fields& userFields) {
    Send("ERROR", message, userFields);
}
void ZQLogger::ReportLogged(std::string message) {
    engine::post([message = std::move(message)] {
        // Doesn't use guarded() as Send does, because that would write the message to the client's
        // own log a second time.
        try {
            engine::callPlugin(kPlugin, "Log", "ERROR", message, Util::ObjectToJson(Fields()));
        } catch (const std::exception&) {  // there is no log service here
        }
    });
}

}  // namespace game

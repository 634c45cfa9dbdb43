/*
 * Writes error messages to the engine's log, each line headed by the local time of day. LogError
 * asks the default group's switch first, so text that is switched off is never built, and then
 * hands it to Write. One mutex guards the table of groups and the time pattern, while the switches
 * are atomics and are read without it.
 */
#include "core/QDebug.h"

#include <map>
#include <mutex>

#include "core/time/Time.h"
#include "engine/Component.h"
#include "engine/Log.h"

namespace game {

static std::mutex s_mutex;
static std::string s_timeFormat = "HH:mm:ss.fff";

void QDebug::Control::EnableAllLogType(bool log, bool warning, bool error, bool assert, bool exception, bool profile,
                                       bool profileLeast) {
    EnableNormal = log;
    EnableWarning = warning;
    EnableError = error;
    EnableAssert = assert;
    EnableException = exception;
    EnableProfile = profile;
    EnableProfileLeast = profileLeast;
}

QDebug::Control& QDebug::LogGroup(std::string_view groupKey) {
    static Control controller;
    if (groupKey == kDefaultGroup) return controller;
    static std::map<std::string, Control, std::less<>> groups;
    const std::lock_guard lock(s_mutex);
    const auto found = groups.find(groupKey);
    // A std::map never moves its entries, so the reference stays good after the lock is released
    // and while other groups are added.
    return found == groups.end() ? groups[std::string(groupKey)] : found->second;
}

void QDebug::SetTimeFormat(std::string pattern) {
    const std::lock_guard lock(s_mutex);
    s_timeFormat = std::move(pattern);
}

void QDebug::LogError(const FormatArgument& message) {
    if (LogGroup().EnableError) Write("", message.Text(""));
}
void QDebug::LogError(const FormatArgument& message, const engine::Component& context) {
    if (LogGroup().EnableError) Write("", *message.Text("") + " (" + context.describe() + ")");
}

// A format that doesn't fit its arguments is still logged as it is.
void QDebug::Write(std::string_view format, const Result<std::string>& message) {
    std::string line;
    {
        // The lock covers only the reading of the pattern; the line is logged after its release.
        const std::lock_guard lock(s_mutex);
        line = FormatTime(ToLocalTime(DeviceNow()), s_timeFormat);
    }
    engine::log(line.append(" ").append(message ? std::string_view(*message) : format));
}

}  // namespace game

// The client's log: lines with the time of day, from any thread. Logging never makes its caller fail.
//     QDebug::LogError("Can't create a new stage. {0}", stageType);
#pragma once
#include <atomic>
#include <string_view>

#include "core/text/Format.h"

namespace engine {
class Component;
}

namespace game {

class QDebug {
public:
    struct Control {  // a group's switches; only those for errors and profiles are ever read
        std::atomic<bool> EnableWarning{true}, EnableNormal{true}, EnableError{true}, EnableAssert{true},
            EnableException{true}, EnableProfile{true}, EnableProfileLeast{true};
        void EnableAllLogType(bool log, bool warning, bool error, bool assert, bool exception, bool profile,
                              bool profileLeast);
    };
    static constexpr std::string_view kDefaultGroup = "[Default:]";
    static Control& LogGroup(std::string_view groupKey = kDefaultGroup);  // a new group has all switches on
    static void EnableAllLogType(bool log, bool warning, bool error, bool assert, bool exception, bool profile,
                                 bool profileLeast) {
        LogGroup().EnableAllLogType(log, warning, error, assert, exception, profile, profileLeast);
    }
    static void SetTimeFormat(std::string pattern);  // a pattern for FormatTime

#ifdef NDEBUG
    static constexpr bool isDebugBuild = false;
#else
    static constexpr bool isDebugBuild = true;
#endif

    static void LogError(const FormatArgument& message);  // the text as it is, even with braces
    static void LogError(const FormatArgument& message, const engine::Component& context);
    template <class... Args>
    requires(sizeof...(Args) > 0 && (std::convertible_to<const Args&, FormatArgument> &&
                                     ...)) static void LogError(std::string_view format, const Args&... args) {
        if (LogGroup().EnableError) Write(format, Format(format, args...));
    }
    template <class... Args>
    static void LogErrorFormat(std::string_view format, const Args&... args) {
        if (LogGroup().EnableError) Write(format, Format(format, args...));
    }
    template <class... Args>
    static void LogForce(std::string_view format, const Args&... args) {  // whatever the switches say
        Write(format, Format(format, args...));
    }

private:
    static void Write(std::string_view format, const Result<std::string>& message);
};

}  // namespace game

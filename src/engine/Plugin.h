// Calls into the phone's native side of the program, and the stand-ins that answer them.
//     const bool there = callPlugin<bool>("NAndroidPlugin", "isEmulator");
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

using PluginValue = std::variant<std::monostate, bool, int, std::int64_t, float, std::string>;
using PluginArguments = std::vector<PluginValue>;
using PluginMethod = std::function<PluginValue(const PluginArguments&)>;

// Replaces all methods of the class. Without methods the class is removed.
void setPlugin(std::string className, std::map<std::string, PluginMethod, std::less<>> methods);

// For plugins that answer later: in the next frame, `message` is sent with the text to the scene object of that name,
// if there is one. Any thread may call it.
void answerObject(std::string objectName, std::string message, std::string text);

PluginValue callPluginMethod(std::string_view className, std::string_view method, const PluginArguments& arguments);

// Throws if the class or method doesn't exist, if the method throws, or if its answer has another type. For a text, no
// answer counts as an empty one.
template <class R = void, class... A>
R callPlugin(std::string_view className, std::string_view method, const A&... arguments) {
    const auto value = [](const auto& argument) -> PluginValue {
        if constexpr (std::is_convertible_v<decltype(argument), std::string_view>) {
            return std::string(std::string_view(argument));
        } else if constexpr (std::is_enum_v<std::remove_cvref_t<decltype(argument)>>) {
            return static_cast<int>(argument);
        } else {
            return argument;
        }
    };
    PluginValue answer = callPluginMethod(className, method, {value(arguments)...});
    if constexpr (!std::is_void_v<R>) {
        if (R* found = std::get_if<R>(&answer)) return std::move(*found);
        if (std::is_same_v<R, std::string> && answer.index() == 0) return R();
        throw std::runtime_error(std::string(className).append(".").append(method) + " answers another type");
    }
}

}  // namespace engine

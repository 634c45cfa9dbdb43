// Fills the numbered placeholders of a text: Format("{0} of {1:D2}", 3, 5) is "3 of 05".
//
// A placeholder may have a width, {0,8} or aligned to the left {0,-8}, and a number format: D2, X4, F1, N0, or a
// pattern of 0 and # such as {0:#,0.##}. {{ and }} stand for braces.
#pragma once
#include <concepts>
#include <cstdint>
#include <exception>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "core/Result.h"

namespace game {

class EnumNames;

class FormatArgument {  // refers to texts without copying them, so it must not outlive them
public:
    FormatArgument(bool value) : m_value(std::string_view(value ? "True" : "False")) {}
    template <std::integral T>
    FormatArgument(T value) {
        if constexpr (std::signed_integral<T>) {
            m_value = std::int64_t{value};
        } else {
            m_value = std::uint64_t{value};
        }
    }
    FormatArgument(double value) : m_value(value) {}
    FormatArgument(float value);
    FormatArgument(std::string_view text) : m_value(text) {}
    FormatArgument(const std::string& text) : m_value(std::string_view(text)) {}
    FormatArgument(const char* text) : m_value(std::string_view(text ? text : "")) {}
    FormatArgument(const std::exception& failure) : FormatArgument(failure.what()) {}
    template <class E>
    requires std::is_enum_v<E> FormatArgument(E value) {
        if constexpr (requires { NamesOf(value); }) {
            *this = FormatArgument(NamesOf(value), static_cast<std::int32_t>(value));
        } else {
            *this = FormatArgument(static_cast<std::underlying_type_t<E>>(value));
        }
    }
    template <class T>
    requires requires(const T& value) {
        { value.ToString() } -> std::convertible_to<std::string>;
    }
    FormatArgument(const T& value) : m_value(std::string(value.ToString())) {}

    Result<std::string> Text(std::string_view look) const;
    void AppendTo(std::string& text) const;  // in the default format

private:
    FormatArgument(const EnumNames& names, std::int32_t value);  // holds the number when no member has this value

    std::variant<std::int64_t, std::uint64_t, double, std::string_view, std::string> m_value;
};

// Fails when `format` isn't well formed or names an argument that isn't there.
Result<std::string> FormatAll(std::string_view format, std::span<const FormatArgument> arguments);

template <class... Args>
Result<std::string> Format(std::string_view format, const Args&... args) {
    const FormatArgument arguments[] = {FormatArgument(args)..., FormatArgument(0)};
    return FormatAll(format, std::span(arguments, sizeof...(args)));
}

}  // namespace game

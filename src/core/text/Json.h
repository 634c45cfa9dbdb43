// A JSON value, for reading web answers and writing requests:
//     const Result<Json> answer = Json::Parse(text);
//     answer->At("result").At("error").At("error_code").As<int>()   0 when anything on the way is missing
//     Json(Json::Object{{"email", address}, {"agreed", true}}).Write()
// Whole records are read and written by core/text/JsonRecord.h.
#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "core/Result.h"
#include "core/text/Number.h"

namespace game {

class Json {
public:
    using Array = std::vector<Json>;
    using Object = std::vector<std::pair<std::string, Json>>;  // in the order of the text

    Json() = default;  // null
    Json(std::integral auto value) {
        if constexpr (std::is_same_v<decltype(value), bool>) {
            m_value = value;
        } else if (std::in_range<std::int64_t>(value)) {
            m_value = static_cast<std::int64_t>(value);
        } else {
            m_value = static_cast<std::uint64_t>(value);
        }
    }
    Json(std::floating_point auto number) : m_value(static_cast<double>(number)) {}
    Json(std::string text) : m_value(std::move(text)) {}
    Json(std::string_view text) : m_value(std::string(text)) {}
    Json(const char* text) : m_value(std::string(text)) {}
    Json(Array values) : m_value(std::move(values)) {}
    Json(Object members) : m_value(std::move(members)) {}

    static Result<Json> Parse(std::string_view text);
    std::string Write(int indent = -1) const;  // blanks for each level; -1: all in one line
    static Result<Json> ParseMessagePack(std::string_view bytes);
    std::string WriteMessagePack() const;

    bool IsNull() const { return m_value.index() == 0; }
    template <class T>
    const T* If() const {  // null unless the value is a T: bool, std::int64_t, double, std::string, Array or Object
        return std::get_if<T>(&m_value);
    }

    // A missing member or element gives a JSON null, so that calls can be chained.
    const Json& At(std::string_view name) const;
    const Json& At(std::size_t index) const;

    // Converts the value as the web servers mean it: they may send numbers and booleans as texts, and vice versa.
    template <class T>
    std::optional<T> To() const;
    template <class T>
    T As(T otherwise = T()) const {
        return To<T>().value_or(std::move(otherwise));
    }

    bool operator==(const Json&) const = default;

private:
    std::optional<bool> ToBool() const;
    std::optional<double> ToDouble() const;
    std::optional<std::string> ToText() const;
    template <class T>
    std::optional<T> ToInteger() const;

    // Whole numbers are signed unless they are too large for that.
    std::variant<std::monostate, bool, std::int64_t, std::uint64_t, double, std::string, Array, Object> m_value;
};

template <class T>
std::optional<T> Json::To() const {
    if constexpr (std::is_same_v<T, bool>) {
        return ToBool();
    } else if constexpr (std::is_integral_v<T>) {
        return ToInteger<T>();
    } else if constexpr (std::is_floating_point_v<T>) {
        const auto number = ToDouble();
        return number ? std::optional(static_cast<T>(*number)) : std::nullopt;
    } else {
        static_assert(std::is_same_v<T, std::string>, "core/text/JsonRecord.h reads records and lists");
        return ToText();
    }
}

template <class T>
std::optional<T> Json::ToInteger() const {
    const auto fitting = [](auto number) {
        return std::in_range<T>(number) ? std::optional(static_cast<T>(number)) : std::nullopt;
    };
    if (const auto* number = If<std::int64_t>()) return fitting(*number);
    if (const auto* number = If<std::uint64_t>()) return fitting(*number);
    if (const auto* text = If<std::string>()) return ParseNumber<T>(*text);
    if (const auto* truth = If<bool>()) return static_cast<T>(*truth);
    if (const auto* number = If<double>()) {
        const bool isWhole = *number > -0x1p63 && *number < 0x1p63 && *number == static_cast<std::int64_t>(*number);
        if (isWhole) return fitting(static_cast<std::int64_t>(*number));
    }
    return std::nullopt;
}

}  // namespace game

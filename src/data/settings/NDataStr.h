// A value from a data text. It converts to the type that it is used as, and throws if it doesn't fit:
//     const int level = reader["SystemInfo"]["maxPatchLevel"];
#pragma once
#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>

#include "core/time/Time.h"
#include "engine/Math.h"

namespace game {

struct NRange {  // "3~7", or "5" for 5~5
    int min = 0;
    int max = 0;
    bool operator==(const NRange&) const = default;
};

template <class T, class... Types>
concept OneOf = (std::same_as<T, Types> || ...);
template <class T>
concept DataValue =
    (std::integral<T> && !OneOf<T, char, wchar_t, char8_t, char16_t, char32_t>) ||
    OneOf<T, float, double, std::string, NRange, engine::Vec2, engine::Vec3, glm::vec4, engine::Color, DateTime>;

// Empty if the text isn't a T. A date is "2021-03-05 10:30:00" or "03/05/2021 10:30:00", with or without the time. The
// parts of colours are 0 to 255; vectors and colours may be in brackets.
template <DataValue T>
std::optional<T> ParseData(std::string_view text);

struct NDataStr {
    std::string str;

    template <DataValue T>
    operator T() const {
        if (auto value = ParseData<T>(str)) return std::move(*value);
        Refuse(typeid(T));
    }
    std::string ToLower() const;

private:
    [[noreturn]] void Refuse(const std::type_info& type) const;
};

}  // namespace game

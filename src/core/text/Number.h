// Parses numbers, and converts floating-point numbers to whole ones without undefined behaviour.
#pragma once
#include <charconv>
#include <limits>
#include <optional>
#include <string_view>

namespace game {

// Returns nothing unless the whole text is a number and fits into a T.
template <class T>
std::optional<T> ParseNumber(std::string_view text) {
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

// Cuts off the fraction. A value out of range becomes the nearest limit, and NaN becomes 0.
template <class T>
constexpr T ToInteger(double value) {
    constexpr T kLowest = std::numeric_limits<T>::lowest(), kHighest = std::numeric_limits<T>::max();
    if (value != value) return 0;
    if (value <= static_cast<double>(kLowest)) return kLowest;
    if (value >= static_cast<double>(kHighest)) return kHighest;
    return static_cast<T>(value);
}

}  // namespace game

// Numbers read from text and cut to whole ones, without surprises.
#pragma once
#include <charconv>
#include <limits>
#include <optional>
#include <string_view>

namespace game {

// The whole text must be the number, and it must fit.
template <class T>
std::optional<T> ParseNumber(std::string_view text) {
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

// Cuts the fraction off. What doesn't fit becomes the nearest number that does, and no number becomes 0.
template <class T>
constexpr T ToInteger(double value) {
    constexpr T kLowest = std::numeric_limits<T>::lowest(), kHighest = std::numeric_limits<T>::max();
    if (value != value) return 0;
    if (value <= static_cast<double>(kLowest)) return kLowest;
    if (value >= static_cast<double>(kHighest)) return kHighest;
    return static_cast<T>(value);
}

}  // namespace game

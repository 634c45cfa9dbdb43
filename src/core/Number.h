// Numbers read from text, without surprises: the whole text must be the number, and it must fit.
#pragma once
#include <charconv>
#include <optional>
#include <string_view>

namespace game {

template <class T>
std::optional<T> ParseNumber(std::string_view text) {
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

}  // namespace game

/*
 * Turns fixed byte fields into strings; zeros inside a text are kept, those around it dropped.
 */
#include "core/text/ByteText.h"

#include <algorithm>
#include <cstring>
#include <string_view>

#include "core/text/Text.h"

namespace game::Util {

template <class Char>
static std::basic_string_view<Char> WithoutZeros(std::basic_string_view<Char> text) {
    // With nothing but zeros, the search finds no position and min() removes the whole text; the
    // next line then yields an empty one.
    text.remove_prefix(std::min(text.find_first_not_of(Char()), text.size()));
    return text.substr(0, text.find_last_not_of(Char()) + 1);
}

std::string GetString(std::span<const std::uint8_t> utf16) {
    // An odd last byte is ignored: 5 bytes give 2 units.
    std::u16string units(utf16.size() / 2, u'\0');
    // Copied because the bytes needn't be aligned for char16_t.
    if (!units.empty()) std::memcpy(units.data(), utf16.data(), units.size() * 2);
    return FromUtf16(WithoutZeros<char16_t>(units));
}

std::string GetAnsiString(std::span<const std::uint8_t> ascii) {
    std::string text(ascii.begin(), ascii.end());
    std::ranges::replace_if(
        text, [](char letter) { return (letter & 0x80) != 0; }, '?');
    return std::string(WithoutZeros<char>(text));
}

}  // namespace game::Util

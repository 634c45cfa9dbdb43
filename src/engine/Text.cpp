/*
 * Reads and writes UTF-8 one character at a time, and measures in UTF-16 units on top of that.
 * Both measuring functions walk the text with nextCodePoint, so an invalid byte counts as one
 * unit.
 */
#include "engine/Text.h"

namespace engine {

// `at` must be inside the text. After a bad lead or following byte it has moved by one byte only,
// so reading resumes at the next one.
char32_t nextCodePoint(std::string_view text, std::size_t& at) {
    constexpr char32_t kBroken = 0xFFFD;
    const auto first = static_cast<unsigned char>(text[at++]);
    if (first < 0x80) return first;
    const int more = first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 0;
    if (more == 0 || first >= 0xF5 || at + static_cast<std::size_t>(more) > text.size()) return kBroken;
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        const auto next = static_cast<unsigned char>(text[at + static_cast<std::size_t>(i)]);
        if ((next & 0xC0) != 0x80) return kBroken;
        character = character << 6 | (next & 0x3F);
    }
    at += static_cast<std::size_t>(more);
    // Refuses characters written with more bytes than they need, and surrogates.
    const bool tooLong = character < (more == 2 ? 0x800u : more == 3 ? 0x10000u : 0x80u);
    return tooLong || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000) ? kBroken : character;
}

void appendCodePoint(std::string& text, char32_t character) {
    if (character < 0x80) {
        text += static_cast<char>(character);
        return;
    }
    const int more = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    // U+20AC has two more bytes: the lead is 0xE0 | 2, then come 0x82 and 0xAC.
    text += static_cast<char>((0xFF00 >> (more + 1) & 0xFF) | character >> 6 * more);
    for (int i = more - 1; i >= 0; --i) text += static_cast<char>(0x80 | (character >> 6 * i & 0x3F));
}

std::size_t units(std::string_view text) {
    std::size_t count = 0;
    for (std::size_t at = 0; at < text.size();) count += nextCodePoint(text, at) > 0xFFFF ? 2 : 1;
    return count;
}

std::string cut(std::string_view text, std::size_t units) {
    std::size_t end = 0;
    for (std::size_t at = 0; at < text.size(); end = at) {
        const std::size_t size = nextCodePoint(text, at) > 0xFFFF ? 2 : 1;
        // With 2 units, "a" and an emoji give "a": the emoji needs 2 and 1 is left.
        if (size > units) break;
        units -= size;
    }
    return std::string(text.substr(0, end));
}

}  // namespace engine

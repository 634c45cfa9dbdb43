/*
 * Fills the set of banned characters once the table is loaded. PostLoad turns each row into one
 * range through ReadRange and then adds the fixed emoji ranges, so these are banned whatever the
 * table holds. IsBannedCharacter only consults that set and finds nothing before PostLoad has run.
 */
#include "data/tables/COMMON_BANNED_CHARACTER.h"

#include <algorithm>
#include <charconv>
#include <optional>

namespace game {

// Both ends belong to the range.
struct CharacterRange {
    char32_t first, last;
};

// Emoji, and characters that only join them. Digits stay allowed, although some emoji begin with one.
constexpr CharacterRange kEmojis[] = {
    {0x23, 0x23},       {0x2A, 0x2A},       {0xA9, 0xA9},       {0xAE, 0xAE},       {0x200D, 0x200D},
    {0x203C, 0x203C},   {0x2049, 0x2049},   {0x20E3, 0x20E3},   {0x2122, 0x2122},   {0x2139, 0x2139},
    {0x2194, 0x2199},   {0x21A9, 0x21AA},   {0x231A, 0x231B},   {0x2328, 0x2328},   {0x2388, 0x2388},
    {0x23CF, 0x23CF},   {0x23E9, 0x23F3},   {0x23F8, 0x23FA},   {0x24C2, 0x24C2},   {0x25AA, 0x25AB},
    {0x25B6, 0x25B6},   {0x25C0, 0x25C0},   {0x25FB, 0x25FE},   {0x2600, 0x2605},   {0x2607, 0x2612},
    {0x2614, 0x2685},   {0x2690, 0x2705},   {0x2708, 0x2712},   {0x2714, 0x2714},   {0x2716, 0x2716},
    {0x271D, 0x271D},   {0x2721, 0x2721},   {0x2728, 0x2728},   {0x2733, 0x2734},   {0x2744, 0x2744},
    {0x2747, 0x2747},   {0x274C, 0x274C},   {0x274E, 0x274E},   {0x2753, 0x2755},   {0x2757, 0x2757},
    {0x2763, 0x2767},   {0x2795, 0x2797},   {0x27A1, 0x27A1},   {0x27B0, 0x27B0},   {0x27BF, 0x27BF},
    {0x2934, 0x2935},   {0x2B05, 0x2B07},   {0x2B1B, 0x2B1C},   {0x2B50, 0x2B50},   {0x2B55, 0x2B55},
    {0x3030, 0x3030},   {0x303D, 0x303D},   {0x3297, 0x3297},   {0x3299, 0x3299},   {0xFE0F, 0xFE0F},
    {0x1F000, 0x1F0FF}, {0x1F10D, 0x1F10F}, {0x1F12F, 0x1F12F}, {0x1F16C, 0x1F171}, {0x1F17E, 0x1F17F},
    {0x1F18E, 0x1F18E}, {0x1F191, 0x1F19A}, {0x1F1AD, 0x1F1FF}, {0x1F201, 0x1F20F}, {0x1F21A, 0x1F21A},
    {0x1F22F, 0x1F22F}, {0x1F232, 0x1F23A}, {0x1F23C, 0x1F23F}, {0x1F249, 0x1F53D}, {0x1F546, 0x1F64F},
    {0x1F680, 0x1F6FF}, {0x1F774, 0x1F77F}, {0x1F7D5, 0x1F7FF}, {0x1F80C, 0x1F80F}, {0x1F848, 0x1F84F},
    {0x1F85A, 0x1F85F}, {0x1F888, 0x1F88F}, {0x1F8AE, 0x1F8FF}, {0x1F90C, 0x1F93A}, {0x1F93C, 0x1F945},
    {0x1F947, 0x1FAFF}, {0x1FC00, 0x1FFFD}, {0xE0020, 0xE007F}};

// A single character bans itself. A longer text has hexadecimal numbers, such as "AC00-D7A3", and bans everything from
// the lowest to the highest. A number with a caret is ignored.
static std::optional<CharacterRange> ReadRange(std::string_view text) {
    std::string_view rest = text;
    const char32_t character = TakeCodePoint(rest);
    // A text that starts beyond FFFF is never read as numbers: its first character is banned and
    // the rest is ignored.
    if (rest.empty() || character > 0xFFFF) return CharacterRange{character, character};

    // Two or more characters are taken as numbers even if they look like letters: "AB" bans the
    // character 00AB, not A and B.
    std::optional<CharacterRange> range;
    // The caret counts as a digit so that it stays attached to its number. The parser then stops
    // at it, and the whole number is dropped rather than a part of it being used.
    constexpr std::string_view kDigits = "0123456789ABCDEFabcdef^";
    while (!text.empty()) {
        const std::string_view digits = text.substr(0, text.find_first_not_of(kDigits));
        std::int32_t number = 0;
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number, 16);
        // The number must fill its whole piece. Empty pieces, as between two separators, and
        // numbers too large for 32 bits fail here too.
        if (error == std::errc() && end == digits.data() + digits.size()) {
            const auto value = static_cast<char32_t>(number);
            // The order of the numbers doesn't matter: "D7A3-AC00" gives the same range as
            // "AC00-D7A3".
            range = range ? CharacterRange{std::min(range->first, value), std::max(range->last, value)}
                          : CharacterRange{value, value};
        }
        // Also removes the one separator after the digits, so the loop advances even on an empty
        // piece; min keeps the last step within the text.
        text.remove_prefix(std::min(text.size(), digits.size() + 1));
    }
    return range;
}

bool COMMON_BANNED_CHARACTER::PostLoad() {
    for (const tagTABLE& row : GetTABLE()) {
        if (row.Text.empty()) continue;
        const auto range = ReadRange(row.Text);
        // A text without a usable number adds nothing. A range that starts at 0 is skipped as a
        // whole, not just its first character.
        if (range && range->first != 0) m_banned.Insert(range->first, range->last);
    }
    for (const CharacterRange& emojis : kEmojis) m_banned.Insert(emojis.first, emojis.last);
    return true;
}

}  // namespace game

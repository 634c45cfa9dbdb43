/*
 * Converts between UTF-8 and UTF-16, trims, splits and compares text, and turns bytes into hex
 * digits and back. Trim, Split and SplitLines return views into the caller's text, which must
 * outlive them. Letter case is ignored or changed for A to Z only, so the bytes of other UTF-8
 * letters pass unchanged.
 */
#include "core/text/Text.h"

#include <algorithm>
#include <boost/locale/encoding_utf.hpp>
#include <charconv>

namespace game {

std::u16string ToUtf16(std::string_view text) {
    // By default utf_to_utf skips malformed sequences instead of failing.
    return boost::locale::conv::utf_to_utf<char16_t>(text.data(), text.data() + text.size());
}
std::string FromUtf16(std::u16string_view text) {
    return boost::locale::conv::utf_to_utf<char>(text.data(), text.data() + text.size());
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view kSpace = " \t\r\n\v\f";
    const auto begin = text.find_first_not_of(kSpace);
    return begin == text.npos ? std::string_view() : text.substr(begin, text.find_last_not_of(kSpace) - begin + 1);
}

static char ToLower(char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
}
std::string ToLower(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), [](char letter) { return ToLower(letter); });
    return lower;
}
bool StartsWithIgnoringCase(std::string_view text, std::string_view start) {
    return text.size() >= start.size() && std::ranges::equal(text.substr(0, start.size()), start,
                                                             [](char a, char b) { return ToLower(a) == ToLower(b); });
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    // Each separator ends a part, even an empty one: "a,,b" gives "a", "" and "b", and an empty
    // text gives one empty part.
    for (auto end = text.find(separator); end != text.npos; end = text.find(separator)) {
        parts.push_back(text.substr(0, end));
        text.remove_prefix(end + 1);
    }
    parts.push_back(text);
    return parts;
}
std::vector<std::string_view> SplitLines(std::string_view text) {
    std::vector<std::string_view> lines;
    while (!text.empty()) {
        std::size_t end = 0;  // a loop, as find_first_of would make a call for every letter
        while (end < text.size() && text[end] != '\r' && text[end] != '\n') ++end;
        lines.push_back(text.substr(0, end));
        text.remove_prefix(end);
        // "\r\n" counts as one break. A break at the end adds no empty line, so "a\n" gives one
        // line and an empty text none.
        text.remove_prefix(text.starts_with("\r\n") ? 2 : text.empty() ? 0 : 1);
    }
    return lines;
}

std::string ToHex(std::string_view bytes) {
    constexpr std::string_view kDigits = "0123456789abcdef";
    std::string text;
    // The byte must be unsigned, as a negative char would give an index outside the digits.
    for (const unsigned char byte : bytes) {
        text += kDigits[byte >> 4];
        text += kDigits[byte & 15];
    }
    return text;
}

std::optional<std::string> FromHex(std::string_view digits) {
    if (digits.size() % 2 != 0) return {};
    std::string bytes;
    for (const char* at = digits.data(); at != digits.data() + digits.size(); at += 2) {
        unsigned char byte = 0;
        // from_chars stops at the first character that isn't a hex digit, so "4g" ends one short
        // and fails.
        if (std::from_chars(at, at + 2, byte, 16).ptr != at + 2) return {};
        bytes += static_cast<char>(byte);
    }
    return bytes;
}

std::string MakeCode(std::string_view itemcode) {
    // Pads to three characters and keeps the last three of a longer code: "7" gives "007", "1234"
    // gives "234".
    return ("000" + std::string(itemcode)).substr(itemcode.size());
}

}  // namespace game

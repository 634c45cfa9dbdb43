/*
 * Decodes UTF-8 one code point at a time with ICU, and keeps sets of code points as ranges. Insert
 * keeps m_ranges sorted, without overlapping or touching ranges, and the binary search in Contains
 * depends on that.
 */
#include "core/text/CodePoints.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <algorithm>

namespace game {

// The text must not be empty. The character is removed from its front, so calling again moves on.
char32_t TakeCodePoint(std::string_view& text) {
    const auto* const bytes = reinterpret_cast<const std::uint8_t*>(text.data());
    std::size_t length = 0;
    UChar32 codePoint = 0;
    U8_NEXT(bytes, length, text.size(), codePoint);
    // Skips just one byte of a malformed sequence, so that a valid character right after it isn't
    // lost.
    if (codePoint < 0) length = 1;
    text.remove_prefix(length);
    return codePoint < 0 ? U'\uFFFD' : static_cast<char32_t>(codePoint);
}

bool IsLetterOrDigit(char32_t character) {
    return u_isalnum(static_cast<UChar32>(character));
}
char32_t ToLowerCase(char32_t letter) {
    return static_cast<char32_t>(u_tolower(static_cast<UChar32>(letter)));
}
std::string ToLowerCase(std::string_view text) {
    std::string lower;
    while (!text.empty()) {
        std::uint8_t bytes[U8_MAX_LENGTH];
        std::size_t length = 0;
        // Encoded afresh, as the lower-case letter may take a different number of bytes.
        U8_APPEND_UNSAFE(bytes, length, ToLowerCase(TakeCodePoint(text)));
        lower.append(bytes, bytes + length);
    }
    return lower;
}

void CodePointSet::Insert(char32_t first, char32_t last) {
    // Comparing with last + 1 also finds a range that merely touches: inserting 20–25 beside 10–19
    // yields a single 10–25.
    const auto begin = std::ranges::lower_bound(m_ranges, first, {}, [](const Range& range) { return range.last + 1; });
    auto end = begin;
    for (; end != m_ranges.end() && end->first <= last + 1; ++end) {
        first = std::min(first, end->first);
        last = std::max(last, end->last);
    }
    m_ranges.insert(m_ranges.erase(begin, end), {first, last});
}

bool CodePointSet::Contains(char32_t codePoint) const {
    // Finds the first range that ends at or after the code point; no other range can hold it.
    const auto range = std::ranges::lower_bound(m_ranges, codePoint, {}, &Range::last);
    return range != m_ranges.end() && range->first <= codePoint;
}

}  // namespace game

// Works on characters as players count them: each is one code point, however many bytes it takes.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Removes the first character from a text and returns it. Each byte that isn't valid UTF-8 gives U+FFFD.
char32_t TakeCodePoint(std::string_view& text);

bool IsLetterOrDigit(char32_t character);  // of any script

// Works for any script, letter by letter, so the number of characters stays the same: "ẞ" becomes "ß".
char32_t ToLowerCase(char32_t letter);
std::string ToLowerCase(std::string_view text);

// A set of characters, kept as ranges so that look-ups are fast.
class CodePointSet {
public:
    void Insert(char32_t first, char32_t last);  // merges ranges that overlap or touch
    void Clear() { m_ranges.clear(); }
    bool IsEmpty() const { return m_ranges.empty(); }
    bool Contains(char32_t codePoint) const;

private:
    struct Range {
        char32_t first, last;
    };
    std::vector<Range> m_ranges;  // sorted; no two touch
};

}  // namespace game

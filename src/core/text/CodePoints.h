// Characters as players see them count: one code point each, however many bytes it takes.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Takes the first character off a text. What is no UTF-8 comes byte by byte as U+FFFD.
char32_t TakeCodePoint(std::string_view& text);

bool IsLetterOrDigit(char32_t character);  // of any script

// Of any script, letter by letter: "ẞ" becomes "ß", and the count stays the same.
char32_t ToLowerCase(char32_t letter);
std::string ToLowerCase(std::string_view text);

// Ranges of characters, quick to ask.
class CodePointSet {
public:
    void Insert(char32_t first, char32_t last);  // joins what it touches
    void Clear() { m_ranges.clear(); }
    bool IsEmpty() const { return m_ranges.empty(); }
    bool Contains(char32_t codePoint) const;

private:
    struct Range {
        char32_t first, last;
    };
    std::vector<Range> m_ranges;  // in order, none touches another
};

}  // namespace game

/*
 * Turns two lists of characters into sets of code points and tests text against them. Init reads a
 * file and InitFromText parses the XML; both end in SetData, which translates block names, pieces
 * of regular expressions and hexadecimal ranges. IsSupported combines the two sets, with exclusion
 * winning, and both string functions rely on it. SaveAsXML writes the same elements that
 * InitFromText reads, without touching a filter's own sets.
 */
#include "data/typed/UnicodeFilterBase.h"

#include <unicode/uniset.h>

#include <algorithm>
#include <charconv>
#include <pugixml.hpp>
#include <sstream>

#include "core/QDebug.h"
#include "core/system/File.h"
#include "core/text/Text.h"
#include "data/loading/DataFile.h"

namespace game {

// Names of the XML elements in a filter's file.
static constexpr const char* kRoot = "StringFilterSerialzer";
static constexpr const char* kInclude = "list_Include";
static constexpr const char* kExclude = "list_Exclude";
static constexpr const char* kEntry = "UnicodeFilterData";

bool UnicodeFilterBase::Init(const std::filesystem::path& file) {
    const auto xml = Util::GetFileStream(file.string());
    if (!xml) QDebug::LogError("{0}", xml.Why());
    return xml && InitFromText(*xml);
}

bool UnicodeFilterBase::InitFromText(std::string_view xml) {
    pugi::xml_document document;
    const auto parsed = document.load_buffer(xml.data(), xml.size());
    const pugi::xml_node root = document.child(kRoot);
    // Both checks come before SetData, so a broken text or one with another root leaves the sets
    // as they were.
    if (!parsed || !root) {
        QDebug::LogError("no list of characters for names: {0}", parsed.description());
        return false;
    }
    std::vector<UnicodeFilterData> include;
    for (const pugi::xml_node entry : root.child(kInclude).children(kEntry)) {
        // A missing element reads as an empty text or false. So an entry without b_Allow is
        // ignored, although the struct's own default is true.
        include.push_back({.str_Data = entry.child_value("str_Data"),
                           .b_Allow = entry.child("b_Allow").text().as_bool(),
                           .b_IsCodeBlock = entry.child("b_IsCodeBlock").text().as_bool()});
    }
    std::vector<std::string> exclude;
    for (const pugi::xml_node entry : root.child(kExclude).children("string")) exclude.push_back(entry.child_value());
    SetData(include, exclude);
    return true;
}

bool UnicodeFilterBase::SaveAsXML(const std::filesystem::path& file, const std::vector<UnicodeFilterData>& include,
                                  const std::vector<std::string>& exclude) {
    pugi::xml_document document;
    pugi::xml_node root = document.append_child(kRoot);
    pugi::xml_node list = root.append_child(kInclude);
    for (const UnicodeFilterData& data : include) {
        pugi::xml_node entry = list.append_child(kEntry);
        entry.append_child("str_Data").text() = data.str_Data.c_str();
        entry.append_child("b_Allow").text() = data.b_Allow;
        entry.append_child("b_IsCodeBlock").text() = data.b_IsCodeBlock;
    }
    list = root.append_child(kExclude);
    for (const std::string& characters : exclude) list.append_child("string").text() = characters.c_str();
    std::ostringstream xml;
    document.save(xml, "  ");
    const auto written = WriteFile(file, xml.str());
    if (!written) QDebug::LogError("{0}", written.Why());
    return written.Ok();
}

// Adds all characters that an ICU set pattern such as "[:Nd:]" describes. A pattern that ICU
// rejects is logged and adds nothing; the entries after it still count.
static void AddProperty(CodePointSet& characters, const std::string& pattern) {
    UErrorCode error = U_ZERO_ERROR;
    const icu::UnicodeSet found(icu::UnicodeString::fromUTF8(pattern), error);
    if (U_FAILURE(error)) return QDebug::LogError("no such characters for names: {0}", pattern);
    // Both ends of an ICU range belong to it, as they do for Insert.
    for (int i = 0; i < found.getRangeCount(); ++i)
        characters.Insert(static_cast<char32_t>(found.getRangeStart(i)), static_cast<char32_t>(found.getRangeEnd(i)));
}

// Removes up to `digits` hexadecimal digits from the start of the text and returns their value.
static char32_t TakeHex(std::string_view& text, std::size_t digits) {
    std::uint32_t value = 0;
    // Stops at the first character that is no hexadecimal digit: "AC00x" gives 0xAC00 and leaves
    // "x". Without any digit the value is 0 and nothing is removed. A number too large for 32 bits
    // also gives 0, but its digits are removed.
    const auto end = std::from_chars(text.data(), text.data() + std::min(digits, text.size()), value, 16).ptr;
    text.remove_prefix(static_cast<std::size_t>(end - text.data()));
    return value;
}

// Takes one character of a class, with its escape if it has one. A backslash at the very end
// stands for itself.
static char32_t TakeClassCharacter(std::string_view& piece) {
    const char32_t character = TakeCodePoint(piece);
    if (character != '\\' || piece.empty()) return character;
    const char32_t escaped = TakeCodePoint(piece);
    switch (escaped) {
        case 'u':
            return TakeHex(piece, 4);
        case 'x':
            return TakeHex(piece, 2);
        case 't':
            return '\t';
        case 'n':
            return '\n';
        case 'r':
            return '\r';
        default:
            // Any other escaped character means itself, so "\-" lists a hyphen that can't be
            // mistaken for the sign of a range.
            return escaped;
    }
}

struct ClassShorthand {
    std::string_view piece;
    const char* characters;
};
// These cover all of Unicode, not just ASCII: "\d" includes the digits of other scripts, and "\w"
// has the underscore through Pc.
constexpr ClassShorthand kClassShorthands[] = {
    {"\\d", "[:Nd:]"},
    {"\\s", "[:White_Space:]"},
    {"\\w", "[[:L:][:Mn:][:Nd:][:Pc:]]"},
};

// Adds the characters that a regular expression lists between brackets: "a-z_", "\uAC00-\uD7A3", "\w".
static void AddClassPiece(CodePointSet& characters, std::string_view piece) {
    while (!piece.empty()) {
        // Shorthands are tried before single characters, as TakeClassCharacter would read "\d" as
        // the letter d.
        const auto* const shorthand = std::ranges::find(kClassShorthands, piece.substr(0, 2), &ClassShorthand::piece);
        if (shorthand != std::end(kClassShorthands)) {
            AddProperty(characters, shorthand->characters);
            piece.remove_prefix(2);
            continue;
        }
        const char32_t first = TakeClassCharacter(piece);
        char32_t last = first;
        // A hyphen makes a range only if something follows it. "a-z_" gives the range a to z and
        // then the underscore, while "a-" gives the letter and a hyphen.
        if (piece.size() > 1 && piece[0] == '-') {
            piece.remove_prefix(1);
            last = TakeClassCharacter(piece);
        }
        // The ends may come in either order, so "z-a" means the same as "a-z".
        characters.Insert(std::min(first, last), std::max(first, last));
    }
}

void UnicodeFilterBase::SetData(const std::vector<UnicodeFilterData>& include,
                                const std::vector<std::string>& exclude) {
    // The list replaces the old one as soon as it has an entry. If all its entries have b_Allow
    // false, no character is allowed afterwards.
    if (!include.empty()) m_allowed.Clear();
    for (const UnicodeFilterData& data : include) {
        if (!data.b_Allow) continue;
        if (!data.b_IsCodeBlock) {
            AddClassPiece(m_allowed, data.str_Data);
        } else if (data.str_Data.starts_with("Is")) {
            // "IsHangulSyllables" becomes "[:block=HangulSyllables:]"; a name without "Is", such
            // as "Lu", becomes the category "[:Lu:]".
            AddProperty(m_allowed, "[:block=" + data.str_Data.substr(2) + ":]");
        } else {
            AddProperty(m_allowed, "[:" + data.str_Data + ":]");
        }
    }
    if (!exclude.empty()) m_excluded.Clear();
    for (const std::string& entry : exclude) {
        const auto number = [](std::string_view digits) {
            if (digits.starts_with("\\u")) digits.remove_prefix(2);
            return TakeHex(digits, digits.size());
        };
        const auto parts = Split(entry, '-');
        // An entry without a hyphen has one part, which is both front and back: "3000" excludes
        // just U+3000.
        m_excluded.Insert(number(parts.front()), number(parts.back()));
    }
}

// The lists have UTF-16 units. A character of two units is also allowed when both are, and excluded when either is.
bool UnicodeFilterBase::IsSupported(char32_t character) const {
    if (character <= 0xFFFF) return m_allowed.Contains(character) && !m_excluded.Contains(character);
    // U+1F600, for example, has the units D83D and DE00. Excluding "D800-DFFF" therefore shuts out
    // every character above U+FFFF, even one that is allowed by itself.
    const char32_t high = U16_LEAD(character);
    const char32_t low = U16_TRAIL(character);
    return (m_allowed.Contains(character) || (m_allowed.Contains(high) && m_allowed.Contains(low))) &&
           !m_excluded.Contains(character) && !m_excluded.Contains(high) && !m_excluded.Contains(low);
}

// Works on bytes, so any character beyond ASCII fails. An empty text passes.
bool UnicodeFilterBase::IsAlphaNumeric(std::string_view text) {
    return std::ranges::all_of(text, [](char letter) {
        return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') || (letter >= '0' && letter <= '9');
    });
}

bool UnicodeFilterBase::IsSupportString(std::string_view text) const {
    while (!text.empty()) {
        if (!IsSupported(TakeCodePoint(text))) return false;
    }
    return true;
}

std::string UnicodeFilterBase::GetFilteredStringBBCode(std::string_view text, std::string_view colorCode) const {
    std::string marked;
    while (!text.empty()) {
        std::string_view rest = text;
        const bool isSupported = IsSupported(TakeCodePoint(rest));
        // The original bytes of the character, taken by length, so nothing has to be encoded
        // again.
        const std::string_view character = text.substr(0, text.size() - rest.size());
        if (isSupported) {
            marked += character;
        } else {
            // Each unsupported character gets its own pair of marks. The colour code has to be an
            // opening mark, since "[-]" closes it.
            marked.append(colorCode).append(character).append("[-]");
        }
        text = rest;
    }
    return marked;
}

}  // namespace game

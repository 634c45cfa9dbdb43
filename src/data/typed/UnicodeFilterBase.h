// Tells which characters a name may hold, by a list of allowed Unicode blocks and a list of excluded characters.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "core/text/CodePoints.h"

namespace game {

struct UnicodeFilterData {
    std::string str_Data;  // a block or category such as IsHangulSyllables, or a piece of a character class: a-z
    bool b_Allow = true;   // false: the entry is ignored
    bool b_IsCodeBlock = false;
};

class UnicodeFilterBase {
public:
    // When the list can't be read, these log the reason, return false and change nothing.
    bool Init(const std::filesystem::path& file);
    bool InitFromText(std::string_view xml);
    // An empty list leaves the old one in place. An excluded entry is a UTF-16 unit in hexadecimal digits, or a range
    // of them: "AC00-D7A3".
    void SetData(const std::vector<UnicodeFilterData>& include, const std::vector<std::string>& exclude);
    static bool SaveAsXML(const std::filesystem::path& file, const std::vector<UnicodeFilterData>& include,
                          const std::vector<std::string>& exclude);

    static bool IsAlphaNumeric(std::string_view text);  // letters and digits of ASCII only
    bool IsSupportString(std::string_view text) const;  // without lists, only the empty text is supported
    // The text with every unsupported character in the given colour, such as "[D7433E]".
    std::string GetFilteredStringBBCode(std::string_view text, std::string_view colorCode) const;

private:
    bool IsSupported(char32_t character) const;

    CodePointSet m_allowed;
    CodePointSet m_excluded;
};

}  // namespace game

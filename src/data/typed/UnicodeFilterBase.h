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
    bool b_Allow = true;   // else the entry takes no part
    bool b_IsCodeBlock = false;
};

class UnicodeFilterBase {
public:
    // Each logs and answers false when there is no such list, and then changes nothing.
    bool Init(const std::filesystem::path& file);
    bool InitFromText(std::string_view xml);
    // An empty list changes nothing. An excluded entry is a UTF-16 unit, or two joined by "-", in hexadecimal digits.
    void SetData(const std::vector<UnicodeFilterData>& include, const std::vector<std::string>& exclude);
    static bool SaveAsXML(const std::filesystem::path& file, const std::vector<UnicodeFilterData>& include,
                          const std::vector<std::string>& exclude);

    static bool IsAlphaNumeric(std::string_view text);  // letters and digits of ASCII only
    bool IsSupportString(std::string_view text) const;  // without lists no text but the empty one is
    // The text with every character that isn't supported in the given colour: "[D7433E]", say.
    std::string GetFilteredStringBBCode(std::string_view text, std::string_view colorCode) const;

private:
    bool IsSupported(char32_t character) const;

    CodePointSet m_allowed;
    CodePointSet m_excluded;
};

}  // namespace game

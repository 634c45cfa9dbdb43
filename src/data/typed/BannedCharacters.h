// A set of characters that players may not type. COMMON_BANNED_CHARACTER fills it when it has loaded.
#pragma once
#include <string_view>

#include "core/text/CodePoints.h"

namespace game {

class BannedCharacters {
public:
    void Insert(char32_t first, char32_t last) { m_characters.Insert(first, last); }
    bool IsBannedCharacter(char32_t codePoint) const { return m_characters.Contains(codePoint); }
    bool IsBannedCharacter(std::string_view text) const {  // whether any character of it is banned
        while (!text.empty()) {
            if (m_characters.Contains(TakeCodePoint(text))) return true;
        }
        return false;
    }

private:
    CodePointSet m_characters;
};

}  // namespace game
